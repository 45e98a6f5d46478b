// The chat bans that administrators have given from this installation.
#include <algorithm>
#include <vector>

#include "actors/game_actor.h"
#include "app/home_text.h"
#include "base/errors.h"
#include "base/time_value.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "platform/files.h"
#include "world/world.h"

namespace {

using BanLog = std::vector<ProhibitionRecord>;

constexpr std::string_view kBanLogFile = "ProhibitionLog.gd";
constexpr std::size_t kLongestBanName = 31;
constexpr int kAccountWord = 0, kMinutesWord = 2;

// A damaged file is read as far as it goes.
BanLog ReadBanLog() {
  BanLog log;
  const Bytes file = platform::ReadFile(kBanLogFile).value_or(Bytes());
  ByteReader reader(file);
  for (std::int32_t count = reader.I32(); count > 0; --count) {
    ProhibitionRecord record;
    record.name = reader.Text(reader.U32()).substr(0, kLongestBanName);
    record.serverName = reader.Text(reader.U32()).substr(0, kLongestBanName);
    for (int& word : record.words) word = reader.I32();
    if (!reader.Ok()) break;
    log.push_back(std::move(record));
  }
  return log;
}

bool WriteBanLog(const BanLog& log) {
  ByteWriter file;
  file.U32(log.size());
  for (const ProhibitionRecord& record : log) {
    file.U32(record.name.size() + 1)
        .ZeroText(record.name)
        .U32(record.serverName.size() + 1)
        .ZeroText(record.serverName);
    for (const int word : record.words) file.I32(word);
  }
  if (platform::WriteFile(kBanLogFile, file.Data())) return true;
  ShowErrorMessage(kBanLogFile);
  return false;
}

void EraseLast(BanLog& log, const ProhibitionRecord& record) {
  const auto last = std::find(log.rbegin(), log.rend(), record);
  if (last != log.rend()) log.erase(std::prev(last.base()));
}

}  // namespace

void CClientContext::LoadChatBanLog() { m_prohibitionLog = ReadBanLog(); }

// The file is read anew for each change: another client in the same folder may have written it.
void CClientContext::AddChatBanLog(std::uint32_t accountId, int minutes) {
  const CGameMode* mode = GetGameMode();
  const CGameActor* actor = mode ? mode->m_world->FindActorById(accountId) : nullptr;
  if (!actor) return;
  CTimeValue now;
  now.SetNow();
  const ProhibitionRecord record{{static_cast<int>(accountId), static_cast<int>(actor->m_gid), minutes,
                                  now.GetYear() << 16 | now.GetMonth() << 8 | now.GetDay(),
                                  now.GetHour() << 16 | now.GetMinute() << 8 | now.GetSecond()},
                                 mode->GetCachedName(accountId).substr(0, kLongestBanName),
                                 m_serverName.substr(0, kLongestBanName)};
  m_prohibitionLog.push_back(record);
  BanLog stored = ReadBanLog();
  stored.push_back(record);
  WriteBanLog(stored);
}

void CClientContext::RemoveChatBanLog(std::uint32_t accountId, int minutes) {
  const auto last =
      std::find_if(m_prohibitionLog.rbegin(), m_prohibitionLog.rend(), [&](const ProhibitionRecord& record) {
        return static_cast<std::uint32_t>(record.words[kAccountWord]) == accountId;
      });
  if (last == m_prohibitionLog.rend()) {
    NoticeBox(HomeText("채팅 로그 삭제 실패 : 채팅 금지를 준 기록이 없습니다.",
                       "No entry was deleted: this player has not been banned from here."));
  } else if (static_cast<std::uint32_t>(last->words[kMinutesWord]) > static_cast<std::uint32_t>(minutes)) {
    NoticeBox(HomeText("채팅 로그 삭제 안함 : 마이너스 된 시간이 기존의 채팅 금지 시간보다 짧습니다.",
                       "The entry stays: the time taken off is shorter than the ban."));
  } else {
    BanLog stored = ReadBanLog();
    EraseLast(stored, *last);
    if (!WriteBanLog(stored)) return;
    m_prohibitionLog.erase(std::prev(last.base()));
    NoticeBox(HomeText("채팅 로그 삭제 성공", "The entry was deleted."));
  }
}
