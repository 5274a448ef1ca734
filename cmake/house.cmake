# Functions that build each source folder as a library, and the programs that use them.
#
# A header is included with its folder's name: "core/Drawing.h". The compiler finds only the
# folders that a library links, so an include that the table in CMakeLists.txt does not allow
# is an error.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

# The JSON header defines a literal "..."_json. It is not used here, but makes every file instantiate the
# whole parser, a quarter of the usual compile time. So all files include a copy of the header without it.
find_file(JSON_HEADER nlohmann/json.hpp REQUIRED)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${JSON_HEADER})
file(READ ${JSON_HEADER} json)
string(REGEX REPLACE "(operator ?\"\" ?_json[a-z_]*\\([^)]*\\)(\n#endif\n)?)[ \n]*{[^}]*}" "\\1 = delete;" json "${json}")
file(WRITE ${CMAKE_BINARY_DIR}/lean/json.new "${json}")
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/lean/nlohmann)
file(COPY_FILE ${CMAKE_BINARY_DIR}/lean/json.new ${CMAKE_BINARY_DIR}/lean/nlohmann/json.hpp ONLY_IF_DIFFERENT)
include_directories(SYSTEM ${CMAKE_BINARY_DIR}/lean)

# precompiled(NAME more headers...) is for `target_precompile_headers(... REUSE_FROM NAME)`. Reading the
# standard library and the JSON header takes longer than compiling most files, so it is done once.
function(precompiled NAME)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${NAME}.cpp CONTENT "")
  add_library(${NAME} OBJECT ${CMAKE_BINARY_DIR}/${NAME}.cpp)
  set(headers <algorithm> <any> <array> <chrono> <cmath> <deque> <filesystem> <fstream> <functional> <map> <memory>
    <optional> <random> <set> <sstream> <string> <unordered_map> <variant> <vector> <nlohmann/json.hpp> ${ARGN})
  target_precompile_headers(${NAME} PRIVATE ${headers})
  # ccache would read the whole precompiled header for each file, which takes half as long as compiling the
  # file. Instead it reads this checksum of the header's contents; it checks compiler and flags itself.
  string(SHA1 sum "${headers} ${json} ${GTest_VERSION}")
  file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${NAME}.dir/cmake_pch.hxx.gch.sum CONTENT ${sum})
endfunction()
precompiled(usual_headers)

# folder(NAME PATH USES other folders...): the library NAME. Headers are included by the last part of PATH.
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
  # A folder's needs.cmake links the installed libraries that it needs.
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

# Lets the main.cpp of a tool that does not link the engine include "engine/CommandLine.h".
function(reads_switches)
  set_source_files_properties(main.cpp PROPERTIES INCLUDE_DIRECTORIES ${CMAKE_BINARY_DIR}/include/engine)
endfunction()
