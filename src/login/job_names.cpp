// Names of jobs that depend on the account's sex.
#include <string>
#include <utility>

#include "app/client_info.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "login/login_mode.h"

namespace {

void SetName(int job, std::string name) {
  auto& names = CClientContext::GetInstance().m_jobNameTable;
  if (job >= static_cast<int>(names.size())) names.resize(job + 1);
  names[job] = std::move(name);
}

struct JobMessages {
  int first, last;   // jobs
  int male, female;  // messages of the first one, the others' follow; 0: that sex has no such job
};
constexpr JobMessages kMessages[] = {
    {0, 12, 861, 874},      {13, 13, 868, 881},      {14, 18, 958, 964},      {19, 19, 963, 0},
    {20, 20, 0, 969},       {21, 21, 958, 964},      {23, 23, 1115, 1116},    {4001, 4007, 970, 977},
    {4008, 4013, 984, 990}, {4014, 4014, 984, 990},  {4015, 4019, 996, 1002}, {4020, 4020, 1001, 0},
    {4021, 4021, 0, 1007},  {4022, 4022, 996, 1002},
};
// The young order: all services that take names from the messages know it, and one that else doesn't.
constexpr JobMessages kOrderMessages[] = {
    {4046, 4046, 1117, 1118}, {4047, 4047, 1119, 1120}, {4048, 4048, 1119, 1120}, {4049, 4049, 1121, 1122}};

template <std::size_t N>
void SetFromMessages(const JobMessages (&rows)[N], bool isMale) {
  for (const JobMessages& row : rows) {
    const int message = isMale ? row.male : row.female;
    for (int job = row.first; message != 0 && job <= row.last; ++job)
      SetName(job, GetMsgString(message + job - row.first));
  }
}

// In code page 1252.
struct FixedName {
  int job;
  const char *male, *female;
};
constexpr FixedName kBrazilianNames[] = {
    {4023, "Mini Aprendiz", "Mini Aprendiz"},
    {4045, "S.Aprendiz - Jr.", "S.Aprendiz - Jr."},
    {4024, "Mini Espadachim", "Mini Espadachim"},
    {4042, "Mini Bardo", "Mini Bardo"},
    {4043, "Mini Odalisca", "Mini Odalisca"},
    {4041, "Mini Alquimista", "Mini Alquimista"},
    {4027, "Mini Novi\xE7o", "Mini Novi\xE7o"},
    {4037, "Mini Templ\xE1rio", "Mini Templ\xE1ria"},
    {4044, "Mini Templ\xE1rio", "Mini Templ\xE1ria"},
    {4030, "Mini Cavaleiro", "Mini Cavaleira"},
    {4036, "Mini Cavaleiro", "Mini Cavaleira"},
    {4031, "Mini Sacerdote", "Mini Sacerdotisa"},
    {4038, "Mini Monge", "Mini Monja"},
    {4026, "Mini Arqueiro", "Mini Arqueira"},
    {4034,
     "Mini Ca\xE7"
     "ador",
     "Mini Ca\xE7"
     "adora"},
    {4025, "Mini Mago", "Mini Maga"},
    {4032, "Mini Bruxo", "Mini Bruxa"},
    {4039,
     "Mini S\xE1"
     "bio",
     "Mini S\xE1"
     "bia"},
    {4029, "Mini Gatuno", "Mini Gatuna"},
    {4035, "Mini Mercen\xE1rio", "Mini Mercen\xE1ria"},
    {4040, "Mini Arruaceiro", "Mini Arruaceira"},
    {4028, "Mini Mercador", "Mini Mercadora"},
    {4033, "Mini Ferreiro", "Mini Ferreira"},
    {24, "Justiceiro", "Justiceira"},
};

}  // namespace

void CLoginMode::SetSex(int sex) {
  CClientContext::GetInstance().SetSex(sex);
  SetJobNamesBySex();
}

void CLoginMode::SetJobNamesBySex() {
  const bool isMale = CClientContext::GetInstance().GetSex() != 0;
  if (g_serviceType == kServiceKorea) {
    SetName(4046, isMale ? "태권소년" : "태권소녀");
    SetName(4047, "拳聖");
    SetName(4048, "拳聖");
    SetName(4049, "소울링커");
  } else {
    SetName(4046, isMale ? "TaeKwon Boy" : "TaeKwon Girl");
  }
  SetName(4050, isMale ? "Gangsi" : "Hopyo");
  const bool hasMessages =
      g_serviceType == kServiceThai || g_serviceType == kServiceIndonesia || g_serviceType == kServiceBrazil;
  if (hasMessages) SetFromMessages(kMessages, isMale);
  if (hasMessages || g_serviceType == kServiceGermany) SetFromMessages(kOrderMessages, isMale);
  if (g_serviceType != kServiceBrazil) return;
  for (const FixedName& name : kBrazilianNames) SetName(name.job, isMale ? name.male : name.female);
}
