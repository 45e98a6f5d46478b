#include "app/service_page.h"

#include "app/client_info.h"
#include "app/site_config.h"
#include "platform/process.h"

void OpenServicePage() {
  if (g_serviceType == kServiceIndia) platform::OpenWebPage(SiteConfig::GetInstance().GetText("service_page"));
}
