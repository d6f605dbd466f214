// Part of every program that is built with address checks.
#ifdef __SANITIZE_ADDRESS__
// The leak check reads the drivers' thread memory through a list that may hold rubbish, and dies of it. Newer compilers keep what
// a function leaves behind apart from the next one, which makes tests thrice as slow.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0:detect_stack_use_after_return=0"; }
// What a driver keeps to the end is its own.
extern "C" __attribute__((weak)) const char* __lsan_default_suppressions() { return "leak:_dri.so\nleak:libgallium"; }
#endif
