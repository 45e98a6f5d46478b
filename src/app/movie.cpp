#include "app/movie.h"

#include <chrono>
#include <thread>

#include "app/app_window.h"
#include "app/client_info.h"
#include "platform/files.h"
#include "platform/settings_store.h"

namespace {

constexpr char kMovieFile[] = "openning.bik", kSkipValue[] = "BINKMODE";
constexpr auto kRoot = platform::SettingsStore::Root::LocalMachine;
constexpr int kPad7 = 103;

}  // namespace

CMovie& CMovie::GetInstance() {
  static CMovie instance;
  return instance;
}

void CMovie::Play(bool isSkippable) {
  ReadSkipValue();
  if (m_skipValue == 1 && isSkippable) return;
  if (!Open()) return;
  m_isPlaying = true;
  ProcessMessages();
  m_isPlaying = false;
  Close();
  WriteSkipValue();
}

bool CMovie::Open() {
  m_file = platform::File(kMovieFile, platform::File::Mode::Read);
  return static_cast<bool>(m_file);
}

int CMovie::OnKeyDown(int key) {
  if (!m_isPlaying) return 1;
  if (key != kPad7) m_isPlaying = false;  // that key only jumps ahead
  m_skipValue = key != 'R';
  return 0;
}

void CMovie::ReadSkipValue() {
  const auto value = platform::SettingsStore::GetInstance().GetNumber(kRoot, GetClientInfo().registryKey, kSkipValue);
  if (value) m_skipValue = static_cast<int>(*value);
}

void CMovie::WriteSkipValue() const {
  platform::SettingsStore& settings = platform::SettingsStore::GetInstance();
  settings.SetNumber(kRoot, GetClientInfo().registryKey, kSkipValue, m_skipValue);
  settings.Save();
}

void PreciseWait(int microseconds) {
  using namespace std::chrono;
  static std::int64_t pending = 0, overslept = 0;
  pending += microseconds;
  if (pending - overslept <= 1000) return;
  pending -= overslept;
  const auto start = steady_clock::now();
  std::this_thread::sleep_for(milliseconds(pending / 1000));
  overslept = duration_cast<std::chrono::microseconds>(steady_clock::now() - start).count() - pending;
  pending %= 1000;
}
