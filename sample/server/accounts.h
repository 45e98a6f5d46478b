#pragma once

#include <array>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "login/login_records.h"
#include "sample/server/zone/records.h"

struct Account {
  std::string name;
  std::uint32_t id = 0;
  int sex = 1;             // 1 male
  std::string codeHash;    // of the second password; empty: none
  bool isCodeOff = false;  // has one, but isn't asked for it
  std::vector<CHARACTER_INFO> chars;

  void SetCode(const std::string& digits);  // none takes it away
  bool IsCode(const std::string& digits) const;
  CHARACTER_INFO* FindBySlot(int slot);
  CHARACTER_INFO* FindById(std::uint32_t charId);
};

// Everybody who plays here, in one file.
class Accounts {
 public:
  explicit Accounts(std::string file);    // an empty name keeps nothing
  Account& Get(const std::string& name);  // who comes for the first time gets an account
  Account* FindById(std::uint32_t id);
  bool IsNameTaken(std::string_view charName) { return FindChar(charName); }
  std::uint32_t GetNextCharId() const;
  CHARACTER_INFO* FindChar(std::uint32_t charId, Account** owner = nullptr);
  CHARACTER_INFO* FindChar(std::string_view name);
  void Save();  // by the zone, which knows the latest of those who play

  zone::Records records;

 private:
  bool Read(ByteReader reader);

  std::string file_;
  std::deque<Account> accounts_;  // stay where they are
};
