# BATCHES=1 compiles the files of a folder eight at a time: a clean build takes less than half as long. Who changes some
# files builds without it.
set(BATCHES "" CACHE STRING "1: compile in batches")

# Files whose own names repeat in their folder are compiled alone.
set(ALONE "^(src/(stage|battle|pages|shared|ui)|servers|tests)/")

function(compile_in_batches target)
  if(NOT BATCHES)
    return()
  endif()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  get_target_property(sources ${target} SOURCES)
  foreach(source IN LISTS sources)
    if(source MATCHES "\\.cpp$" AND NOT source MATCHES "${ALONE}")
      get_filename_component(folder ${source} DIRECTORY)
      string(MAKE_C_IDENTIFIER "${folder}" folder)
      math(EXPR batch "0${count_${folder}} / 8")
      math(EXPR count_${folder} "0${count_${folder}} + 1")
      set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder}_${batch})
    endif()
  endforeach()
endfunction()
