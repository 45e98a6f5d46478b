#include "sample/server/accounts.h"

#include <crypt.h>

#include <algorithm>

#include "app/site_config.h"
#include "base/byte_reader.h"
#include "base/log.h"
#include "platform/files.h"

namespace {

constexpr std::uint32_t kFirstAccountId = 1000001, kFirstCharId = 5001;
constexpr int kNameLength = 64;
constexpr std::uint32_t kFileMark = 0xACC00002;  // older files begin with how many characters they hold

// The setting is a salt, or a hash that begins with one. A failure gives "*".
std::string HashCode(const std::string& digits, const char* setting) {
  crypt_data work{};
  const char* hash = setting ? crypt_rn(digits.c_str(), setting, &work, sizeof work) : nullptr;
  return hash ? hash : "*";
}

}  // namespace

void Account::SetCode(const std::string& digits) {
  char salt[CRYPT_GENSALT_OUTPUT_SIZE];
  codeHash = digits.empty() ? "" : HashCode(digits, crypt_gensalt_rn("$6$", 0, nullptr, 0, salt, sizeof salt));
}

bool Account::IsCode(const std::string& digits) const {
  return codeHash.empty() ? digits.empty() : codeHash != "*" && HashCode(digits, codeHash.c_str()) == codeHash;
}

CHARACTER_INFO* Account::FindBySlot(int slot) {
  const auto found = std::ranges::find(chars, slot, &CHARACTER_INFO::slot);
  return found == chars.end() ? nullptr : &*found;
}

CHARACTER_INFO* Account::FindById(std::uint32_t charId) {
  const auto found = std::ranges::find(chars, charId, &CHARACTER_INFO::charId);
  return found == chars.end() ? nullptr : &*found;
}

Accounts::Accounts(std::string file) : file_(std::move(file)) {
  const std::optional<Bytes> bytes = file_.empty() ? std::nullopt : platform::ReadFile(file_);
  if (!bytes || Read(ByteReader(*bytes))) return;
  records = {};
  accounts_.clear();
  const std::string aside = file_ + ".damaged";
  LogLine(file_ + " can't be read; it is kept as " + aside + ", and the world begins anew");
  if (!platform::RenameFile(file_, aside)) file_.clear();
}

bool Accounts::Read(ByteReader reader) {
  ByteReader behindMark = reader;
  const bool isMarked = behindMark.U32() == kFileMark;
  if (isMarked) reader = behindMark;
  records.Read(reader, isMarked);
  while (reader.Ok() && reader.Left() > 0) {
    Account account;
    account.name = reader.Text(kNameLength);
    account.id = reader.U32();
    account.sex = reader.U8();
    account.codeHash = reader.Text(reader.Count(reader.U32(), 1) + 1);
    account.isCodeOff = reader.U8() != 0;
    account.chars.resize(reader.Count(reader.U8(), CHARACTER_INFO::kSize));
    for (CHARACTER_INFO& info : account.chars) info.Read(reader);
    accounts_.push_back(std::move(account));
  }
  return reader.Ok();
}

Account& Accounts::Get(const std::string& name) {
  const auto found = std::ranges::find(accounts_, name, &Account::name);
  if (found != accounts_.end()) return *found;
  Account& account = accounts_.emplace_back();
  account.name = name;
  account.id = kFirstAccountId + static_cast<std::uint32_t>(accounts_.size()) - 1;
  account.sex = static_cast<int>(SiteConfig::GetInstance().GetNumber("new_account_sex", 1));
  return account;
}

Account* Accounts::FindById(std::uint32_t id) {
  const auto found = std::ranges::find(accounts_, id, &Account::id);
  return found == accounts_.end() ? nullptr : &*found;
}

CHARACTER_INFO* Accounts::FindChar(std::uint32_t charId, Account** owner) {
  for (Account& account : accounts_) {
    if (owner) *owner = &account;
    if (CHARACTER_INFO* info = account.FindById(charId)) return info;
  }
  return nullptr;
}

CHARACTER_INFO* Accounts::FindChar(std::string_view name) {
  for (Account& account : accounts_) {
    const auto found = std::ranges::find(account.chars, name, &CHARACTER_INFO::name);
    if (found != account.chars.end()) return &*found;
  }
  return nullptr;
}

// The id of a deleted character isn't given again: the zone's records still name it.
std::uint32_t Accounts::GetNextCharId() const {
  std::uint32_t next = records.belongings.empty() ? kFirstCharId : records.belongings.rbegin()->first + 1;
  for (const Account& account : accounts_) {
    for (const CHARACTER_INFO& info : account.chars) next = std::max(next, info.charId + 1);
  }
  return next;
}

void Accounts::Save() {
  if (file_.empty()) return;
  ByteWriter writer;
  writer.U32(kFileMark);
  records.Write(writer);
  for (const Account& account : accounts_) {
    writer.Text(account.name, kNameLength).U32(account.id).U8(static_cast<std::uint8_t>(account.sex));
    writer.U32(static_cast<std::uint32_t>(account.codeHash.size())).ZeroText(account.codeHash).U8(account.isCodeOff);
    writer.U8(static_cast<std::uint8_t>(account.chars.size()));
    for (const CHARACTER_INFO& info : account.chars) info.Write(writer);
  }
  if (!platform::WriteFile(file_, writer.Data())) LogOnce(file_ + " can't be written");
}
