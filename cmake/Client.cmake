# Settings and helper functions that every folder's CMakeLists.txt uses.

option(CLIENT_PCH "Share one precompiled header among all libraries" ON)
option(CLIENT_BENCH "Build the benchmarks" OFF)
set(CLIENT_SANITIZE "" CACHE STRING "Sanitizers, as the compiler names them (address,undefined or thread)")

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Dev CACHE STRING "" FORCE)
endif()
# One build serves play and tests: optimised, asserts on, line tables for stack traces.
set(CMAKE_CXX_FLAGS_DEV "-O2 -g1")
set(CMAKE_CXX_FLAGS_SANITIZE "-O1 -g1 -fno-omit-frame-pointer")
# Two devices must compute the same bits, so no contraction and no fast-math anywhere.
add_compile_options(-Wall -Wextra -Werror -ffp-contract=off)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # GCC 12 reports these wrongly inside its own library once it has inlined string operations.
  add_compile_options(-Wno-restrict -Wno-stringop-overflow -Wno-array-bounds -Wno-maybe-uninitialized
                      -Wno-dangling-pointer)
endif()
if(CLIENT_SANITIZE)
  add_compile_options(-fsanitize=${CLIENT_SANITIZE} -fno-sanitize-recover=all)
  add_link_options(-fsanitize=${CLIENT_SANITIZE})
endif()

find_program(CLIENT_CCACHE ccache)
if(CLIENT_CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CLIENT_CCACHE})
endif()
find_program(CLIENT_MOLD mold)
if(CLIENT_MOLD)
  add_link_options(-fuse-ld=mold)
endif()

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)

if(CLIENT_PCH)
  # Standard headers that nearly every file reads. Sources still include what they use: the build without these must
  # pass, too. Named as <...>, they hold no path, and so the compiler cache serves every clone.
  add_library(client_pch OBJECT ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
  target_precompile_headers(client_pch PRIVATE <algorithm> <array> <cassert> <cmath> <cstdint> <functional> <map>
                            <memory> <optional> <span> <string> <string_view> <unordered_map> <utility> <vector>)
endif()

function(client_add_folders)
  foreach(pattern ${ARGN})
    file(GLOB files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${pattern}/CMakeLists.txt)
    foreach(file ${files})
      get_filename_component(folder ${file} DIRECTORY)
      add_subdirectory(${folder})
    endforeach()
  endforeach()
endfunction()

function(client_target_setup target)
  if(CLIENT_PCH)
    target_precompile_headers(${target} REUSE_FROM client_pch)
  endif()
endfunction()

# client_library(NAME DEPENDS lib... PACKAGES pkgconfig-name...)
# A static library of all sources in this folder. Includes are written from src/ on ("engine/core/ref.h").
function(client_library name)
  cmake_parse_arguments(ARG "" "" "DEPENDS;PACKAGES" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(NOT sources)
    return() # a folder that is only being begun
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${ARG_DEPENDS} Threads::Threads)
  client_link_packages(${name} PUBLIC ${ARG_PACKAGES})
  client_target_setup(${name})
endfunction()

# Where sources find the project and, with the option CONTENT of the functions below, the made content. Tests run from
# the project's folder and get no path of this machine, which would keep the compiler cache from serving other clones.
function(client_places target root content)
  target_compile_definitions(${target} PRIVATE CLIENT_ROOT="${root}")
  if(content)
    target_compile_definitions(${target} PRIVATE CLIENT_CONTENT="${root}/${CLIENT_BUILD_FOLDER}/content_out")
    add_dependencies(${target} content)
  endif()
endfunction()
file(RELATIVE_PATH CLIENT_BUILD_FOLDER ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR})

# client_program(NAME [CONTENT] DEPENDS lib...): an executable of all sources in this folder.
function(client_program name)
  cmake_parse_arguments(ARG "CONTENT" "" "DEPENDS;PACKAGES" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(NOT sources)
    return() # a folder that is only being begun
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARG_DEPENDS})
  client_places(${name} ${CMAKE_SOURCE_DIR} "${ARG_CONTENT}")
  client_link_packages(${name} PRIVATE ${ARG_PACKAGES})
  client_target_setup(${name})
endfunction()

# client_test(NAME [CONTENT] [OUTSIDE_DATA] DEPENDS lib...): all sources of this folder as one test program.
# OUTSIDE_DATA: it reads what others have sent or stored. CI runs such tests under the sanitizers, too.
add_custom_target(outside_data_tests)
function(client_test name)
  cmake_parse_arguments(ARG "CONTENT;OUTSIDE_DATA" "" "DEPENDS;PACKAGES" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(NOT sources)
    return() # a folder that is only being begun
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARG_DEPENDS} GTest::gtest test_main)
  client_link_packages(${name} PRIVATE ${ARG_PACKAGES})
  client_places(${name} . "${ARG_CONTENT}")
  client_target_setup(${name})
  add_test(NAME ${name} COMMAND ${name} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(${name} PROPERTIES TIMEOUT 300 ENVIRONMENT "SDL_VIDEODRIVER=offscreen;ALSOFT_DRIVERS=null")
  if(ARG_OUTSIDE_DATA)
    set_tests_properties(${name} PROPERTIES LABELS outside_data)
    add_dependencies(outside_data_tests ${name})
  endif()
endfunction()

# client_bench(NAME [CONTENT] DEPENDS lib...): all sources of this folder as one benchmark program for ./bench.
function(client_bench name)
  cmake_parse_arguments(ARG "CONTENT" "" "DEPENDS;PACKAGES" ${ARGN})
  find_package(benchmark REQUIRED)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(NOT sources)
    return() # a folder that is only being begun
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARG_DEPENDS} benchmark::benchmark benchmark::benchmark_main)
  client_link_packages(${name} PRIVATE ${ARG_PACKAGES})
  client_places(${name} ${CMAKE_SOURCE_DIR} "${ARG_CONTENT}")
  client_target_setup(${name})
  set_property(GLOBAL APPEND PROPERTY CLIENT_BENCHES ${name})
  set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/benches)
endfunction()

function(client_link_packages target scope)
  foreach(package ${ARGN})
    string(MAKE_C_IDENTIFIER "PKG_${package}" prefix)
    if(NOT TARGET PkgConfig::${prefix})
      pkg_check_modules(${prefix} REQUIRED IMPORTED_TARGET GLOBAL ${package})
      # All link the threads already; as a compiler option it would not fit the shared precompiled header.
      get_target_property(options PkgConfig::${prefix} INTERFACE_COMPILE_OPTIONS)
      if(options)
        list(REMOVE_ITEM options -pthread)
        set_target_properties(PkgConfig::${prefix} PROPERTIES INTERFACE_COMPILE_OPTIONS "${options}")
      endif()
    endif()
    target_link_libraries(${target} ${scope} PkgConfig::${prefix})
  endforeach()
endfunction()
