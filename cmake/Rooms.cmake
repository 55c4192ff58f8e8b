# room([USES target...] [HIDES target...])
# Makes the library of the current folder from all its source files, and the test program of the folder
# that mirrors it below tests/. "engine/scene" becomes engine_scene and test_engine_scene.
function(room)
  cmake_parse_arguments(ARG "" "" "USES;HIDES" ${ARGN})
  file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
  string(REPLACE "/" "_" name ${path})

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  if(sources)
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PUBLIC ${ARG_USES} fmt::fmt glm::glm PRIVATE ${ARG_HIDES})
    precompile(${name})
  else() # headers only
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARG_USES} fmt::fmt glm::glm)
  endif()

  file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${path}/*.cpp)
  if(tests)
    room_tests(test_${name} ${tests})
    target_link_libraries(test_${name} PRIVATE ${name} ${ARG_HIDES})
  endif()
endfunction()

# room_tests(NAME source...): a test program, run as one test from the top folder.
function(room_tests name)
  add_executable(${name} ${ARGN})
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE fmt::fmt glm::glm gmock gtest gtest_main Threads::Threads)
  precompile(${name})
  add_test(NAME ${name} COMMAND ${name} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(${name} PROPERTIES TIMEOUT 600)
endfunction()

# Every target shares the precompiled standard headers of engine_base.
function(precompile target)
  if(target STREQUAL engine_base)
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/engine/base/Standard.h)
  else()
    target_precompile_headers(${target} REUSE_FROM engine_base)
  endif()
endfunction()

# ccache takes this sum in place of the precompiled file, whose bytes hold the path of the build folder.
# So all build folders on a machine share one cache.
function(share_precompiled_headers)
  file(SHA256 ${CMAKE_SOURCE_DIR}/engine/base/Standard.h sum)
  string(SHA256 sum "${sum} ${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_BUILD_TYPE} ${SANITIZE} ${THREAD_SANITIZE}")
  file(WRITE ${CMAKE_BINARY_DIR}/engine/base/CMakeFiles/engine_base.dir/cmake_pch.hxx.pch.sum "${sum}\n")
endfunction()
