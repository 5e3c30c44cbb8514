# A room is a folder under src/ and becomes an object library, so that a
# component's registration is linked even where nobody names its class.
set(ROOMS "")

pkg_check_modules(ENGINE_LIBS REQUIRED IMPORTED_TARGET
  sdl2 egl glesv2 sndfile libmpg123 harfbuzz freetype2 fontconfig icu-uc icu-i18n
  sqlite3 libzip openssl libpng gdk-pixbuf-2.0 taglib)

function(room name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS src/${name}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PUBLIC src)
  target_link_libraries(${name} PUBLIC PkgConfig::ENGINE_LIBS)
  # What nearly every file includes anyway, read once for all of them.
  if(name STREQUAL engine)
    target_precompile_headers(engine PRIVATE <algorithm> <chrono> <coroutine> <functional> <map>
      <memory> <mutex> <optional> <span> <sstream> <string> <unordered_map> <vector>
      <glm/glm.hpp> <glm/gtc/quaternion.hpp>)
  else()
    target_precompile_headers(${name} REUSE_FROM engine)
  endif()
  set(ROOMS ${ROOMS} ${name} PARENT_SCOPE)
endfunction()
