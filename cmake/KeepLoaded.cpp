// Part of builds with sanitizers only. Leaks are judged when the program ends.
// A graphics driver that has been unloaded by then cannot show that it still
// knew its memory, so nothing is unloaded.
extern "C" int dlclose(void*) { return 0; }
