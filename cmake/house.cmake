# The folders of the house as libraries, and the programs and tests that use them.
#
# A header is included by its folder: "core/Drawing.h". Each folder can be seen only by the
# libraries that are linked to it, so an include that the table in CMakeLists.txt does not
# allow does not build.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

# The JSON header's literal "..."_json, which nobody here writes, makes every file instantiate the whole parser,
# precompiled or not: a quarter of a usual file's time. All read a copy of the header without it.
find_file(JSON_HEADER nlohmann/json.hpp REQUIRED)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${JSON_HEADER})
file(READ ${JSON_HEADER} json)
string(REGEX REPLACE "(operator ?\"\" ?_json[a-z_]*\\([^)]*\\)(\n#endif\n)?)[ \n]*{[^}]*}" "\\1 = delete;" json "${json}")
file(WRITE ${CMAKE_BINARY_DIR}/lean/json.new "${json}")
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/lean/nlohmann)
file(COPY_FILE ${CMAKE_BINARY_DIR}/lean/json.new ${CMAKE_BINARY_DIR}/lean/nlohmann/json.hpp ONLY_IF_DIFFERENT)
include_directories(SYSTEM ${CMAKE_BINARY_DIR}/lean)

# Reading the standard library and the JSON header takes longer than compiling most files, so it is done once.
# precompiled(NAME more headers...) is what targets name in `target_precompile_headers(... REUSE_FROM NAME)`.
function(precompiled NAME)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${NAME}.cpp CONTENT "")
  add_library(${NAME} OBJECT ${CMAKE_BINARY_DIR}/${NAME}.cpp)
  set(headers <algorithm> <any> <array> <chrono> <cmath> <deque> <filesystem> <fstream> <functional> <map> <memory>
    <optional> <random> <set> <sstream> <string> <unordered_map> <variant> <vector> <nlohmann/json.hpp> ${ARGN})
  target_precompile_headers(${NAME} PRIVATE ${headers})
  # ccache would read all of the result for each file, which takes half as long as compiling that. It reads this sum of
  # what goes in; compiler and flags it knows.
  string(SHA1 sum "${headers} ${json} ${GTest_VERSION}")
  file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${NAME}.dir/cmake_pch.hxx.gch.sum CONTENT ${sum})
endfunction()
precompiled(usual_headers)

# folder(NAME PATH USES other folders...): headers are included by the folder's own name.
function(folder NAME PATH)
  cmake_parse_arguments(F "" "" "USES" ${ARGN})
  get_filename_component(own_name ${PATH} NAME)
  set(view ${CMAKE_BINARY_DIR}/include/${own_name})
  file(MAKE_DIRECTORY ${view})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${PATH} ${view}/${own_name} SYMBOLIC)

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${PATH}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  add_library(${NAME} STATIC ${sources})
  target_include_directories(${NAME} PUBLIC ${view})
  target_link_libraries(${NAME} PUBLIC ${F_USES})
  target_precompile_headers(${NAME} REUSE_FROM usual_headers)
  # What a folder needs from the system stands beside its sources.
  if(EXISTS ${CMAKE_SOURCE_DIR}/${PATH}/needs.cmake)
    include(${CMAKE_SOURCE_DIR}/${PATH}/needs.cmake)
  endif()
endfunction()

# program(NAME files... USES folders...): a program in build/bin.
function(program NAME)
  cmake_parse_arguments(P "" "" "USES" ${ARGN})
  add_executable(${NAME} ${P_UNPARSED_ARGUMENTS})
  target_link_libraries(${NAME} PRIVATE ${P_USES})
  target_precompile_headers(${NAME} REUSE_FROM usual_headers)
endfunction()

# For a tool that does not link the engine: its main.cpp may include "engine/Switches.h".
function(reads_switches)
  set_source_files_properties(main.cpp PROPERTIES INCLUDE_DIRECTORIES ${CMAKE_BINARY_DIR}/include/engine)
endfunction()
