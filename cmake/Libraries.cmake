find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(found REQUIRED IMPORTED_TARGET
  sdl2 epoxy egl freetype2 libpng libjpeg libcurl simdjson zlib libzip libcrypto icu-i18n icu-uc
  vorbis vorbisenc vorbisfile theoradec theoraenc ogg)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::found Threads::Threads)
target_compile_definitions(libraries INTERFACE EGL_NO_X11 MESA_EGL_NO_X11_HEADERS MSGPACK_NO_BOOST)
