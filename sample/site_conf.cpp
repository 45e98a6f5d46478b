#include "sample/site_conf.h"

#include <string>
#include <utility>
#include <vector>

#include "base/text.h"

namespace {

constexpr char kSiteConf[] =
    R"(# What only the operator of a service knows. The client and its servers read the same file.
# Every line is "name = value"; numbers are decimal or begin with 0x, several are parted by blanks.

# The account server of the home service, by server type: 0 main, 1 test, 2 local.
server_address_0 = 127.0.0.1
server_address_1 = 127.0.0.1
server_address_2 = 127.0.0.1

# Where the three servers listen; the client learns the last two while it logs in.
account_port = %d
character_port = %d
zone_port = %d

# 1: the sample server's new accounts play men, 0: women.
new_account_sex = 1

# What a character server's line in the list says behind the server's name, for servers that took in others.
merged_worlds_Quorvane =

# The picture behind the login's windows, in the folder of the interface's pictures.
login_wallpaper = title.bmp

# The sample server numbers its accounts from 1000001, in the order in which they first log in.
# Accounts with an administrator's rights, and accounts whose names are shown in yellow (they take no friends).
admin_accounts = 1000201
yellow_accounts = 1000202
# The home service's second operators, and accounts whose lines Indonesia shows in red.
second_operator_accounts = 1000203
special_accounts = 1000204
# Accounts that see more lines about the game's numbers: kind 2 about experience.
test_accounts_2 = 1000205

# Pages that the login opens in the browser. An empty one opens nothing.
registration_page = http://quorvane.example/register
join_page = http://quorvane.example/join
password_page = http://quorvane.example/password
service_page = http://quorvane.example/

# Packets to the zone server carry mixed ids: start, factor and step of the numbers that mix them.
zone_seeds = 0x51D3A7C9 0x0019660D 0x3C6EF35F

# Packets of the zone server that only ask for a sign of life, each followed by the id that answers it.
answer_pairs =%s

# The keys of the second password's keypad change their places by numbers of this factor and step.
keypad_numbers = 0x015A4E35 0x00003039

# Key and chain of the password cipher, 16 bytes each.
cipher_key = 0x71 0x0E 0xB4 0x5A 0x93 0x2C 0xD8 0x46 0xFA 0x1B 0x67 0xE5 0x38 0xC0 0x8D 0x24
cipher_chain = 0x3F 0xA2 0x59 0x0C 0xE7 0x84 0x16 0xBD 0x42 0xD9 0x6E 0x05 0xF1 0x7A 0xC8 0x93
)";

// Ids of two bytes that mean nothing else: the first is answered by the last, and so on inwards.
std::string MakeAnswerPairs() {
  constexpr std::pair<int, int> kSpareIds[] = {{0x085B, 0x0860}, {0x0864, 0x0866}, {0x0868, 0x0876}, {0x087A, 0x0882},
                                               {0x088A, 0x0896}, {0x0898, 0x089D}, {0x08A1, 0x08AD}, {0x0917, 0x0929}};
  std::vector<int> ids;
  for (const auto& [first, last] : kSpareIds) {
    for (int id = first; id <= last; ++id) ids.push_back(id);
  }
  std::string pairs;
  for (std::size_t i = 0; i < ids.size(); ++i) pairs += FormatToString(" 0x%04X 0x%04X", ids[i], ids.rbegin()[i]);
  return pairs;
}

}  // namespace

void AddSiteConf(SampleFiles& files, int firstPort) {
  files.AddLooseText("site.conf",
                     FormatToString(kSiteConf, firstPort, firstPort + 1, firstPort + 2, MakeAnswerPairs()));
}
