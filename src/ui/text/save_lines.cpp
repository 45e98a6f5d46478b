#include "base/byte_reader.h"
#include "net/md5.h"
#include "platform/files.h"
#include "ui/lists/list_box.h"

namespace {

std::string JoinLines(const std::vector<std::string>& lines) {
  std::string text;
  for (const std::string& line : lines) text += line + "\r\n";
  return text;
}

// Seven digits for every four bytes, the least one first.
std::string EncodeDigest(ByteSpan digest) {
  constexpr char kDigits[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  constexpr std::uint32_t kBase = sizeof kDigits - 1;
  std::string text;
  ByteReader reader(digest);
  for (int word = 0; word < 4; ++word) {
    std::uint32_t value = reader.U32();
    for (int digit = 0; digit < 7; ++digit, value /= kBase) text += kDigits[value % kBase];
  }
  return text;
}

}  // namespace

bool UIListBox::SaveToFile(std::string_view path) const {
  return platform::WriteFile(path, JoinLines(GetSavedLines()));
}

bool UIListBox::SaveToFileWithDigest(std::string_view path) const {
  const std::string text = JoinLines(GetSavedLines());
  MD5Context context;
  MD5Init(context);
  MD5Update(context, text.data(), static_cast<int>(text.size()));
  std::uint8_t digest[16];
  MD5Final(context, digest);
  return platform::WriteFile(path, text + "Key value:" + EncodeDigest(digest));
}
