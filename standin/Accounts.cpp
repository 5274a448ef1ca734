#include "standin/Accounts.h"

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <random>

#include "wire/WebRequest.h"

using nlohmann::json;

namespace {

constexpr int kFirstMid = 1001;

std::string newLoginKey() {
  std::random_device random;
  std::string key;
  for (int i = 0; i < 32; ++i) key += "0123456789abcdef"[random() % 16];
  return key;
}

}  // namespace

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, mid, device, mtkey, name, sex, money, talvocoin,
                                                chips, wins, losses, draws, items, logins, noticeSeen,
                                                hasPaid, hasFirstChargeGift, day, handsToday, reliefsToday,
                                                hasPaidToday, rewardsToday, reliefTime)

void Account::startDay(int64_t today) {
  if (day == today) return;
  day = today;
  handsToday = reliefsToday = 0;
  hasPaidToday = false;
  rewardsToday.clear();
}

Accounts::Accounts(std::filesystem::path file) : m_file(std::move(file)) {
  if (std::filesystem::exists(m_file)) load();
}

void Accounts::load() {
  std::ifstream stream(m_file);
  try {
    for (const Account& account : json::parse(stream).get<std::vector<Account>>())
      m_accounts[account.mid] = account;
  } catch (const json::exception& error) {
    std::filesystem::path damaged = m_file;
    damaged += ".damaged";
    std::filesystem::rename(m_file, damaged);
    m_accounts.clear();
    std::cerr << "The accounts could not be read and are now " << damaged << ": " << error.what()
              << std::endl;
  }
}

const Account* Accounts::find(int mid) const {
  auto found = m_accounts.find(mid);
  return found == m_accounts.end() ? nullptr : &found->second;
}

Account& Accounts::change(int mid) {
  m_isChanged = true;
  return m_accounts.at(mid);
}

Account& Accounts::ofDevice(const std::string& deviceId, const std::string& name) {
  std::string device = digest(deviceId);
  for (const auto& [mid, account] : m_accounts)
    if (account.device == device) return change(mid);
  int mid = m_accounts.empty() ? kFirstMid : m_accounts.rbegin()->first + 1;
  m_accounts[mid] = {.mid = mid, .device = device, .mtkey = newLoginKey(), .name = name};
  return change(mid);
}

void Accounts::save() {
  if (!m_isChanged) return;
  json accounts = json::array();
  for (const auto& [mid, account] : m_accounts) accounts.push_back(account);
  std::filesystem::path fresh = m_file;
  fresh += ".new";
  std::ofstream stream(fresh);
  std::error_code error;
  std::filesystem::permissions(
      fresh, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write, error);
  stream << accounts.dump(1) << std::flush;
  if (stream && !error) std::filesystem::rename(fresh, m_file, error);
  if (!stream || error) {
    std::cerr << "The accounts could not be saved to " << m_file << std::endl;
    return;
  }
  m_isChanged = false;
}
