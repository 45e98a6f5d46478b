#include "login/registration_page.h"

#include <string>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/site_config.h"
#include "platform/process.h"

void OpenRegistrationPage() {
  constexpr int kPortalPage = 1308, kPage = 528;  // messages
  if (g_serviceType == kServiceJapan) return;
  if (g_serviceType == kServiceAmerica || g_serviceType == kServiceChina) {
    platform::OpenWebPage(SiteConfig::GetInstance().GetText("registration_page"));
  } else {
    platform::OpenWebPage(GetMsgString(g_serviceType == kServiceKorea && g_portalChoice == 1 ? kPortalPage : kPage));
  }
}
