#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

// A player's account on the servers.
struct Account {
  int mid = 0;
  std::string device;  // digest of the device's id
  std::string mtkey;   // login key
  std::string name;
  int sex = 0;
  int vip = 0;  // VIP level; only an edit of the accounts file can change it
  int64_t money = 20000, talvocoin = 20, chips = 1000;
  int wins = 0, losses = 0, draws = 0;
  int64_t bestHand = 0;             // the most coins that one hand has brought
  std::map<int, int> items;         // number of cards, by card id
  std::map<int, int64_t> itemEnds;  // when cards expire, by card id; seconds since 1970
  int logins = 0;
  int noticeSeen = 0;
  bool hasPaid = false, hasFirstChargeGift = false;
  std::vector<std::string> rewardedVersions;  // the updates whose reward was paid
  int64_t reliefTime = 0;  // when the requested relief (free coins) can be claimed; 0: none requested
  // A new account has robots as friends. One more robot has sent it a friend request.
  std::set<int> friends{100, 101, 102, 103, 104, 106}, friendRequests{105};

  // This month's data, which startDay() resets.
  int month = 0;
  std::map<int, int> signedDays;  // by day of the month: 1 signed in time, 3 made up later
  std::vector<int> giftsOfMonth;  // `days` of the claimed gifts; see MonthGift

  // Today's data, which startDay() resets.
  int64_t day = 0;
  int handsToday = 0, reliefsToday = 0;
  std::map<int, int> handsTodayByLevel;
  int64_t wonToday = 0;  // gains only; losses are not subtracted
  bool hasPaidToday = false;
  std::vector<std::string> rewardsToday;

  // Resets the data of the day, and of the month, if `time` (seconds since 1970) is in a new one.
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
  // Returns the device's account. If it has none, creates one with this name.
  Account& findOrCreate(const std::string& deviceId, const std::string& name);
  // Returns the account for a change, which the next save() writes. The account must exist.
  Account& change(int mid);
  // Writes the file if anything has changed. If the process is killed meanwhile, the old file stays whole.
  // Returns false if writing fails; the changes are then written together with the next ones.
  bool save();
  // Like save(), but undoes the changes if they cannot be saved. Call it before any client is told of them.
  bool saveOrUndo();

 private:
  void load();
  void copyDamagedFile(const std::string& why) const;
  bool isChanged() const;
  bool write() const;

  std::filesystem::path m_file;
  std::map<int, Account> m_accounts;
  std::map<int, std::optional<Account>> m_before;  // changed accounts as last saved, by id; nullopt: new
  int m_lastMid = 1000;
};
