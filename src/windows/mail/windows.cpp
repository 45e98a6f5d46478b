#include "windows/mail/windows.h"

void AddMailWindows() {
  AddAuctionWnd();
  AddImgMenuWnd();
  AddMailListWnd();
  AddMailViewWnd();
}
