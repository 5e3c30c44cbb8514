// Part of builds with sanitizers only: memory that libraries of the system keep
// for themselves to the end, and that would otherwise hide leaks of the game.
extern "C" {

const char* __asan_default_options() { return "print_suppressions=0"; }

// The leak check follows a header that glibc no longer writes before a thread's own
// variables, and crashes now and then; so it leaves them out.
const char* __lsan_default_options() { return "use_tls=0"; }

const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\n"
         "leak:libglib\n"
         "leak:libpulse\n"
         "leak:libSDL2\n"
         "leak:ld-linux\n"
         "leak:dlerror\n"
         "leak:_dri.so\n"
         "leak:libgallium\n";
}

// The graphics driver stays loaded, or its memory could not be told from ours.
int dlclose(void*) { return 0; }
}
