# Ninja configures anew as long as a file is younger than the build's: one that was made while the clock was ahead.
function(is_ahead file result)
  file(TIMESTAMP ${file} made "%s")
  string(TIMESTAMP now "%s")
  if(made GREATER now)
    set(${result} TRUE PARENT_SCOPE)
  else()
    set(${result} FALSE PARENT_SCOPE)
  endif()
endfunction()

# An upgraded package may bring other headers: its version is part of the names below.
find_program(DPKG_QUERY dpkg-query)
if(DPKG_QUERY)
  is_ahead(/var/lib/dpkg/status packages_are_ahead)
  if(NOT packages_are_ahead)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS /var/lib/dpkg/status)
  endif()
  execute_process(COMMAND ${DPKG_QUERY} -W libstdc++-*-dev libc6-dev libgtest-dev libgmock-dev libglm-dev
                  OUTPUT_VARIABLE package_versions ERROR_QUIET)
endif()

# precompile(target header): every file of the target starts with cmake/<header>.h, compiled once for all
# clones of the project: it lies in the user's cache folder under a name made of its text, flags and compiler.
function(precompile target header)
  set(levels "")
  if(KIND STREQUAL Test)
    set(levels -O0)
    if(target MATCHES "^(engine|core|packer_parts)$")
      set(levels -O1)
    endif()
  endif()
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
  list(APPEND flags -DGTEST_HAS_PTHREAD=1 -std=c++20 ${KIND_FLAGS} ${levels} -fpch-instantiate-templates)

  file(GLOB headers ${CMAKE_SOURCE_DIR}/cmake/*.h)
  set(text "${flags} ${CMAKE_CXX_COMPILER} ${CMAKE_CXX_COMPILER_VERSION} ${package_versions}")
  foreach(file IN LISTS headers)
    file(READ ${file} content)
    string(APPEND text "${content}")
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
  endforeach()
  string(SHA256 key "${text}")
  string(SUBSTRING ${key} 0 16 key)

  set(folder ${shared_cache}/${key})
  set(compiled ${folder}/${header}.pch)
  if(NOT EXISTS ${compiled})
    file(MAKE_DIRECTORY ${folder})
    file(COPY ${headers} DESTINATION ${folder})
    string(RANDOM LENGTH 8 unique)
    execute_process(
      COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header -Xclang -fno-pch-timestamp
              ${folder}/${header}.h -o ${compiled}.${unique}
      RESULT_VARIABLE failed)
    if(failed)
      message(FATAL_ERROR "cmake/${header}.h does not compile")
    endif()
    file(RENAME ${compiled}.${unique} ${compiled})
  endif()
  is_ahead(${compiled} header_is_ahead)
  if(header_is_ahead)
    file(TOUCH ${compiled})
  endif()
  # Whoever has emptied the cache gets it again at the next build.
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${compiled})
  target_compile_options(${target} PRIVATE ${levels}
    "SHELL:-Xclang -fno-pch-timestamp" "SHELL:-include-pch '${compiled}'")
endfunction()
