// The guild at a glance, with its emblem, its allies and its enemies.
#include <zlib.h>

#include <algorithm>
#include <iterator>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "fs/folders.h"
#include "game/notices.h"
#include "platform/file_name.h"
#include "res/bitmap_res.h"
#include "res/picture_files.h"
#include "ui/ask_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/guild/guild_wnd.h"
#include "windows/guild/windows.h"

namespace {

class UIGuildInfoManageWnd : public UIGuildWnd {
  static constexpr int kBtnEdit = 234, kBtnDisband = 404;
  static constexpr int kDelete = 351;
  // Texts, in the order of their numbers.
  enum Label {
    kGuildLabel = 328,
    kLevelLabel,
    kMasterLabel,
    kMembersLabel,
    kAverageLevelLabel,
    kTerritoryLabel,
    kTendencyLabel,
    kExperienceLabel,
    kEmblemLabel,
    kTributeLabel,
  };
  static constexpr char kEmblemFolder[] = "emblem\\";
  // The lists of allies and of enemies.
  static constexpr int kRelations = 2, kRelationTitles[] = {338, 339}, kRelationTops[] = {157, 231};
  static constexpr int kRelationRows = 3, kRelationPitch = 16;

  int GetTabIndex() const override { return kInfoTab; }

  void OnCreate(int cx, int cy) override {
    MakeTabs();
    RequestPage(kSummaryPage);
    RequestPage(kMembersPage);
    m_editButton = MakeButton(*this, "btn_edit", kBtnEdit, 0, 0);
    m_editButton->Move(cx - m_editButton->m_w - 8, 69);
    m_disbandButton = MakeButton(*this, "btn_disBand", kBtnDisband, 0, 0);
    m_disbandButton->Move(cx - m_disbandButton->m_w - 15, cy - m_disbandButton->m_h - 5);
    Reload();
    if (!CResourceCache::GetInstance().IsExist(m_emblemPath)) AskMode(MM_GUILD_EMBLEM_REQ, Guild().m_guildId);
  }

  void Reload() override {
    MakeEmblemPath();
    ShowControl(m_editButton, IsMaster());
    ShowControl(m_disbandButton, IsMaster());
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnEdit) {
      ListEmblemFiles();
      std::vector<std::string> shown;
      std::ranges::transform(m_emblemFiles, std::back_inserter(shown), ShowFileName);
      OpenDropList(shown, m_w - 162, 87, 160, 160);
    } else if (command.id == kBtnDisband) {
      UIWindowMgr::GetInstance().MakeWindow(kWndCreateGuild2);
    } else {
      UIGuildWnd::OnCommand(command);
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_COMBOBOX_SELECTED) return UIGuildWnd::OnMessage(message);
    if (message.a >= 0 && message.a < std::ssize(m_emblemFiles)) UploadEmblem(m_emblemFiles[message.a]);
    return 0;
  }

  // ---- The emblem ----

  void MakeEmblemPath() {
    m_emblemPath = CClientContext::GetInstance().GetEmblemFileName(Guild().m_guildId, Guild().m_emblemId);
  }

  void ListEmblemFiles() {
    m_emblemFiles.clear();
    ListDirectory(m_emblemFiles, kEmblemFolder, "*.bmp");
    std::ranges::sort(m_emblemFiles);
  }

  // The whole file, headers too. Empty when it doesn't fit its packet, or no client would unpack it.
  static Bytes CompressEmblem(ByteSpan file) {
    constexpr std::size_t kMostPacked = 2044, kMostUnpacked = 8191;
    if (file.size() > kMostUnpacked) return {};
    uLongf size = compressBound(file.size());
    Bytes packed(size);
    if (compress(packed.data(), &size, file.data(), file.size()) != Z_OK || size > kMostPacked) return {};
    packed.resize(size);
    return packed;
  }

  // Painting programs like to add a colour space to the header, and no client reads such a file. Compressed pixels
  // would be taken for plain ones: they count as no emblem.
  static Bytes MakePlain(Bytes file) {
    constexpr std::uint32_t kFileHeader = 14, kHeader = 40;
    ByteReader in(file);
    in.Seek(10);
    const std::uint32_t pixels = in.U32(), header = in.U32();
    in.Seek(30);
    const std::uint32_t compression = in.U32();
    if (compression != 0) return {};
    if (header <= kHeader || file.size() < kFileHeader + std::size_t{header}) return file;
    const ByteSpan all(file);
    ByteWriter plain;
    plain.Span(all.first(kFileHeader + kHeader)).Span(all.subspan(kFileHeader + header));
    plain.PutAt(2, static_cast<std::uint32_t>(plain.Size()));
    plain.PutAt(10, pixels - (header - kHeader));
    plain.PutAt(14, kHeader);
    return plain.Take();
  }

  // Past the cache: the player may have painted the file anew.
  static void UploadEmblem(const std::string& name) {
    const Bytes file = MakePlain(platform::ReadFile(kEmblemFolder + name).value_or(Bytes()));
    if (!ReadBmp(file, true)) {
      return ChatRaised(HomeText("문장은 24 x 24 크기의 압축하지 않은 8비트 또는 24비트 BMP 파일이어야 합니다.",
                                 "An emblem is an uncompressed BMP file of 24 x 24 pixels with 8 or 24 bits."),
                        kChatRed);
    }
    if (const Bytes packed = CompressEmblem(file); packed.empty()) {
      ChatRaised(HomeText("문장 파일이 너무 큽니다.", "The emblem's file is too large."), kChatRed);
    } else {
      AskMode(MM_GUILD_EMBLEM_UPLOAD, ToMsgArg(packed.data()), std::ssize(packed), Guild().m_guildId);
    }
    AskMode(MM_GUILD_EMBLEM_REQ, Guild().m_guildId);
  }

  // ---- Other guilds ----

  static const GuildRelation* FindRelation(int kind, int row) {
    for (const GuildRelation& relation : Guild().m_relationList) {
      if (relation.m_relation == kind && row-- == 0) return &relation;
    }
    return nullptr;
  }

  void OnRBtnUp(int x, int y) override {
    if (x < 201 || x > 287) return;
    for (int kind = 0; kind < kRelations; ++kind) {
      const int depth = y - kRelationTops[kind];
      if (depth <= 0 || depth >= kRelationRows * kRelationPitch) continue;
      m_selectedKind = kind;
      m_selectedRow = depth / kRelationPitch;
      if (FindRelation(m_selectedKind, m_selectedRow)) SendMsg(this, UM_RIGHTCLICK);
      Invalidate();
    }
  }

  std::vector<MenuItem> ListMenuItems() override {
    const GuildRelation* relation = FindRelation(m_selectedKind, m_selectedRow);
    if (!IsMaster() || !relation) return {};
    return {{GetMsgString(kDelete), [other = *relation] {
               if (other.m_guildId != 0) AskMode(MM_GUILD_RELATION_END, other.m_guildId, other.m_relation);
             }}};
  }

  // ---- Drawing ----

  void OnDraw() override {
    UIGuildWnd::OnDraw();
    const CGuildInfo& guild = Guild();
    const auto [level, members, online, mostMembers, averageLevel] = guild.m_infoWords1;
    const auto drawValue = [this](int x, int y, int label, const std::string& value) {
      const std::string text = FormatToString("%s : %s", GetMsgString(label), value);
      DrawCutText(x, y, 188, text);
      return GetTextWidth(text);
    };
    drawValue(8, 49, kGuildLabel, guild.m_guildName);
    drawValue(8, 65, kLevelLabel, std::to_string(level));
    drawValue(8, 81, kMasterLabel, guild.m_masterName);
    DrawOnlineCount(drawValue(8, 97, kMembersLabel, FormatToString("%d / %d", members, mostMembers)), online);
    drawValue(8, 113, kAverageLevelLabel, std::to_string(averageLevel));
    drawValue(8, 129, kTerritoryLabel, guild.m_manageText);
    TextOut(8, 161, GetMsgString(kTendencyLabel));
    DrawTendency(guild.m_infoWords2[CGuildInfo::kFirstTendency], guild.m_infoWords2[CGuildInfo::kSecondTendency]);

    drawValue(200, 49, kExperienceLabel, std::to_string(guild.m_infoWords2[CGuildInfo::kExperience]));
    TextOut(200, 73, GetMsgString(kEmblemLabel));
    DrawEmblem();
    drawValue(200, 97, kTributeLabel, std::to_string(guild.m_infoWords2[CGuildInfo::kTribute]));
    for (int kind = 0; kind < kRelations; ++kind) DrawRelations(kind);
  }

  void DrawOnlineCount(int lineWidth, int count) {
    const CBitmapRes* dot = GetInterfaceBitmap(GetPicturePath("basic_interface\\grp_online"));
    if (g_serviceType == kServiceKorea) {
      DrawBitmap(128, 95, dot, true);
      TextOut(138, 97, FormatToString("   %d", count));
    } else {
      DrawBitmap(lineWidth + 16, 95, dot, true);
      TextOut(lineWidth + 16 + (dot ? dot->m_width : 0), 97, FormatToString(" %d", count));
    }
  }

  // Many guilds have none.
  void DrawEmblem() {
    CResourceCache& files = CResourceCache::GetInstance();
    DrawBox(299, 64, 26, 26, Chip(6, 2));
    if (!files.IsExist(m_emblemPath)) return;
    if (const auto* file = files.Get<CEmblemRes>(m_emblemPath)) DrawBitmap(300, 65, &file->m_emblem, true);
  }

  void DrawTendency(int x, int y) {
    const auto scale = [](int tendency) { return static_cast<int>(static_cast<float>(tendency) * 0.42f); };
    DrawBox(23, 188, 90, 90, Chip(14, 6));
    DrawBox(24, 189, 88, 88, Chip(6, 2));
    DrawBox(67, 189, 2, 88, Chip(22, 2));
    DrawBox(24, 232, 88, 2, Chip(22, 2));
    DrawBox(67 + scale(x), 232 - scale(y), 2, 2, Chip(2, 2));
    TextOut(63, 176, "R");
    TextOut(11, 227, "V");
    TextOut(64, 281, "W");
    TextOut(116, 227, "F");
  }

  void DrawRelations(int kind) {
    const int top = kRelationTops[kind];
    TextOut(200, top - 18, GetMsgString(kRelationTitles[kind]));
    DrawBox(200, top - 2, 168, 48, Chip(14, 6));
    for (int row = 0; row < kRelationRows; ++row) {
      const GuildRelation* relation = FindRelation(kind, row);
      if (!relation) return;
      const int y = top + row * kRelationPitch;
      if (kind == m_selectedKind && row == m_selectedRow) DrawBox(204, y, 80, kRelationPitch, Chip(6, 2));
      DrawCutText(204, y, 162, relation->m_name);
    }
  }

  UIBitmapButton *m_editButton = nullptr, *m_disbandButton = nullptr;
  std::vector<std::string> m_emblemFiles;
  std::string m_emblemPath;
  int m_selectedKind = 0, m_selectedRow = -1;
};

}  // namespace

void AddGuildInfoManageWnd() { AddGuildPage(kWndGuildInfoManage, New<UIGuildInfoManageWnd>); }
