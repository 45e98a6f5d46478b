#include "app/launcher.h"

#include "app/client_info.h"
#include "base/errors.h"
#include "base/text.h"
#include "platform/files.h"
#include "platform/process.h"

namespace {

// Leaves both files as they were when the new one doesn't start.
bool StartInPlaceOf(const std::string& launcher, const std::string& newLauncher) {
  const std::string aside = launcher + ".old";
  const bool hasOld = platform::FileExists(launcher);
  if (hasOld && !platform::RenameFile(launcher, aside)) return false;
  if (platform::RenameFile(newLauncher, launcher)) {
    platform::MakeRunnable(launcher);
    if (platform::RunProgram('"' + launcher + '"') != 0) {
      platform::RemoveFile(aside);
      return true;
    }
    platform::RenameFile(launcher, newLauncher);
  }
  if (hasOld) platform::RenameFile(aside, launcher);
  return false;
}

// It may hold the player's own scripts, so it stays under the next free number.
void SetAsideAIBackup() {
  std::string name;
  for (int number = 1; platform::FileExists(name = FormatToString("AI_backup.%d", number));) ++number;
  platform::RenameFile("AI_backup", name);
}

}  // namespace

bool UpdateLauncher(const std::string& launcher, const std::string& newLauncher) {
  SwapAIFolder();
  if (!platform::FileExists(newLauncher)) return false;
  const char* question = g_serviceType == kServiceBrazil ? "%s foi modificada. Clique em Ok para continuar."
                                                         : "%s is changed. Press ok to restart";
  if (ShowBox(FormatToString(question, launcher), "Alert", BoxButtons::OkCancel) != BoxResult::Ok) return false;
  return StartInPlaceOf(launcher, newLauncher);
}

void SwapAIFolder() {
  if (!platform::IsFolder("AI_patch") || !platform::IsFolder("AI")) return;
  if (platform::IsFolder("AI_backup")) SetAsideAIBackup();
  if (!platform::RenameFile("AI", "AI_backup")) return;
  // Without its successor the old folder comes back.
  if (!platform::RenameFile("AI_patch", "AI")) platform::RenameFile("AI_backup", "AI");
}
