/*
 * Lets two clients of the same server play in one guild: the test, and a child program that acts
 * as the other member. The programs are registered under a name, by which OtherClient starts them.
 * What one side does reaches the other through the server, so both keep asking, with pauses of
 * some frames, until a reply shows it.
 */
#include <chrono>
#include <thread>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "game/guild/GuildManager.h"
#include "game/home/HomeManager.h"
#include "game/room/OfficeWorkManager.h"
#include "records/data/Guilds.h"
#include "records/methods/GuildChat.h"
#include "records/player/Battles.h"
#include "records/player/Items.h"
#include "tests/pages/OtherClient.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr std::string_view question = "いますか？", answer = "います！";

// Compares the first text of each row exactly, and passes over rows without info or with an empty
// msg.
bool HasSaid(std::string_view text) {
  return std::ranges::any_of(Guilds().chatList(), [text](const GuildManager::ChatData& row) {
    return row.info && !row.info->msg.empty() && row.info->msg[0].text == text;
  });
}

// Somebody of the same guild: who asks for them hears them, and sees what they give.
int AnswerInGuild(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);
  Guilds().SendGetGuildParam({}, {});
  // Asks for the chat in frame 0, 30, 60 and so on, until the question is in it. The frames
  // between let the replies arrive.
  for (int frame = 0; !HasSaid(question); frame++) {
    constexpr int often = 30;
    if (frame % often == 0) Guilds().SendGuildGetChatList({}, {});
    game->Frame();
  }
  // Goes out before the answer, because the test takes the answer as the sign that the experience
  // has been given.
  Guilds().SendAddExpGuildSendData({}, {});
  Guilds().SendChatMessage(std::string(answer), {}, {});
  while (true) game->Frame();
}
const ChildProgram answerInGuild("friend in a guild", &AnswerInGuild);

// Somebody of the same guild who is at work themselves, and lends a hand to the first player who is, too.
int HelpAtWork(const ChildProgram::Arguments& arguments) {
  const auto game = OtherClient::Play(arguments);
  bool hasHelped = false;
  const auto help = [&hasHelped](const auto& reply) {
    for (const auto& request : reply->office_work_support_requests) {
      // Ids below zero are skipped before the flag is touched. The first one that remains finds
      // false and sets it to true in the same step; later ones find true, so one order gets help
      // and no more.
      if (request.userid < 0 || std::exchange(hasHelped, true)) continue;
      Guilds().SendSupportGuildOfficeWork({{request.userid, request.orders.at(0).office_work_orderid}}, {}, {});
    }
  };
  // Runs on after the help, so that this member stays at work; only the asking stops.
  for (int frame = 0;; frame++) {
    constexpr int often = 30;
    if (frame % often == 0 && !hasHelped) Guilds().SendGetGuildOfficeWorkSupportList({&Guilds(), help}, {});
    game->Frame();
  }
}
const ChildProgram helpAtWork("friend at work", &HelpAtWork);

struct TwoInAGuildTest : GuildHallTest {
  // Whoever is told of in the slot of that work.
  static int32_t ToldOf(size_t slot) {
    // Gives the first card in the log of the slot's first worker, or 0 if there is no worker, log
    // or card. The 0 can't be mistaken for the face that the test waits for.
    const auto office = DiffResultDataManagerGen::Current().user_office_work();
    const auto& work = office->worker_slots.at(slot).worker_info;
    return work.empty() || !work[0].log || work[0].log->cardid.empty() ? 0 : work[0].log->cardid[0];
  }
};

// Each sees the other's work in the hall's list, and in the own office who has lent a hand.
TEST_F(TwoInAGuildTest, HelpEachOtherAtWork) {
  Enter();
  const OtherClient other("friend at work", Servers());
  const auto isAsked = [] {
    const auto& requests = Guilds().officeWorkSupportEequestList;
    return std::ranges::any_of(requests, [](const auto& request) { return request->userid > 0; });
  };
  // The counter lives in the lambda, which is why it is mutable. With 20 ms a round and a request
  // every 30 rounds, the list is fetched about every 0.6 seconds.
  WaitUntil([&, frame = 0]() mutable {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    constexpr int often = 30;
    if (frame++ % often == 0) Guilds().SendGetGuildOfficeWorkSupportList({}, {});
    return isAsked();
  });
  Settle();
  Tap("btn_SupportList");
  ASSERT_EQ(Front(), "GuildOfficeWorkSupportList");
  Picture("work_list");
  const int64_t coins = UserAccount::instance()->moneyGuild();
  // Helps until no player asks any more. The list is fetched again after each round, and the limit
  // of 20 and the look at HasFailure() end the loop if it never empties.
  for (int i = 0; i < 20 && isAsked() && !HasFailure(); i++) {
    Tap("btn_Base");
    ASSERT_EQ(Front(), "OfficeWorkMoneyShortcut");
    Picture("work_price");
    Tap("go_Buttons", 1);
    Picture("work_helped");
    GoBack();
    ASSERT_EQ(Front(), "GuildOfficeWorkSupportList");
    Guilds().SendGetGuildOfficeWorkSupportList({}, {});
    Settle();
  }
  EXPECT_FALSE(isAsked());
  EXPECT_GT(UserAccount::instance()->moneyGuild(), coins);
  Picture("work_done");

  constexpr int32_t face = 100500101; // of the other one's profile
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(HomeManager::Tab::OfficeWork);
  PageManager::instance()->mainContext->Change("HomeTop", ev.obj());
  WaitUntil([] { return !PageManager::instance()->mainContext->isChanging; }); // its stage takes long
  Settle();
  WaitUntil([=, frame = 0]() mutable { // they may still be at it
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    constexpr int often = 30;
    // The own orders have to be fetched for the helper to appear. Either of the first two slots
    // may have been chosen, so both are looked at.
    if (frame++ % often == 0) OfficeWorkManager::instance()->GetOffiseWorkOrderList({}, {});
    return ToldOf(0) == face || ToldOf(1) == face;
  });
  Picture("work_own");
}

TEST_F(TwoInAGuildTest, HearEachOther) {
  Enter();
  // Noted before the question is asked, since the other one gives their experience as soon as they
  // have read it.
  const int32_t exp = Guilds().myGuildInfo()->total_exp;
  Say(question);
  // May start after the question, because it reads the chat's list and finds the line there.
  const OtherClient other("friend in a guild", Servers());
  WaitUntil([] { // the hall asks for new lines by itself
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    return HasSaid(answer);
  });
  Settle();
  Picture("answered");
  // The answer comes with the chat, but the guild's experience has to be fetched separately.
  On<GuildTop>().PostEvent("UpdateGuild");
  Settle();
  EXPECT_GE(Guilds().myGuildInfo()->total_exp, exp + 300) << "they have given what they had";
}

} // namespace
