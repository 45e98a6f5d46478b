// Emblems that the server has sent stay on disk.
#include "app/playback.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "fs/archive_set.h"
#include "fs/data_file.h"
#include "platform/files.h"

void CClientContext::SaveGuildEmblem(ByteSpan image, int guildId, int emblemVersion) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  if (guildId == guild.m_guildId) guild.m_emblemId = emblemVersion;

  const std::string folder = "_tmpEmblem\\";  // beside "data", where the resource cache looks
  if (g_isReplayViewer) {                     // what a recording holds is shown, but not stored
    const std::string name = FormatToString("_%d_%d.ebm", guildId, emblemVersion);
    return CArchiveSet::GetInstance().AddMemoryFile(NormalizePath("..\\" + folder + name), image);
  }
  if (!platform::MakeFolder(folder)) return;
  const std::string prefix = FormatToString("%s_%d_", platform::SafeFileName(m_fileServerName), guildId);
  const std::string newest = prefix + std::to_string(emblemVersion) + ".ebm";
  if (!platform::WriteFile(folder + newest, image)) return;
  for (const std::string& name : platform::ListFolder(folder, prefix + "*.ebm")) {
    if (name != newest) platform::RemoveFile(folder + name);
  }
}
