#include "sample/client_settings.h"

#include "base/text.h"

namespace {

constexpr char kHomeInfo[] = R"(<?xml version="1.0" encoding="euc-kr" ?>
<clientinfo>
  <servicetype>korea</servicetype>
  <servertype>primary</servertype>
  <hideaccountlist/>
  <connection>
    <address>127.0.0.1</address>
    <port>%d</port>
    <version>29</version>
  </connection>
</clientinfo>
)";

constexpr char kEnglishInfo[] = R"(<?xml version="1.0" ?>
<clientinfo>
  <servicetype>america</servicetype>
  <servertype>primary</servertype>
  <hideaccountlist/>
  <connection>
    <display>Quorvane</display>
    <desc>The sample world on this machine</desc>
    <balloon>The sample world on this machine</balloon>
    <address>127.0.0.1</address>
    <port>%d</port>
    <version>29</version>
    <langtype>1</langtype>
    <registrationweb>http://quorvane.example/register</registrationweb>
    <aid>
      <admin>1000201</admin>
    </aid>
    <yellow>
      <admin>1000202</admin>
    </yellow>
  </connection>
</clientinfo>
)";

constexpr char kLicence[] =
    "Quorvane\r\n\r\n"
    "You may play this sample world as often as you like, change it and share it.\r\n\r\n"
    "Be kind to the people you meet in it. Names and passwords belong to those who chose them: do not ask for them, "
    "and do not give yours away.\r\n\r\n"
    "The world comes as it is. Its makers hope that you enjoy it, but they promise nothing.\r\n";

}  // namespace

void AddClientSettings(SampleFiles& files, int firstPort) {
  files.AddLooseText("clientinfo.xml", FormatToString(kHomeInfo, firstPort));
  files.AddLooseText("clientinfo_english.xml", FormatToString(kEnglishInfo, firstPort));
  files.AddLooseText("licence.txt", kLicence);
  files.AddText("etcinfo.txt", "// Pictures that the client shows while a map loads.\r\nloadingscreen#12#\r\n");
}
