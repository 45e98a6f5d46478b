// The client context's life: what start-up sets and loads, and the order in which it goes.
#include <random>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/options.h"
#include "base/clock.h"
#include "base/errors.h"
#include "base/random.h"
#include "data/client_context.h"
#include "data/items/item_info_mgr.h"
#include "data/items/item_table.h"
#include "data/tables/word_filter.h"
#include "platform/files.h"
#include "platform/process.h"
#include "platform/settings_store.h"
#include "render/dc/embed_font.h"

namespace {

constexpr std::uint64_t kLowMemory = 163'000'000;

constexpr const char* kFonts[] = {"RixSquirrel_10.eot", "RixLoveangel_10.eot", "RixNHCgogo_10.eot",
                                  "RixDiary_10.eot",    "RixMiniHeart_10.eot", "RixFreshman_10.eot",
                                  "RixKid_10.eot",      "RixMagic_10.eot",     "RixJJangu_10.eot"};

using Context = CClientContext;
using Loader = void (*)(Context&);

constexpr Loader kFirstTables[] = {
    [](Context& c) { c.InitBodyHitWaves(); },      [](Context& c) { c.LoadMp3NameTable(); },
    [](Context& c) { c.LoadIndoorRswTable(); },    [](Context& c) { c.LoadViewPointTable(); },
    [](Context& c) { c.InitSkillEffectTables(); },
};

// Those that change with the player's language.
constexpr Loader kTextTables[] = {
    [](Context&) { LoadMsgStringTable(); }, [](Context&) { CWordFilter::GetInstance().LoadWordList("manner.txt"); },
    [](Context& c) { c.LoadXmlTables(); },  [](Context& c) { c.LoadMapNameTable(); },
    [](Context&) { LoadItemTables(); },
};

constexpr Loader kOtherTables[] = {
    [](Context& c) { c.LoadFogParameterTable(); },
    [](Context& c) { c.LoadLuaDataFiles(); },
    // These ask the scripts.
    [](Context& c) { c.InitWeaponHitWaves(); },
    [](Context& c) { c.LoadJobSpriteNames(); },
    [](Context& c) { c.LoadJobDisplayNames(); },
    [](Context& c) { c.LoadShadowFactors(); },
    [](Context& c) { c.BuildSlashCommandTable(); },
    [](Context& c) { c.ResetGameState(); },
    [](Context& c) { c.ClearTradeAndPartyLists(); },
    [](Context& c) { c.LoadChatMacros(); },
    [](Context& c) { c.LoadBuyingStoreItemList(); },
};

}  // namespace

void CClientContext::ResetOnLaunch() {
  const std::string program = platform::ProgramFile();
  m_programFolder = program.substr(0, program.rfind('\\') + 1);
  platform::SettingsStore::GetInstance().SetText(platform::SettingsStore::Root::CurrentUser,
                                                 "Software\\Nemoris\\QuorvaneOnline", "QrvPath", m_programFolder);
  m_launchTick = NowMs();
  m_clockBase = GetWallClockMs() - m_launchTick;
  SetPetEmotionDefaults();
  LoadMapInfoTable();
  LoadChatBanLog();
}

void CClientContext::Init() {
  SeedGameRand(std::random_device{}());
  CItemInfoMgr::CreateInstance();
  if (!CItemInfoMgr::GetInstance()->Load()) ShowBox("ItemInfo file Init", "Error");
  LoadDataTables();
  LoadOptions();
  if (g_serviceType != kServiceKorea) return;
  CEmbedFont::CreateInstance();
  for (const char* name : kFonts) {
    int font = 0;
    CEmbedFont::LoadFontFile(font, name);
  }
}

bool CClientContext::LoadDataTables() {
  for (const Loader load : kFirstTables) load(*this);
  for (const Loader load : kTextTables) load(*this);
  for (const Loader load : kOtherTables) load(*this);
  return LoadMapPosTable();
}

void CClientContext::ReloadTextTables() {
  for (const Loader load : kTextTables) load(*this);
}

void CClientContext::ResetGameState() { m_isLowMemory = platform::GetMemorySize() < kLowMemory; }

void CClientContext::ClearTradeAndPartyLists() {
  ClearShopItemLists();
  ResetExchangeOffer();
  ResetPartnerExchange();
  ClearStoreItemList();
  m_skillList.clear();
  ClearFriendList();
  m_partyList.clear();
  m_partyName.clear();
  m_newPartyName.clear();
}

void CClientContext::SetPetEmotionDefaults() {
  m_petEmotion = {{
      {{{32, 32, 29, 29, 6, 23, 0},
        {32, 32, 29, 29, 6, 6, 4},
        {20, 32, -1, 32, 4, 20, 9},
        {33, -1, -1, 9, 20, 9, 5},
        {18, -1, -1, 20, 33, 2, 5}}},
      {{{20, 32, 29, 29, 32, 32, 0},
        {20, 32, -1, 32, 29, 32, 32},
        {33, -1, -1, 9, 20, 9, 5},
        {18, -1, -1, 20, 33, 2, 5},
        {15, -1, -1, 19, 3, 2, 21}}},
      {{{32, 32, -1, 32, 29, 4, 0},
        {20, -1, -1, 9, 9, 9, 20},
        {33, -1, -1, 20, 33, 2, 5},
        {18, -1, -1, 19, 18, 2, 21},
        {15, 21, -1, 23, 14, 33, 21}}},
      {{{32, -1, -1, 9, 9, 9, 0},
        {32, -1, -1, 20, 20, 20, 9},
        {20, -1, -1, 19, 21, 2, 5},
        {33, 21, 19, 23, 3, 33, 21},
        {18, 21, 26, 28, 30, 22, 18}}},
      {{{23, -1, -1, 20, 20, 20, 0},
        {32, -1, -1, 19, 20, 0, 0},
        {32, 21, 19, 23, 18, 33, 21},
        {20, 21, 26, 28, 3, 18, 18},
        {20, 21, 26, 28, 30, 18, 30}}},
  }};
}

void CClientContext::ResetMapEnterState() { m_storeSearch = {}; }

void CClientContext::Shutdown() {
  if (m_luaHost) m_luaHost->Close();
  m_luaHost = nullptr;
  CEmbedFont::DestroyInstance();
  CItemInfoMgr::DestroyInstance();
}
