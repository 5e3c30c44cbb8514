#pragma once

#include <curl/curl.h>

namespace skip {

void* FindInCurl(const char* function);

// The functions of curl that the game calls, without their "curl_". With the two dozen libraries
// that it brings, curl takes 4 MB, and most games never ask a server: the first call loads it.
struct Curl {
#define SKIP_FROM_CURL(name) \
  decltype(&curl_##name) name = reinterpret_cast<decltype(name)>(FindInCurl("curl_" #name))
  SKIP_FROM_CURL(easy_cleanup);
  SKIP_FROM_CURL(easy_escape);
  SKIP_FROM_CURL(easy_getinfo);
  SKIP_FROM_CURL(easy_init);
  SKIP_FROM_CURL(easy_setopt);
  SKIP_FROM_CURL(easy_strerror);
  SKIP_FROM_CURL(free);
  SKIP_FROM_CURL(global_init);
  SKIP_FROM_CURL(multi_add_handle);
  SKIP_FROM_CURL(multi_cleanup);
  SKIP_FROM_CURL(multi_info_read);
  SKIP_FROM_CURL(multi_init);
  SKIP_FROM_CURL(multi_perform);
  SKIP_FROM_CURL(multi_poll);
  SKIP_FROM_CURL(multi_remove_handle);
  SKIP_FROM_CURL(slist_append);
  SKIP_FROM_CURL(slist_free_all);
#undef SKIP_FROM_CURL
};

const Curl& curl();

}  // namespace skip
