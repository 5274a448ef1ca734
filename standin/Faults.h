#pragma once
#include <filesystem>
#include <random>
#include <string>
#include <vector>

// How a request is to be answered badly.
struct Fault {
  enum Kind {
    None,
    Silence,  // no answer
    Delay,    // the answer comes `seconds` late
    Cut,      // the answer ends in its middle
    Length,   // the answer claims to be longer than it is
    Refuse,   // the answer is no
    Drop,     // the line is closed
  };
  Kind kind = None;
  double seconds = 0;
};

// The faults that were asked for: a JSON list of
//   {"command": "requestLogin", "fault": "delay", "seconds": 3, "times": 2, "chance": 0.5}
// "command" is a web command or the name of a game message of either end, "*" means every request; "times"
// and "chance" may be left out. The first entry that fits counts. The file may change at any time.
class Faults {
 public:
  // Without a file nothing goes wrong. Throws std::runtime_error when the file cannot be understood.
  explicit Faults(std::filesystem::path file);

  // What goes wrong with this command, this time.
  Fault next(const std::string& command) { return next(command, "*"); }
  // The same for a message of the server, which only its name fits.
  Fault nextNamed(const std::string& command) { return next(command, command); }

 private:
  struct Rule {
    std::string command;
    Fault fault;
    int times = 0;
    double chance = 1;
  };
  Fault next(const std::string& command, const std::string& alias);
  void load();
  void reloadWhenChanged();

  std::filesystem::path m_file;
  std::filesystem::file_time_type m_readAt{};
  std::vector<Rule> m_rules;
  std::mt19937 m_random;
};
