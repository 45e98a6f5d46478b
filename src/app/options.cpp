#include "app/options.h"

#include <algorithm>
#include <limits>
#include <variant>
#include <vector>

#include "app/app_window.h"
#include "app/sound.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/scripts/script_libraries.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "render/texture_mgr.h"
#include "res/spr_res.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr char kOptionsFile[] = "SaveData\\OptionInfo.lua";
constexpr float kNoLimit = std::numeric_limits<float>::max();

int effectVolume;  // as the file has it

struct Row {
  const char* key;
  std::variant<int*, std::uint8_t*, float*, std::string*> value;
  float preset = 0, low = -kNoLimit, high = kNoLimit;
};

// In the order of the file.
std::vector<Row> GetRows() {
  constexpr Options kPresets;
  Options& o = g_options;
  CClientContext& context = CClientContext::GetInstance();
  return {
      {"Trilinear", &o.trilinear, kPresets.trilinear},
      {"Bgm_Volume", &o.bgmVolume, kPresets.bgmVolume},
      {"Effect_Volume", &effectVolume, 100},
      {"AutoOpen1to1Window", &context.m_isShowWhisperWnd, 1},
      {"AutoOpen1to1Window_Friend", &context.m_isShowWhisperWnd_Friend, 1},
      {"PlaySound_Open1to1Window", &context.m_isPlayWhisperOpenSound, 1},
      {"Outdoor_ViewLatitude", &o.outdoorLatitude, kPresets.outdoorLatitude, -65, -25},
      {"Outdoor_ViewDistance", &o.outdoorDistance, kPresets.outdoorDistance, kMinViewDistance, kMaxOutdoorViewDistance},
      {"Indoor_ViewLatitude", &o.indoorLatitude, kPresets.indoorLatitude, -55, -35},
      {"Indoor_ViewDistance", &o.indoorDistance, kPresets.indoorDistance, kMinViewDistance, kMaxIndoorViewDistance},
      {"SkinName", &CSkinMgr::GetInstance().m_curSkinName},
      {"ChannelCopID", &context.m_channelCopId},
      {"Window_XPos", &o.windowX, kPresets.windowX},
      {"Window_YPos", &o.windowY, kPresets.windowY},
      {"Simplicity_SkillList", &context.m_isSimpleSkillWnd},
      {"Show_SkillDescript", &context.m_bShowSkillDescript},
      {"ChangeChatMode", &UIWindowMgr::GetInstance().m_bCanSetChatMode, 1},
      {"LockMouse", &context.m_bLockMouse},
      {"ShowBattleFieldIcon", &context.m_bShowBattleFieldIcon, 1},
      {"MouseExclusive", &o.mouseExclusive, kPresets.mouseExclusive},
      {"ISFULLSCREENMODE", &o.isFullscreen, kPresets.isFullscreen},
      {"WIDTH", &o.width, kPresets.width},
      {"HEIGHT", &o.height, kPresets.height},
      {"BITPERPIXEL", &o.bitPerPixel, kPresets.bitPerPixel},
      {"DEVICECNT", &o.deviceCount, kPresets.deviceCount},
      {"MODECNT", &o.modeCount, kPresets.modeCount},
      {"SPRITEMODE", &o.spriteMode, kPresets.spriteMode},
      {"TEXTUREMODE", &o.textureMode, kPresets.textureMode},
      {"bLockItemDropFromItemWnd", &context.m_bLockItemDropFromItemWnd},
  };
}

struct Reader {
  const Row& row;
  void operator()(int* value) const { *value = GetOptionInt(row.key, static_cast<int>(row.preset)); }
  void operator()(std::uint8_t* value) const { *value = GetOptionInt(row.key, static_cast<int>(row.preset)) != 0; }
  void operator()(float* value) const { *value = std::clamp(GetOptionFloat(row.key, row.preset), row.low, row.high); }
  void operator()(std::string* value) const { *value = GetOptionString(row.key, CSkinMgr::kBasicSkin); }
};

struct Writer {
  const Row& row;
  std::string& file;
  void operator()(const int* value) const { WriteOptionInt(file, row.key, *value); }
  void operator()(const std::uint8_t* value) const { WriteOptionInt(file, row.key, *value); }
  void operator()(const float* value) const { WriteOptionFloat(file, row.key, *value); }
  void operator()(const std::string* value) const { WriteOptionString(file, row.key, *value); }
};

// The data's script empties the file before it writes. It gets a copy, so that the options outlast a kill.
Bytes RunSaveScript() {
  constexpr char kDraft[] = "SaveData\\OptionInfo.draft";
  Bytes old = platform::ReadFile(kOptionsFile).value_or(Bytes());
  CLuaHost* host = CClientContext::GetInstance().m_luaHost;
  if (!host || !platform::WriteFile(kDraft, old)) return old;
  const ScriptDraft draft(kOptionsFile, kDraft);
  const bool isWritten = host->CallFunc("SaveToFileCmdOnOffValueEx", "d", 0);
  const std::optional<Bytes> written = platform::ReadFile(kDraft);
  platform::RemoveFile(kDraft);
  return isWritten ? written.value_or(old) : old;
}

// What the data's own scripts write, without the options of an earlier run.
std::string MakeOtherLines(const std::vector<Row>& rows) {
  const Bytes lines = RunSaveScript();
  std::string kept;
  const std::string_view text(reinterpret_cast<const char*>(lines.data()), lines.size());
  for (std::size_t start = 0, end; start < text.size(); start = end) {
    end = std::min(text.find('\n', start), text.size() - 1) + 1;
    const std::string_view line = text.substr(start, end - start);
    const bool isOurs = std::any_of(rows.begin(), rows.end(), [&](const Row& row) {
      return line.starts_with(FormatToString("OptionInfoList[\"%s\"] =", row.key));
    });
    if (!isOurs) kept += line;
  }
  return kept;
}

template <class T>
T Ask(std::string_view key, std::string_view signature, T missing, T preset) {
  T value = missing;
  if (CLuaHost* host = CClientContext::GetInstance().m_luaHost)
    host->CallFunc("l_GetOptionValue", signature, key, &value);
  return value == missing ? preset : value;
}

}  // namespace

int GetOptionInt(std::string_view key, int preset) { return Ask(key, "s>d", -1, preset); }
float GetOptionFloat(std::string_view key, float preset) { return Ask(key, "s>l", -1.0f, preset); }
std::string GetOptionString(std::string_view key, std::string_view preset) {
  return Ask(key, "s>s", std::string("-1"), std::string(preset));
}

void LoadOptions() {
  CClientContext& context = CClientContext::GetInstance();
  if (context.m_luaHost) context.m_luaHost->CallFunc("SetCmdOnOffList", "");
  for (const Row& row : GetRows()) std::visit(Reader{row}, row.value);
  SetBgmVolume(g_options.bgmVolume);
  SetEffectVolumes(effectVolume);
  context.m_bAutoOpenDetailWindowIfLowMemory = context.m_isLowMemory != 0;
  if (!g_options.isFullscreen) {
    g_windowWidth = g_options.width;
    g_windowHeight = g_options.height;
  }
  g_sprHalfWidth = g_options.spriteMode == 0;
  g_sprHalfHeight = g_options.spriteMode == 0 || g_options.spriteMode == 1;
  CTextureMgr::s_detailDivisor = g_options.textureMode == 0 ? 4 : g_options.textureMode == 1 ? 2 : 1;
}

void SaveOptions() {
  platform::MakeFolder("SaveData");
  if (platform::HasWindow() && !g_options.isFullscreen) {
    const Point place = platform::GetFramePosition();
    g_options.windowX = std::max(place.x, 0);
    g_options.windowY = std::max(place.y, 0);
  }
  effectVolume = GetEffectVolume();
  const std::vector<Row> rows = GetRows();
  std::string file = MakeOtherLines(rows);
  for (const Row& row : rows) std::visit(Writer{row, file}, row.value);
  platform::WriteFile(kOptionsFile, file);
}

void ResetDefaultHotKeys() {
  CLuaHost* host = CClientContext::GetInstance().m_luaHost;
  if (!host) return;
  host->CallFunc("ResetTheHotKey", "dddd", 1, 132, 192, 18);
  host->CallFunc("ResetTheHotKey", "dddd", 1, 135, 36, 18);
}

// The options file is a script: each option is one assignment.
void WriteOptionInt(std::string& file, std::string_view key, int value) {
  file += FormatToString("OptionInfoList[\"%s\"] = %d\r\n", key, value);
}

void WriteOptionFloat(std::string& file, std::string_view key, float value) {
  file += FormatToString("OptionInfoList[\"%s\"] = %f\r\n", key, value);
}

void WriteOptionString(std::string& file, std::string_view key, std::string_view value) {
  file += FormatToString("OptionInfoList[\"%s\"] = %s\r\n", key, QuoteLuaString(value));
}

// Bytes that could end the literal are written by their numbers: letters of some code pages have a back-slash in them.
std::string QuoteLuaString(std::string_view text) {
  std::string literal = "\"";
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    literal += byte < 32 || c == '"' || c == '\\' ? FormatToString("\\%03d", int{byte}) : std::string(1, c);
  }
  return literal + '"';
}
