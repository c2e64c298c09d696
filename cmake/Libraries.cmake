find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(found REQUIRED IMPORTED_TARGET
  sdl2 epoxy egl freetype2 libpng libjpeg libcurl simdjson zlib libzip libcrypto icu-i18n icu-uc
  vorbis vorbisenc vorbisfile theoradec theoraenc ogg)

# Only the packer draws SVG. The package's own flags don't fit the precompiled headers.
pkg_check_modules(rsvg REQUIRED librsvg-2.0)
add_library(svg INTERFACE)
target_include_directories(svg SYSTEM INTERFACE ${rsvg_INCLUDE_DIRS})
target_link_libraries(svg INTERFACE ${rsvg_LINK_LIBRARIES})

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::found Threads::Threads)
target_compile_definitions(libraries INTERFACE EGL_NO_X11 MESA_EGL_NO_X11_HEADERS MSGPACK_NO_BOOST)

# Shows web pages by the system's own engine, where that is installed: the client does without it.
pkg_check_modules(webkit QUIET IMPORTED_TARGET webkit2gtk-4.1)
