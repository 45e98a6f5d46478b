// From a typed line to its command and arguments.
#include <algorithm>
#include <array>
#include <climits>
#include <cstdlib>

#include "app/messages.h"
#include "app/options.h"
#include "app/sound.h"
#include "base/text.h"
#include "base/tokenizer.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "ui/window_mgr.h"

namespace {

// A command that takes more than its word.
struct CommandForm {
  enum Rule {
    kNothing,
    kWords,     // one argument each, as many as the form needs
    kAllWords,  // as many as there are
    kSpeech,    // what follows the word is said
    kRest,      // what follows the word and one blank is the argument
    kPhrase,    // all words are one argument
    kTwoWords,  // a name that may have a blank
    kPlace,     // a map, and a cell or none
    kVolume,    // the present one when none is given
    kAddress,   // a word in which "//" ends nothing
    kGreeting,
    kAsTyped,
    kMinEffect,  // these two act at once
    kStatus,
  };
  std::array<std::string_view, 6> words;
  int leastTokens, mostTokens;
  ChatCommand command;
  Rule rule;
  int message = 0;  // that holds one more word
};

namespace forms {

using enum CommandForm::Rule;
constexpr int kAny = INT_MAX;

constexpr CommandForm kRows[] = {
    {{"/b", "/ㅠ"}, 1, kAny, kCommandBroadcast, kSpeech},
    {{"/lb", "/ㅣㅠ"}, 1, kAny, kCommandLocalBroadcast, kSpeech},
    {{"/nb", "/ㅜㅠ"}, 1, kAny, kCommandNamelessBroadcast, kSpeech},
    {{"/nlb", "/ㅟㅠ"}, 1, kAny, kCommandNamelessLocalBroadcast, kSpeech},
    {{"/bb", "/파란말"}, 1, kAny, kCommandBlueBroadcast, kSpeech},
    {{"/mb", "/지역파란말"}, 1, kAny, kCommandBlueLocalBroadcast, kSpeech},
    {{"/kill"}, 1, kAny, kCommandKill, kSpeech},
    {{"/v", "/ㅍ"}, 1, kAny, kCommandEffectVolume, kVolume},
    {{"/bv", "/ㅠㅍ"}, 1, kAny, kCommandBgmVolume, kVolume},
    {{"/gc", "/guildchat"}, 2, kAny, kCommandGuildChat, kRest},
    {{"/ex", "/차단"}, 2, kAny, kCommandRefuseWhispers, kRest},
    {{"/in", "/해제"}, 2, kAny, kCommandAllowWhispers, kRest},
    {{"/red"}, 1, kAny, kCommandNothing, kPhrase},
    {{"/거래", "/rjfo", "/교환", "/ryghks", "/deal", "/ㅇㄷ미"}, 2, 2, kCommandDeal, kWords},
    {{"/길드", "/rlfem", "/guild"}, 2, 2, kCommandGuild, kWords},
    {{"/해체", "/gocp", "/breakguild"}, 2, 2, kCommandBreakGuild, kWords},
    {{"/결성", "/ruftjd", "/organize"}, 2, 2, kCommandOrganize, kWords},
    {{"/파티모집", "/recruit", "/vkxlahwlq"}, 1, 1, kCommandRecruit, kNothing},
    {{"/모집리스트", "/booking", "/ahwlqfltmxm"}, 1, 1, kCommandBooking, kNothing},
    {{"/몬스터", "/아이템", "/item", "/monster"}, 2, kAny, kCommandCreate, kTwoWords},
    {{"/맵이동", "/mapmove", "/mm"}, 2, kAny, kCommandMapMove, kPlace},
    {{"/제명", "/wpaud", "/expel"}, 2, 2, kCommandExpel, kWords},
    {{"/sm"}, 2, 2, kCommandSm, kWords},
    {{"/resetstate"}, 1, kAny, kCommandResetState, kNothing},
    {{"/resetskill"}, 1, kAny, kCommandResetSkill, kNothing},
    {{"/changemaptype", "/cmt"}, 4, 4, kCommandChangeMapType, kWords},
    {{"/emblem", "/엠블렘", "/앰블렘", "/dpaqmffpa", "/doaqmffpa"}, 1, kAny, kCommandEmblem, kNothing},
    {{"/hide"}, 1, kAny, kCommandHide, kNothing},
    {{"/폰트", "/font"}, 1, kAny, kCommandFont, kNothing},
    {{"/mineffect"}, 1, kAny, kCommandNothing, kMinEffect, 698},
    {{"/remove"}, 2, 2, kCommandRemove, kWords},
    {{"/summon"}, 2, 2, kCommandSummon, kWords},
    {{"/shift"}, 1, kAny, kCommandShift, kAllWords},
    {{"/recall"}, 2, 2, kCommandRecall, kWords},
    {{"/check"}, 2, 2, kCommandCheck, kWords},
    {{"/rc"}, 2, 2, kCommandMute, kWords},
    {{"/요금"}, 1, kAny, kCommandRemainingTime, kNothing},
    {{"/이름표시", "/showname"}, 1, kAny, kCommandShowName, kAsTyped},
    // In the order of CGameMode::m_statusUpPending.
    {{"/str+", "/agi+", "/luk+", "/int+", "/vit+", "/dex+"}, 2, kAny, kCommandRaiseStatus, kStatus},
    {{"/hi"}, 1, kAny, kCommandHi, kGreeting},
    {{"/초대", "/cheo", "/invite"}, 2, 2, kCommandInvite, kWords},
    {{"/길드초대", "/rlfemcheo", "/guildinvite"}, 2, 2, kCommandGuildInvite, kWords},
    {{"/web"}, 2, kAny, kCommandWeb, kAddress},
    {{"/navi", "/navigation"}, 3, kAny, kCommandNavi, kWords},
    {{"/navi2", "/navigation2"}, 4, kAny, kCommandNavi2, kWords},
};

}  // namespace forms

struct TypedLine {
  explicit TypedLine(std::string_view line) : text(line) {
    tokens.Tokenize(line);
    count = tokens.GetCount();
    if (count) MakeLowerString(word = tokens[0]);
  }

  const CommandForm* FindForm() const {
    if (!text.starts_with('/') || !count) return nullptr;
    const auto form = std::ranges::find_if(forms::kRows, [&](const CommandForm& row) {
      const bool hasWord = std::ranges::count(row.words, word) || (row.message && word == GetMsgString(row.message));
      return hasWord && count >= row.leastTokens && count <= row.mostTokens;
    });
    return form == std::end(forms::kRows) ? nullptr : form;
  }

  std::size_t FindSpeech() const { return std::min(text.find_first_not_of(' ', word.size()), text.size()); }

  std::string JoinArguments() const {
    std::string phrase;
    for (int i = 1; i < count; ++i) phrase += tokens[i] + ' ';
    return phrase;
  }

  std::string_view text;
  CTokenizer tokens;
  int count = 0;
  std::string word;  // the first token, in small letters
};

void ToggleSmallEffects() {
  constexpr int kSmallEffects = 687, kFullEffects = 688;
  CClientContext& context = CClientContext::GetInstance();
  context.m_isMinEffectOn = context.m_mapEffectFlag = !context.m_mapEffectFlag;
  Chat(GetMsgString(context.m_mapEffectFlag ? kSmallEffects : kFullEffects), kChatPaleYellow);
}

// Gives where the text to be said begins, or -1.
int ApplyForm(const CommandForm& form, const TypedLine& line, ChatArgs& args) {
  const auto takeWords = [&](int tokens) {
    for (int i = 1; i < tokens && i <= std::ssize(args); ++i) args[i - 1] = line.tokens[i];
  };
  switch (form.rule) {
    case CommandForm::kNothing:
      break;
    case CommandForm::kWords:
      takeWords(form.leastTokens);
      break;
    case CommandForm::kAllWords:
      takeWords(line.count);
      break;
    case CommandForm::kSpeech:
      return static_cast<int>(line.FindSpeech());
    case CommandForm::kRest:
      args[0] = line.text.substr(line.word.size() + 1);
      break;
    case CommandForm::kPhrase:
      if (line.count > 1) args[0] = line.JoinArguments();
      break;
    case CommandForm::kTwoWords:
      args[0] = line.count == 3 ? line.tokens[1] + ' ' + line.tokens[2] : line.tokens[1];
      break;
    case CommandForm::kPlace:
      args[1] = args[2] = "0";
      takeWords(line.count == 4 ? 4 : 2);
      break;
    case CommandForm::kVolume:
      args[0] = line.count > 1
                    ? line.tokens[1]
                    : std::to_string(form.command == kCommandBgmVolume ? g_options.bgmVolume : GetEffectVolume());
      break;
    case CommandForm::kAddress: {
      const std::string_view rest = line.text.substr(line.FindSpeech());
      args[0] = rest.substr(0, rest.find(' '));
      break;
    }
    case CommandForm::kGreeting:
      if (line.count == 1) break;
      args[0] = line.tokens[1];
      UIWindowMgr::GetInstance().m_chatText = line.JoinArguments();
      break;
    case CommandForm::kAsTyped:
      return 0;
    case CommandForm::kMinEffect:
      ToggleSmallEffects();
      return 0;
    case CommandForm::kStatus:
      if (CGameMode* mode = GetGameMode()) {
        const auto status = std::ranges::find(form.words, line.word) - form.words.begin();
        mode->m_statusUpPending[status] =
            static_cast<std::uint8_t>(std::clamp(std::strtol(line.tokens[1].c_str(), nullptr, 10), 0L, 255L));
      }
      return 0;
  }
  return -1;
}

}  // namespace

int RecognizeChatCommand(std::string_view text) {
  const TypedLine line(text);
  if (!line.count) return kCommandUnknown;
  if (!text.starts_with('/')) return kCommandSay;
  const CommandForm* form = line.FindForm();
  return form ? form->command : CClientContext::GetInstance().FindSlashCommand(line.word);
}

int CClientContext::ParseChatCommand(std::string_view text, int& command, ChatArgs& args) {
  command = RecognizeChatCommand(text);
  if (command == kCommandSay) return 0;
  const TypedLine line(text);
  const CommandForm* form = line.FindForm();
  return form ? ApplyForm(*form, line, args) : -1;
}

bool CClientContext::TryChatEmotion(std::string_view text) {
  const TypedLine line(text);
  int emotion = -1;
  return line.count && m_luaHost && m_luaHost->CallFunc("ReqEmotionByMsgStr", "s>d", line.word, &emotion) &&
         emotion >= 0;
}
