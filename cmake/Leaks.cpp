// Part of builds with sanitizers only: memory that libraries of the system keep
// for themselves to the end, and that would otherwise hide leaks of the game.
extern "C" {

const char* __asan_default_options() { return "print_suppressions=0"; }

const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\n"
         "leak:_dri.so\n"
         "leak:libgallium\n";
}

// The graphics driver stays loaded, or its memory could not be told from ours.
int dlclose(void*) { return 0; }
}
