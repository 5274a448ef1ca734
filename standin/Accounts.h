#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// A player as the servers know it.
struct Account {
  int mid = 0;
  std::string device;  // digest of the device's id
  std::string mtkey;   // login key
  std::string name;
  int sex = 0;
  int64_t money = 20000, talvocoin = 0, chips = 0;
  int wins = 0, losses = 0, draws = 0;
  std::map<int, int> items;  // cards by id
  int logins = 0;
  int noticeSeen = 0;
  bool hasPaid = false, hasFirstChargeGift = false;

  // What the day has brought; see `startDay`.
  int64_t day = 0;
  int handsToday = 0, reliefsToday = 0;
  bool hasPaidToday = false;
  std::vector<std::string> rewardsToday;
  int64_t reliefTime = 0;  // when the relief that was asked for can be claimed; 0: none was

  // Forgets the day before when `today`, a count of days, is another.
  void startDay(int64_t today);
};

// All accounts, kept in one file.
class Accounts {
 public:
  explicit Accounts(std::filesystem::path file);

  const Account* find(int mid) const;
  // The account of a device; the first time a new one, called `name`.
  Account& ofDevice(const std::string& deviceId, const std::string& name);
  // For changes, which the next `save` writes. The account must exist.
  Account& change(int mid);
  // Writes what has changed. A kill at any moment leaves the file before or the file after.
  void save();

 private:
  void load();

  std::filesystem::path m_file;
  std::map<int, Account> m_accounts;
  bool m_isChanged = false;
};
