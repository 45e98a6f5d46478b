#include "app/launcher.h"

#include "app/client_info.h"
#include "base/errors.h"
#include "base/text.h"
#include "platform/files.h"
#include "platform/process.h"

bool UpdateLauncher(const std::string& launcher, const std::string& newLauncher) {
  SwapAIFolder();
  if (!platform::FileExists(newLauncher)) return false;
  const char* question = g_serviceType == kServiceBrazil ? "%s foi modificada. Clique em Ok para continuar."
                                                         : "%s is changed. Press ok to restart";
  if (ShowBox(FormatToString(question, launcher), "Alert", BoxButtons::OkCancel) != BoxResult::Ok) return false;
  return platform::RenameFile(newLauncher, launcher) && platform::RunProgram('"' + launcher + '"') != 0;
}

void SwapAIFolder() {
  if (!platform::IsFolder("AI_patch") || !platform::IsFolder("AI")) return;
  if (platform::IsFolder("AI_backup")) platform::RemoveTree("AI_backup");
  if (!platform::RenameFile("AI", "AI_backup")) return;
  // Without its successor the old folder comes back.
  if (!platform::RenameFile("AI_patch", "AI")) platform::RenameFile("AI_backup", "AI");
}
