# Flags for all own code. Whole numbers wrap, and single precision never depends on the machine.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_FLAGS "${CMAKE_CXX_FLAGS} -fwrapv -ffp-contract=off -Wno-invalid-offsetof")
# Later compilers have warnings of their own, which are nobody's fault.
if(CMAKE_CXX_COMPILER_VERSION VERSION_LESS 17)
  string(APPEND CMAKE_CXX_FLAGS " -Wall -Wextra -Werror")
else()
  string(APPEND CMAKE_CXX_FLAGS " -w")
endif()

# What all clones of the project share, under names made of the contents.
set(shared_cache "$ENV{XDG_CACHE_HOME}")
if(NOT shared_cache)
  set(shared_cache "$ENV{HOME}/.cache")
endif()
string(APPEND shared_cache /client-build)

if(KIND STREQUAL Test)
  set(KIND_FLAGS -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=all
    -D_GLIBCXX_ASSERTIONS)
  # Where a kernel spreads addresses widely, a program that it may place anywhere can lie where clang 16's address
  # sanitizer wants to be. This one always lies below.
  add_link_options(-fsanitize=address,undefined -no-pie)
elseif(KIND STREQUAL Fast)
  set(KIND_FLAGS -O2 -g1)
else()
  message(FATAL_ERROR "KIND is Test or Fast, not '${KIND}'")
endif()
# Paths in messages begin at the project's folder, whichever clone compiled the file.
add_compile_options(${KIND_FLAGS} -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
add_link_options(-fuse-ld=lld)
include_directories(src ${CMAKE_SOURCE_DIR})

# Objects are shared between clones of the project: paths count from the folder above them.
find_program(CCACHE ccache)
# Where the path has a space, ccache 4.7 tells the other clones wrong dependencies.
if(CCACHE AND NOT CMAKE_SOURCE_DIR MATCHES " ")
  cmake_path(GET CMAKE_SOURCE_DIR PARENT_PATH above)
  set(CMAKE_CXX_COMPILER_LAUNCHER
    /usr/bin/env CCACHE_DEPEND=1 CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${above} CCACHE_MAXSIZE=20G
    "CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime" ${CCACHE})
endif()
