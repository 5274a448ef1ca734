#pragma once
#include <filesystem>
#include <random>
#include <string>
#include <vector>

// What goes wrong with a request or a message.
struct Fault {
  enum Kind {
    None,
    Silence,  // no answer
    Delay,    // the answer comes `seconds` late
    Cut,      // the answer ends halfway
    Length,   // the answer claims to be longer than it is
    Refuse,   // the command is refused
    Drop,     // the connection is closed
  };
  Kind kind = None;
  double seconds = 0;
};

// Makes the servers fail on purpose. A file has a JSON list of entries such as
//   {"command": "requestLogin", "fault": "delay", "seconds": 3, "times": 2, "chance": 0.5}
// "command" names a web command or a game message, or is "*" for all that clients send. "times" and "chance"
// are optional. The first entry that applies is used. The file may change at any time.
class Faults {
 public:
  // Without a file nothing goes wrong. Throws std::runtime_error if the file is not valid.
  explicit Faults(std::filesystem::path file);

  // Returns what goes wrong with this command from a client.
  Fault next(const std::string& command) { return next(command, "*"); }
  // Returns what goes wrong with this message from the server. Entries for "*" do not count.
  Fault nextForServerMessage(const std::string& command) { return next(command, command); }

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
