#include <array>

#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

// What is added to the name: as it lies there, under the mouse, pressed, and switched off where there is such a one.
using Endings = std::array<const char*, 4>;
constexpr Endings kPlain = {"", "_a", "_b"}, kLetters = {"a", "b", "c"}, kWithDim = {"", "_a", "_b", "_c"};

struct Button {
  const char* name;
  Words words;
  int width = 42, height = 20;
  Endings endings = kPlain;
};

// clang-format off
constexpr Button kButtons[] = {
    {"btn_ok", {"확인", "OK"}},
    {"btn_cancel", {"취소", "Cancel"}},
    {"btn_back", {"이전", "Back"}},
    {"btn_next", {"다음", "Next"}},
    {"btn_close", {"닫기", "Close"}},
    {"btn_agree", {"동의", "Agree"}, 50},
    {"btn_disagree", {"거부", "Refuse"}, 50},

    // Ways out of the game.
    {"esc_01", {"캐릭터 선택", "Choose Character"}, 222, 20, kLetters},
    {"esc_02", {"게임으로 돌아가기", "Back to the Game"}, 222, 20, kLetters},
    {"esc_03", {"게임 종료", "Quit Game"}, 222, 20, kLetters},
    {"esc_04", {"저장한 곳으로 돌아가기", "Return to Save Point"}, 222, 20, kLetters},
    {"esc_05", {"그 자리에서 되살아나기", "Rise Again Here"}, 222, 20, kLetters},
    {"esc_06", {"그래픽 설정", "Graphics"}, 222, 20, kLetters},
    {"esc_07", {"소리 설정", "Sound"}, 222, 20, kLetters},
    {"esc_08", {"단축키 설정", "Hot Keys"}, 222, 20, kLetters},
    {"esc_09", {"게임 종료", "Quit Game"}, 222, 20, kLetters},
    {"esc_10", {"저장한 곳으로 돌아가기", "Return to Save Point"}, 222, 20, kLetters},

    // The player's windows.
    {"btn_apply", {"적용", "Apply"}},
    {"btn_reset", {"초기화", "Reset"}},
    {"btn_start", {"시작", "Start"}},
    {"btn_stop", {"멈춤", "Stop"}},
    {"btn_find", {"검색", "Search"}, 50},
    {"btn_withdraw", {"광고 내리기", "Withdraw"}, 74},
    {"btn_view", {"보기", "View"}},
    {"btn_use", {"사용", "Use"}},
    {"btn_buy", {"사기", "Buy"}},
    {"btn_sell", {"팔기", "Sell"}},
    {"btn_exchange", {"거래", "Trade"}},
    {"btn_edit", {"편집", "Edit"}},
    {"btn_send", {"전송", "Send"}},
    {"btn_disBand", {"해산", "Disband"}, 52},
    {"btn_rewrite", {"수정", "Name"}},
    {"btn_feed", {"먹이 주기", "Feed"}, 62},
    {"btn_skill", {"스킬", "Skills"}},
    {"btn_fired", {"해고", "Fire"}},
    {"guild_helper\\btn_help", {"도움말", "Help"}, 58},
    {"guild_helper\\create_guild", {"길드 만들기", "New Guild"}, 74},
    {"guild_helper\\btn_ok", {"확인", "OK"}},
    {"navigation_interface\\btn_search", {"검색", "Find"}},
    {"navigation_interface\\btn_guide", {"안내", "Guide"}},
    {"battle_field\\apply_individual", {"개인 신청", "Alone"}, 88},
    {"battle_field\\apply_party", {"파티 신청", "With Party"}, 88},
    {"battle_field\\apply_guild", {"길드 신청", "With Guild"}, 88},
    {"battle_field\\btn_help", {"도움말", "Help"}, 56},
    {"cancel_waiting", {"대기 취소", "Stop"}, 72},

    // The post and the auction house.
    {"mail\\btn_refresh", {"새로 고침", "Refresh"}, 64},
    {"mail\\btn_take", {"받기", "Take"}},
    {"mail\\btn_reply", {"답장", "Reply"}},
    {"mail\\btn_return", {"반송", "Return"}, 50},
    {"mail\\btn_search", {"찾기", "Search"}, 50},
    {"mail\\btn_bid", {"입찰", "Bid"}},
    {"mail\\btn_register", {"등록", "Put Up"}, 62},
    {"mail\\btn_withdraw", {"경매 취소", "Withdraw"}, 62},
    {"mail\\btn_end", {"즉시 판매", "Sell Now"}, 62},

    // Under the basic information, and who hears what is typed.
    {"menu\\btn_equip", {"장비", "Equip"}, 44, 17},
    {"menu\\btn_items", {"아이템", "Items"}, 44, 17},
    {"menu\\btn_skills", {"스킬", "Skills"}, 44, 17},
    {"menu\\btn_quests", {"퀘스트", "Quest"}, 44, 17},
    {"menu\\btn_map", {"지도", "Map"}, 44, 17},
    {"menu\\btn_party", {"파티", "Party"}, 44, 17},
    {"menu\\btn_guild", {"길드", "Guild"}, 44, 17},
    {"menu\\btn_battle", {"전장", "Battle"}, 44, 17},
    {"menu\\btn_record", {"녹화", "Rec"}, 44, 17},
    {"menu\\btn_menu", {"메뉴", "Menu"}, 44, 17},
    {"chat\\btn_all", {"전체", "All"}, 44, 17},
    {"chat\\btn_party", {"파티", "Party"}, 44, 17},
    {"chat\\btn_guild", {"길드", "Guild"}, 44, 17},

    // Login and characters.
    {"login_interface\\btn_connect", {"접속", "Log in"}},
    {"login_interface\\btn_exit", {"종료", "Exit"}},
    {"login_interface\\btn_request", {"가입", "Join"}},
    {"login_interface\\btn_intro", {"소개", "Intro"}},
    {"replay_interface\\btn_replay", {"리플레이", "Replays"}, 56},
    {"replay_interface\\btn_selectserver", {"서버 선택", "Servers"}, 62},
    {"btn_make", {"생성", "Create"}},
    {"btn_del", {"삭제", "Delete"}, 42, 20, kWithDim},
    {"btn_del_res", {"삭제 예약", "Delete..."}, 62},
    {"btn_cancel_res", {"예약 취소", "Keep"}, 62},
    {"btn_charge", {"충전", "Refill"}},

    // The second password.
    {"btn_big_used", {"사용하기", "Use It"}, 100, 20},
    {"btn_big_ok", {"확인", "OK"}, 100, 24},
    {"btn_big_next", {"다음", "Next"}, 100, 24},
    {"btn_big_cancel", {"취소", "Cancel"}, 100, 24},
    {"btn_big_change", {"비밀번호 변경", "Change Code"}, 100, 24, kWithDim},
    {"btn_big_unused", {"사용 안 함", "Don't Use"}, 100, 24, kWithDim},
};
// clang-format on

Canvas MakeButton(const Button& button, Push push, Tongue tongue) {
  constexpr int kLetterHeight = 12;
  constexpr Color kDimText = 0xFFA79F91;
  Canvas canvas = DrawPlate(button.width, button.height, push);
  const int y = (button.height - kLetterHeight) / 2 + GetSink(push);
  return canvas.TextCentered(0, button.width, y, Say(button.words, tongue), push == Push::kDim ? kDimText : kText);
}

}  // namespace

void AddButtons(SampleFiles& files) {
  for (const Button& button : kButtons) {
    for (std::size_t i = 0; i < button.endings.size() && button.endings[i]; ++i) {
      AddWordedPicture(files, std::string(button.name) + button.endings[i],
                       [&](Tongue tongue) { return MakeButton(button, static_cast<Push>(i), tongue); });
    }
  }
}

}  // namespace art
