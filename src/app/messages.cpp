#include "app/messages.h"

#include <algorithm>
#include <array>
#include <vector>

#include "app/client_info.h"
#include "app/language/language.h"
#include "app/modes/mode.h"
#include "app/site_config.h"
#include "base/log.h"
#include "data/tables/text_table_reader.h"
#include "res/resource.h"

namespace {

constexpr char kNoMessage[] = "NO MSG";

std::vector<std::string> g_messages(kMessageCount, kNoMessage);
std::array<std::string, kMessageCount> g_taggedMessages;  // with the tag of their script, made when asked for

bool IsKnown(int index) { return index >= 0 && index < kMessageCount; }

}  // namespace

void LoadMsgStringTable() {
  CTextTableReader::LoadFile(g_messages, "msgStringTable.txt");
  g_messages.resize(kMessageCount, kNoMessage);
  g_taggedMessages.fill({});
}

const char* GetMsgTableEntry(int index) { return IsKnown(index) ? g_messages[index].c_str() : kNoMessage; }

const char* GetMsgString(int index) {
  if (!IsKnown(index) || g_messages[index] == kNoMessage) LogOnce(FormatToString("Message %d has no text", index));
  if (!IsKnown(index)) {
    static std::string unknown;
    unknown = FormatToString("NO MSG : %d", index);
    return unknown.c_str();
  }
  const std::string& message = g_messages[index];
  if (!g_charsetTagMode || message.starts_with('/') || message == kNoMessage) return message.c_str();
  std::string& tagged = g_taggedMessages[index];
  // One service lets the player change the language.
  if (tagged.empty() || g_serviceType == kServiceUae) tagged = GetLanguage()->GetCharsetTag(1) + message;
  return tagged.c_str();
}

std::string LocalizeResPath(std::string_view path) {
  if (path.empty()) return {};
  CResourceCache& cache = CResourceCache::GetInstance();
  const std::string inFolder(path.substr(std::min(path.size(), kInterfaceFolder.size())));
  if (CModeController::GetInstance().GetGameMode() && g_getSkinFolder) {
    const std::string skin = g_getSkinFolder();
    if (!skin.empty() && cache.IsExist(skin + inFolder)) return skin + inFolder;
  }
  if (g_serviceType == kServiceKorea) return std::string(path);
  if (std::string localized = GetLanguage()->LocalizePath(path); localized != path) return localized;
  if (std::string latin = "UI\\" + inFolder; cache.IsExist(latin)) return latin;
  return std::string(path);
}

// Small and capital letters and the bytes 0xB0 to 0xBF stand reversed in the home service's tables, so the same step
// writes and reads them.
void ScrambleTableKey(std::string& text) {
  constexpr unsigned char kRanges[][2] = {{'a', 'z'}, {'A', 'Z'}, {0xB0, 0xBF}};
  if (g_serviceType != kServiceKorea) return;
  for (char& character : text) {
    const auto byte = static_cast<unsigned char>(character);
    for (const auto& [first, last] : kRanges) {
      if (byte >= first && byte <= last) character = static_cast<char>(first + last - byte);
    }
  }
}

bool IsSecondOperatorAccount(std::uint32_t accountId) {
  static const auto accounts = SiteConfig::GetInstance().GetNumbers("second_operator_accounts");
  return g_serviceType == kServiceKorea && std::find(accounts.begin(), accounts.end(), accountId) != accounts.end();
}

std::uint32_t GetSpecialAccountColor(std::uint32_t accountId) {
  static const auto accounts = SiteConfig::GetInstance().GetNumbers("special_accounts");
  const bool isSpecial = std::find(accounts.begin(), accounts.end(), accountId) != accounts.end();
  return g_serviceType == kServiceIndonesia && isSpecial ? 255 : 0;
}
