# How everything is compiled.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})

# All checkouts on a machine share their objects: paths count from the checkout. For the same reason no compile
# definition may hold an absolute path.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime  # for precompiled headers
      ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()

# Warnings are errors, but not for somebody who only wants to play.
add_compile_options(-Wall -Wextra $<$<NOT:$<CONFIG:Release>>:-Werror> -Wshadow=local -Wnon-virtual-dtor
  -Wno-missing-field-initializers  # members left out of {.a = 1} have their defaults
  -Wno-restrict                    # g++ 12 warns of its own std::string + text
  $<$<CONFIG:Release>:-Wno-use-after-free>)  # and, optimising, of handles that share their count

# A level plays the same on every machine: no fused multiply-add, and never fast-math.
add_compile_options(-ffp-contract=off)

find_program(GOLD ld.gold)
if(GOLD)  # links in half the time
  add_link_options(-fuse-ld=gold)
endif()

if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer
    -Wno-maybe-uninitialized)  # false alarms in instrumented code
  add_link_options(-fsanitize=address,undefined)
endif()
