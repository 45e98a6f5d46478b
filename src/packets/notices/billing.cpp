// What the player has paid for, and how long it lasts.
#include <ctime>
#include <string>
#include <string_view>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "base/time_value.h"
#include "game/notices.h"
#include "packets/routes.h"

namespace {

// A plan ends on a day, or has playing time left, or both.
struct PlanTerm {
  bool HasEnd() const { return end.Get() > std::time(nullptr); }

  std::string DescribeLeft() const {
    return FormatToString(HomeText("남은시간 : %d 시간 %d 분 %d 초", "time left: %d h %d min %d s"), left / 3600,
                          left / 60 % 60, left % 60);
  }

  // In brackets; nothing when the plan has neither.
  std::string Describe() const {
    if (!HasEnd()) return left > 0 ? " (" + DescribeLeft() + ')' : "";
    if (left < 0) return {};
    return FormatToString(HomeText(" (종료일시 : %04d/%02d/%02d %s)", " (ends: %04d/%02d/%02d %s)"), end.GetYear(),
                          end.GetMonth(), end.GetDay(), left > 0 ? ", " + DescribeLeft() : "");
  }

  CTimeValue end;
  int left = 0;  // seconds
};

std::string DescribePackage(int bits, const PlanTerm& term) {
  constexpr int kPremium = 0x01, kAdvanced = 0x10;
  std::string text;
  if (bits & 0x20) text += HomeText("(PC방-실버) ", "(Cafe: silver) ");
  if (bits & 0x40) text += HomeText("(PC방-골드) ", "(Cafe: gold) ");
  if (bits & 0x80) text += HomeText("(PC방-스페셜) ", "(Cafe: special) ");
  if (!(bits & kPremium)) return text;
  text += HomeText("프리미엄 정액 요금제", "Premium flat rate");
  if (bits & kAdvanced) return text + " + Advanced Package";
  if (bits & 0x02) text += " + Exp UP";
  if (bits & 0x04) text += " + Item UP";
  if (bits & 0x08) text += " + Death Down";
  return text + term.Describe();
}

std::string DescribeOwnPlan(const PlanTerm& term) {
  if (term.left < 0) return {};
  if (term.left > 0) {
    const std::string_view plan = term.HasEnd()
                                      ? HomeText("귀하는 혼합요금제 사용자 입니다.", "You are on a mixed plan.")
                                      : HomeText("귀하는 정량요금제 사용자 입니다.", "You pay by the hour.");
    return std::string(plan) + term.Describe();
  }
  if (!term.HasEnd()) return std::string(HomeText("귀하는 무료요금제 사용자 입니다.", "You play for free."));
  const CTimeValue& end = term.end;
  return FormatToString(
      HomeText("귀하는 정액요금제 사용자 입니다. (종료일시 : %04d 년 %02d 월 %02d 일 %02d 시 %02d 분 %02d 초)",
               "You are on a flat rate. (ends: %04d/%02d/%02d %02d:%02d:%02d)"),
      end.GetYear(), end.GetMonth(), end.GetDay(), end.GetHour(), end.GetMinute(), end.GetSecond());
}

std::string DescribeChinesePlan(int kind, const PlanTerm& term) {
  constexpr int kMonthly = 1, kHourly = 2;
  if (kind == kMonthly) return FormatMsg(kTextMonthlyPlan, term.end.Get() / 86400 + 1);
  return kind == kHourly ? FormatMsg(kTextHourlyPlan, term.left / 3600, term.left / 60 % 60, term.left % 60) : "";
}

std::string DescribePlan(int kind, const PlanTerm& term) {
  constexpr int kOwn = 100, kCafe = 1000, kTrial = 10000;
  if (g_serviceType == kServiceChina) return DescribeChinesePlan(kind, term);
  if (kind >= 0x8000 && kind <= 0x80FF) return DescribePackage(kind, term);
  if (kind == kOwn) return DescribeOwnPlan(term);
  return std::string(
      kind == kCafe
          ? HomeText("PC방의 요금제 정보는 요청할 수 없습니다.", "An internet cafe's plan can't be asked for.")
      : kind == kTrial ? HomeText("귀하는 룸벡 2시간 무료요금제 사용자 입니다.", "You have two free hours on Lumvek.")
                       : HomeText("과금정보 요청에 실패 했습니다.", "Your plan could not be looked up."));
}

void OnBillingPlan(CGameMode&, Packet packet) {
  Chat(DescribePlan(packet.I32(2), {CTimeValue(packet.U32(6)), packet.I32(10)}), kChatWhite);
}

void OnPaidTimeLeft(CGameMode&, Packet packet) {
  const int kind = packet.I32(2), minutes = packet.I32(6) / 60, seconds = packet.I32(6) % 60;
  if (g_serviceType == kServiceIndonesia) {
    Chat(FormatToString("Sisa waktu voucher kamu adalah %d menit.", minutes), kChatWhite);
  }
  const char* plan = kind == 100 ? "개인 정액제" : kind == 200 ? "개인 정량제" : kind == 300 ? "PC방 정량제" : nullptr;
  if (g_serviceType == kServiceKorea && plan) {
    Chat(FormatToString("%s 시간이 %d분 %d초 남았습니다.", plan, minutes, seconds), kChatWhite);
  }
}

constexpr Route kBillingRoutes[] = {{0x01C1, OnBillingPlan}, {0x01C2, OnPaidTimeLeft}};

}  // namespace

Routes GetBillingRoutes() { return kBillingRoutes; }
