#include <chrono>
#include <thread>

#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "records/player/Battles.h"
#include "tests/pages/OtherClient.h"
#include "tests/pages/guild/GuildHallTest.h"

namespace {

constexpr std::string_view question = "いますか？", answer = "います！";

bool HasSaid(std::string_view text) {
  return std::ranges::any_of(Guilds().chatList(), [text](const GuildManager::ChatData& row) {
    return row.info && !row.info->msg.empty() && row.info->msg[0].text == text;
  });
}

// Somebody of the same guild: who asks for him hears him, and sees what he gives.
int AnswerInGuild(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);
  Guilds().SendGetGuildParam({}, {});
  for (int frame = 0; !HasSaid(question); frame++) {
    constexpr int often = 30;
    if (frame % often == 0) Guilds().SendGuildGetChatList({}, {});
    game->Frame();
  }
  Guilds().SendAddExpGuildSendData({}, {});
  Guilds().SendChatMessage(std::string(answer), {}, {});
  while (true) game->Frame();
}
const ChildProgram answerInGuild("friend in a guild", &AnswerInGuild);

struct TwoInAGuildTest : GuildHallTest {};

TEST_F(TwoInAGuildTest, HearEachOther) {
  Enter();
  const int32_t exp = Guilds().myGuildInfo()->total_exp;
  Tap("txt_ChatEdit");
  Type(question);
  Tap("btn_ChatEdit");
  const OtherClient other("friend in a guild", Servers());
  WaitUntil([] { // the hall asks for new lines by itself
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    return HasSaid(answer);
  });
  Settle();
  Picture("answered");
  On<GuildTop>().PostEvent("UpdateGuild");
  Settle();
  EXPECT_GE(Guilds().myGuildInfo()->total_exp, exp + 300) << "he has given what he had";
}

} // namespace
