// Talking to people: their lines, buttons, menus and pictures. The destinations of a warp are offered in the same way.
#include <string>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/code_page.h"
#include "base/text.h"
#include "packets/item_steps.h"
#include "packets/routes.h"
#include "platform/files.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr std::size_t kLongestDialogText = 2047;

void OpenNpcDialog(CGameMode& mode, std::uint32_t npcId) {
  mode.m_npcInteraction = 1;
  mode.m_dialogNpcId = npcId;
  UIWindowMgr::GetInstance().MakeWindow(kWndSayDialog);
}

void OnNpcSays(CGameMode& mode, Packet packet) {
  constexpr int kTurkish = 31;
  const std::string tag = g_serviceType == kServiceGermany ? FormatToString("|%02x", LangIdToCharset(kTurkish)) : "";
  const std::string text(CutText(tag + packet.Lines(8), kLongestDialogText));
  OpenNpcDialog(mode, packet.U32(4));
  UIWindowMgr::GetInstance().Tell(kWndSayDialog, UM_SAY, ToMsgArg(text.c_str()), packet.U32(4));
}

void OnNpcWaits(CGameMode& mode, Packet packet) {
  OpenNpcDialog(mode, packet.U32(2));
  UIWindowMgr::GetInstance().Tell(kWndSayDialog, UM_SHOWNEXT);
}

void OnNpcEnds(CGameMode& mode, Packet packet) {
  constexpr int kClosedWithDialog = 231;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetWindow(kWndSayDialog)) {
    windows.Tell(kWndSayDialog, UM_HIDEBUTTON);
    windows.Tell(kWndSayDialog, UM_SHOWCLOSE);
    return;
  }
  mode.m_npcInteraction = 0;
  mode.m_dialogNpcId = packet.U32(2);
  for (const int id : {+kWndSayDialog, +kWndChoose, kClosedWithDialog}) windows.DismissWindow(id);
}

void OnNpcMenu(CGameMode& mode, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  mode.m_npcInteraction = 1;
  MakeWindowAnew(kWndChoose);
  const std::string text(CutText(packet.Lines(8), kLongestDialogText));
  for (std::size_t start = 0; start < text.size();) {
    const std::string entry = text.substr(start, text.find(':', start) - start);
    if (!entry.empty()) windows.Tell(kWndChoose, UM_ADDCHOICE, ToMsgArg(entry.c_str()));
    start += entry.size() + 1;
  }
  windows.Tell(kWndChoose, UM_SETNAID, packet.U32(4));
  windows.Tell(kWndSayDialog, UM_HIDEBUTTON);
}

// Who has left gets no answer, and the player would wait for his next words.
void OnNpcAsksNumber(CGameMode& mode, Packet packet) {
  if (!mode.m_world->FindActorById(packet.U32(2))) {
    mode.SendMsg(MM_CLOSE_NPC_WINDOWS);
    return;
  }
  UIWindowMgr::GetInstance().MakeWindow(kWndNpcEditDialog);
  UIWindowMgr::GetInstance().Tell(kWndNpcEditDialog, UM_SETNAID, packet.U32(2));
}

template <std::size_t kNameLength>
void OnNpcPicture(CGameMode& mode, Packet packet) {
  constexpr int kNowhere = 255;
  const std::string name = packet.Text(2, kNameLength);
  if (!name.empty() && !platform::StaysInside(name)) return;
  const int position = packet.U8(2 + kNameLength);
  mode.SendMsg(MM_ILLUSTRATION, ToMsgArg(name.c_str()), position == kNowhere ? -1 : position);
}

void OnWarpDestinations(CGameMode&, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  MakeWindowAnew(kWndChooseWarp);
  windows.Tell(kWndChooseWarp, UM_SETSKILLID, packet.U16(2));
  for (const Packet record : packet.Records(4, 16)) {
    const std::string map = record.Text(0);
    if (!map.empty()) windows.Tell(kWndChooseWarp, UM_ADDCHOICE, ToMsgArg(map.c_str()));
  }
  windows.Tell(kWndChooseWarp, UM_ADDCHOICE, ToMsgArg("cancel"));
}

constexpr Route kNpcRoutes[] = {
    {0x00B4, OnNpcSays},       {0x00B5, OnNpcWaits},       {0x00B6, OnNpcEnds},        {0x00B7, OnNpcMenu},
    {0x0142, OnNpcAsksNumber}, {0x0145, OnNpcPicture<16>}, {0x01B3, OnNpcPicture<64>}, {0x011C, OnWarpDestinations},
};

}  // namespace

Routes GetNpcRoutes() { return kNpcRoutes; }
