// The chat room that the player is in. Only the server's word closes it.
#include <algorithm>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/chat/chat_line.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "net/packet.h"
#include "res/wave.h"
#include "ui/ask_mode.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/lists/member_list_box.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/save_log.h"
#include "ui/text/text_markup.h"
#include "ui/window_mgr.h"
#include "windows/social/chat_room_keeper.h"
#include "windows/social/conversation_wnd.h"
#include "windows/social/windows.h"

namespace {

// Who speaks in a line, has come or has gone.
std::string_view FindSpeaker(std::string_view line) {
  constexpr int kEntered = 179, kLeft = 180;
  const bool isNameLast = g_serviceType == kServiceUae && g_isRightToLeft;
  for (const int notice : {kEntered, kLeft}) {
    const std::string_view format = GetMsgString(notice);
    const std::size_t name = format.find("%s");
    const std::size_t marker = name == format.npos ? line.npos : line.find(format.substr(name + 2));
    if (marker == line.npos || marker <= name) continue;
    return isNameLast ? line.substr(marker + 1) : line.substr(name, marker - name);
  }
  const std::size_t marker = line.find(" :");
  if (marker == line.npos || marker == 0) return {};
  return isNameLast ? line.substr(marker) : line.substr(0, marker);
}

class UIChatRoomWnd : public ConversationWnd, public ChatRoomKeeper {
  static constexpr int kOwner = 0, kMember = 1, kNobody = -1;  // roles
  static constexpr int kPrivate = 89, kPublic = 90;
  // The entries of the menu, by their texts.
  enum Entry { kChangeRoom = 126, kExpel, kHandOver, kInformation, kSaveToFile = 312, kAddToFriends = 358 };
  enum Tag : std::uint16_t {
    kState = 20500,
    kPlaceTag = 20502,
    kTitleTag,
    kPasswordTag,
    kTypeTag,
    kCountTag,
    kLimitTag,
    kRoomIdTag,
    kOwnerTag = 20510,
    kMemberTag,
  };

  static std::string GetOwnName() { return CClientContext::GetInstance().GetCharName(); }
  int GetColumnWidth() const { return m_w * 56 / 280; }

  void OnCreate(int cx, int cy) override {
    const int column = GetColumnWidth();
    MakeConversation(cx - column - 3);
    UIWindowMgr::GetInstance().SetFocusEdit(m_inputEdit);
    m_memberBox = MakeList<UIMemberListBox>(*this, cx - column - 1, kTitleBarHeight, column, cy - 38, kBtnOk);
    m_memberBox->m_curSel = -1;
    m_titleText = Pinned(MakeLabel(*this, "", 9, 2, cx - 30), kWidens);
  }

  void Resize(int cx, int cy) override {
    ConversationWnd::Resize(cx, cy);
    const int column = GetColumnWidth();
    m_historyBox->Resize(cx - column - 3, cy - 38);
    m_memberBox->Resize(column, cy - 38);
    m_memberBox->Move(cx - column - 1, kTitleBarHeight);
    ShowTitle();
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(false, {}));
    DrawBox(m_w - GetColumnWidth() - 2, kTitleBarHeight, 1, m_h - 38, CSkinMgr::GetInstance().GetColorChip(20, 6));
    DrawButtonBar();
  }

  void OnProcess() override {
    if (!m_leaver.empty() && m_inputEdit->GetText().empty()) m_leaver.clear();  // the next line is another one
  }

  MsgArg OnMessage(const Message& message) override {
    const auto name = [&] { return std::string(TextFromMsgArg(message.a)); };
    switch (message.id) {
      case UM_SETINFO:
        m_room = *FromMsgArg<const ChatRoomInfo>(message.a);
        ShowTitle();
        break;
      case UM_ADDCHATLINE:
        AddLine(TextFromMsgArg(message.a), ColorRef(static_cast<std::uint32_t>(message.b)));
        break;
      case UM_CLEARMEMBERS:
        m_members.clear();
        ListMembersByName();
        break;
      case UM_ADDMEMBER:
        AddMember(name(), static_cast<int>(message.b));
        break;
      case UM_REMOVEMEMBER:
        if (m_members.erase(name())) ListMembersByName();
        break;
      case UM_SETMEMBERROLE:
        if (m_members.contains(name())) m_members[name()] = static_cast<int>(message.b);
        ListMembersByName();
        break;
      case UM_RIGHTCLICK:
        OpenMemberMenu();
        break;
      case UM_IMGMENU_SELECTED:
        if (message.a >= 0 && message.a < std::ssize(m_menuItems)) RunEntry(m_menuItems[message.a]);
        break;
      default:
        return ConversationWnd::OnMessage(message);
    }
    return 0;
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) SubmitLine();
    if (command.id == kBtnClose) AskMode(MM_LEAVE_CHATROOM);
    if (command.id == kCmdLineDblClk && command.sender == m_historyBox) {
      UIWindowMgr::GetInstance().AddWhisperName(TextFromMsgArg(command.value));
    }
  }

  void ShowTitle() {
    const std::string name = GetMsgString(m_room.type ? kPublic : kPrivate) + m_room.title;
    const std::string count = FormatToString(" (%d/%d)", m_room.memberCount, m_room.memberLimit);
    m_titleText->SetText(GetEllipsisText(name, m_titleText->m_w - GetTextWidth(count) - 4) + count);
    Invalidate();
  }

  // ---- Talk ----

  void AddLine(std::string_view text, ColorRef color) {
    std::string_view speaker = FindSpeaker(text);
    if (g_isReplayPlayback && speaker == GetOwnName()) m_inputEdit->SetText("");  // a replay has no Enter key
    if (speaker == GetOwnName() || speaker.size() > kNameField) speaker = {};
    std::vector<std::string> lines;
    WrapText(text, lines, m_w * 80 / 640);
    for (const std::string& line : lines) m_historyBox->AddText(line, color, speaker);
    m_historyBox->AddLine(text, color, speaker);
  }

  // A member that is selected hears it alone, also when he has just left.
  void SubmitLine() {
    const std::string line = m_inputEdit->GetText();
    if (line.empty() || RefuseForeignLetters(line)) return;
    const std::string leaver = std::exchange(m_leaver, {}), selected = GetSelectedName();
    const std::string& listener = selected.empty() ? leaver : selected;
    m_inputEdit->StoreHistory();
    m_inputEdit->SetText("");
    UIWindowMgr::GetInstance().SetFocusEdit(m_inputEdit);
    if (!listener.empty() && listener != GetOwnName() && !line.starts_with('/')) return WhisperLine(listener, line);
    if (CClientContext::GetInstance().TryChatEmotion(line)) return;
    TypedCommand command = ReadChatLine(line);
    if (command.id == kCommandSay) command.id = kCommandSayInRoom;
    if (command.id == kCommandSaveChat) command.id = kCommandSaveRoomChat;
    if (command.id == kCommandReport) command.id = kCommandReportRoom;
    RunChatCommand(command);
  }

  void SaveChatLog() override { SaveLog(*m_historyBox, "Chat", m_room.title); }

  // ---- Members ----

  void ListMember(std::string_view name, int role) {
    m_memberBox->AddDisplayLine(name, ColorRef(role == kOwner ? 0x808000 : 0), {});
  }

  void AddMember(const std::string& name, int role) {
    if (role != kOwner) PlayWave("버튼소리.wav");
    const bool isNew = m_members.insert_or_assign(name, role).second;
    if (isNew) {
      ListMember(name, role);
    } else {
      ListMembersByName();
    }
  }

  // Who is selected stays so: what is being typed is for him alone.
  void ListMembersByName() {
    const std::string selected = GetSelectedName();
    m_memberBox->ClearItems();
    for (const auto& [name, role] : m_members) ListMember(name, role);
    const auto row = std::ranges::find(m_memberBox->m_items, selected);
    if (row != m_memberBox->m_items.end()) {
      m_memberBox->m_curSel = static_cast<int>(row - m_memberBox->m_items.begin());
    } else if (!selected.empty() && !m_inputEdit->GetText().empty()) {
      m_leaver = selected;
    }
    m_memberBox->Invalidate();
  }

  int GetRole(const std::string& name) const {
    const auto member = m_members.find(name);
    return member != m_members.end() ? member->second : kNobody;
  }

  std::string GetSelectedName() const {
    const int line = m_memberBox->m_curSel;
    return line >= 0 && line < m_memberBox->GetCount() ? m_memberBox->m_items[line] : "";
  }

  // ---- The menu ----

  std::vector<Entry> ChooseEntries() const {
    const std::string name = GetSelectedName();
    const int ownRole = GetRole(GetOwnName());
    if (ownRole == kNobody) return {};
    if (name.empty()) return ownRole == kOwner ? std::vector{kChangeRoom, kSaveToFile} : std::vector{kSaveToFile};
    if (GetRole(name) == kNobody || (ownRole != kOwner && ownRole != kMember)) return {};
    const bool isOther = name != GetOwnName();
    std::vector<Entry> entries;
    if (ownRole == kOwner && isOther) entries = {kExpel, kHandOver};
    entries.push_back(kInformation);
    if (isOther && !IsFriendName(name) && g_serverType != kServerGuild) entries.push_back(kAddToFriends);
    if (ownRole == kOwner) entries.push_back(kChangeRoom);
    return entries;
  }

  void OpenMemberMenu() {
    m_menuItems = ChooseEntries();
    std::vector<std::string> texts;
    for (const Entry entry : m_menuItems) texts.push_back(GetMsgString(entry));
    OpenMenu(texts);
  }

  void RunEntry(Entry entry) {
    const std::string name = GetSelectedName();
    switch (entry) {
      case kExpel:
        if (!name.empty()) AskMode(MM_CHATROOM_EXPEL, ToMsgArg(name.c_str()));
        break;
      case kHandOver:
        if (!name.empty()) AskMode(MM_CHATROOM_SET_ROLE, ToMsgArg(name.c_str()), kOwner);
        break;
      case kAddToFriends:
        if (!name.empty()) UIWindowMgr::GetInstance().SendPacket0815(name);
        break;
      case kChangeRoom:
        OpenSettings();
        break;
      case kInformation:
        NoticeBox(GetMsgString(kTextNotAvailable));
        break;
      case kSaveToFile:
        SaveChatLog();
        break;
    }
  }

  // The server tells every change of the room, but never its password.
  void OpenSettings() const {
    const CGameMode* mode = GetGameMode();
    UIWindow* form = mode ? UIWindowMgr::GetInstance().MakeWindow(kWndChatRoomChange) : nullptr;
    if (!form) return;
    ChatRoomInfo room = m_room;
    room.password = mode->m_chatRoomPassword;
    form->SendMsg(nullptr, UM_SETINFO, ToMsgArg(&room));
  }

  // ---- Replays ----

  // Recordings are handed around: the password stays out.
  Bytes GetWndState() override {
    ChunkWriter state(kState);
    state.Span(kPlaceTag, ByteWriter().I32(m_x).I32(m_y).I32(m_w).I32(m_h).Data());
    state.Text(kTitleTag, m_room.title).Text(kPasswordTag, "").I32(kTypeTag, m_room.type);
    state.I32(kCountTag, m_room.memberCount).I32(kLimitTag, m_room.memberLimit).I32(kRoomIdTag, m_room.roomId);
    for (const Tag tag : {kOwnerTag, kMemberTag}) {
      for (const auto& [name, role] : m_members) {
        if ((role == kOwner) == (tag == kOwnerTag)) state.Text(tag, name);
      }
    }
    return state.Take();
  }

  void RestoreWndState(ByteSpan state) override {
    ChunkReader reader(state, kState);
    if (!reader.IsSection()) return;
    ChatRaised(GetMsgString(kTextRoomOpened), kChatCyan);
    SendMsg(this, UM_CLEARMEMBERS);
    while (const auto chunk = reader.Next()) RestoreChunk(*chunk);
    ShowTitle();
    if (CGameMode* mode = GetGameMode()) {
      mode->m_chatRoomTitle = m_room.title;
      mode->m_chatRoomPassword = m_room.password;
      mode->m_chatRoomValues = {m_room.type, m_room.memberCount, m_room.memberLimit, m_room.roomId};
    }
  }

  void RestoreChunk(const TaggedChunk& chunk) {
    ByteReader data = chunk.Reader();
    if (chunk.tag == kPlaceTag && m_wndInfo) {
      for (int* word : {&m_wndInfo->x, &m_wndInfo->y, &m_wndInfo->w, &m_wndInfo->h}) *word = data.I32();
      SendMsg(this, UM_SETLAYOUT, ToMsgArg(m_wndInfo));
    }
    if (chunk.tag == kTitleTag) m_room.title = chunk.Text();
    if (chunk.tag == kPasswordTag) m_room.password = chunk.Text();
    if (chunk.tag == kTypeTag) m_room.type = data.I32();
    if (chunk.tag == kCountTag) m_room.memberCount = data.I32();
    if (chunk.tag == kLimitTag) m_room.memberLimit = data.I32();
    if (chunk.tag == kRoomIdTag) m_room.roomId = data.I32();
    if (chunk.tag == kOwnerTag) AddMember(chunk.Text(kNameField), kOwner);
    if (chunk.tag == kMemberTag) AddMember(chunk.Text(kNameField), kMember);
  }

  UIMemberListBox* m_memberBox = nullptr;  // in the order of arrival, until somebody goes or a role changes
  UIStaticText* m_titleText = nullptr;
  std::map<std::string, int> m_members;  // their roles
  std::string m_leaver;                  // for whom a line was being typed
  std::vector<Entry> m_menuItems;
};

}  // namespace

void AddChatRoomWnd() {
  AddWindowSpec({.id = kWndChatRoom,
                 .make = New<UIChatRoomWnd>,
                 .place = PlaceScaled(200, 300),
                 .info = kChatRoomInfo,
                 .infoMessage = UM_SETLAYOUT});
}
