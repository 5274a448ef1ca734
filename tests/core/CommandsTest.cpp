#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>
#include <sstream>

#include "engine/Files.h"

namespace {
namespace fs = std::filesystem;

// The code of a file without comments and blanks.
std::string codeOf(const fs::path& file) {
  std::string code;
  std::istringstream lines(readFile(file).value_or(""));
  for (std::string line; std::getline(lines, line);) code += line.substr(0, line.find("//"));
  std::erase(code, ' ');
  return code;
}
}  // namespace

// C++ cannot list the members of a class, so the sources are read.
TEST(Commands, eachHasAHandlerAndANumberOfItsOwn) {
  const std::regex declaration(R"(constexprCommand<[^;{]*>(\w+)=?\{(\w+)\};)");
  int declared = 0;
  for (const fs::path& header : fs::recursive_directory_iterator(TEST_FILES "/../../src")) {
    if (header.extension() != ".h") continue;
    const std::string declarations = codeOf(header);
    const std::string code = declarations + codeOf(fs::path(header).replace_extension(".cpp"));
    std::set<std::string> numbers;
    for (std::sregex_iterator at(declarations.begin(), declarations.end(), declaration), end; at != end;
         ++at) {
      const std::string name = (*at)[1], number = (*at)[2];
      EXPECT_TRUE(code.find("on(" + name + ",") != code.npos) << header << ": no handler for " << name;
      EXPECT_TRUE(numbers.insert(number).second) << header << ": the number of " << name << " is taken";
      ++declared;
    }
  }
  EXPECT_GT(declared, 0);
}
