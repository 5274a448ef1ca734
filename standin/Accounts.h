#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

// A player as the servers know it.
struct Account {
  int mid = 0;
  std::string device;  // digest of the device's id
  std::string mtkey;   // login key
  std::string name;
  int sex = 0;
  int vip = 0;  // his level; nothing but the file of accounts gives one
  int64_t money = 20000, talvocoin = 20, chips = 1000;
  int wins = 0, losses = 0, draws = 0;
  int64_t bestHand = 0;             // the most coins that one hand has brought
  std::map<int, int> items;         // cards by id
  std::map<int, int64_t> itemEnds;  // of those that expire; seconds since 1970
  int logins = 0;
  int noticeSeen = 0;
  bool hasPaid = false, hasFirstChargeGift = false;
  std::vector<std::string> rewardedVersions;  // the updates whose reward was paid
  // A newcomer knows some of the house players, and one has asked him.
  std::set<int> friends{100, 101, 102, 103, 104, 106}, friendRequests{105};

  // What the month has brought; `startDay` begins a new one too.
  int month = 0;
  std::map<int, int> signedDays;  // how, by the day of the month
  std::vector<int> giftsOfMonth;  // the claimed ones, by their days

  // What the day has brought; see `startDay`.
  int64_t day = 0;
  int handsToday = 0, reliefsToday = 0;
  std::map<int, int> handsTodayByLevel;
  int64_t wonToday = 0;  // in the hands that brought coins
  bool hasPaidToday = false;
  std::vector<std::string> rewardsToday;
  int64_t reliefTime = 0;  // when the relief that was asked for can be claimed; 0: none was

  // Forgets the day before when `time`, in seconds since 1970, falls on another.
  void startDay(int64_t time);
  bool hasClaimedToday(const std::string& reward) const;
  bool operator==(const Account&) const = default;
};

// All accounts, kept in one file.
class Accounts {
 public:
  explicit Accounts(std::filesystem::path file);

  const Account* find(int mid) const;
  const std::map<int, Account>& all() const { return m_accounts; }
  // The account must exist.
  const Account& at(int mid) const { return m_accounts.at(mid); }
  // The account of a device; the first time a new one, called `name`.
  Account& ofDevice(const std::string& deviceId, const std::string& name);
  // For changes, which the next `save` writes. The account must exist.
  Account& change(int mid);
  // Writes what has changed. A kill at any moment leaves the file before or the file after. False when the
  // disk refuses; the changes stay, and go with the next ones.
  bool save();
  // For changes that nobody has been told of yet: those that can't be saved have not happened.
  bool saveOrUndo();

 private:
  void load();
  void setDamagedAside(const std::string& why) const;
  bool isChanged() const;
  bool write() const;

  std::filesystem::path m_file;
  std::map<int, Account> m_accounts;
  std::map<int, std::optional<Account>> m_before;  // of those that were handed out since the last save
  int m_lastMid = 1000;
};
