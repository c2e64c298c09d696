/*
 * Writes, stamps, reports and deletes in the guild's chat, and checks both the lines that
 * GuildManager keeps and the rows that the page shows. A line that is sent has to arrive in
 * chatList() and then in lst_ChatList; LastLine looks at the first, LastWords at the second. Order
 * tells the server to let time pass or to be late, while FillWith puts lines straight into the
 * log. Rows glide to their place over some frames, so positions are checked after WaitForGlide.
 */
#include <gmock/gmock.h>

#include "data/tables/SceneTables.h"
#include "engine/device/Screen.h"
#include "engine/text/Replace.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "engine/web/WebRequest.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildChat.h"
#include "pages/guild/GuildChatListItems.h"
#include "pages/guild/GuildStampList.h"
#include "records/data/Guilds.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct GuildChatTest : GuildHallTest {
  GuildChatTest() { Enter(); }

  GuildChat& Chat() { return *On<GuildTop>().cmp_GuildChat; }
  // The chat must have a line, as back() of an empty list is undefined. The reference is good
  // until the list changes, so it is asked for anew each time.
  static const proto::GuildChatInfo& LastLine() { return *GuildManager::instance()->chatList().back().info; }

  // What the last row shows, in one line; it must be in sight.
  std::string LastWords() {
    DynamicElements& list = *Chat().lst_ChatList;
    // Rows are found by their place: with 12 lines the last is {0, 11}. Without such a row, or
    // with one that is no message, such as a stamp, the answer is an empty string. Line breaks are
    // taken out because the bubble may add them.
    const auto row = list.elementInstances().find({0, int(list.elements.size()) - 1});
    auto* item = row != list.elementInstances().end() ? row->second.As<GuildChatListMessageItem>().Get() : nullptr;
    return item ? engine::Replace(item->txt_Message->ShownText(), "\n", "") : "";
  }

  // The text mustn't contain a line break: LastWords drops them, so the two would never be equal.
  void SayAndHear(const std::string& text) {
    Say(text);
    WaitUntil([&] { return LastWords() == text; });
  }

  // Goes to the server by a request of its own, outside the game's. The wait keeps it alive until
  // it is done.
  void Order(const std::string& orders) {
    engine::WebRequest order(Servers().control, "POST");
    order.SetBody(orders);
    order.Send();
    WaitUntil([&] { return order.IsDone(); });
  }

  void WaitForGlide() {
    constexpr int enough = 20; // frames
    // The lambda keeps its own count, hence mutable; the 21st time it is asked, it lets the test
    // go on.
    WaitUntil([passed = 0]() mutable { return ++passed > enough; });
  }

  // As if the others had said much: line k has k * 7 % 60 letters.
  void FillWith(int lines) {
    GuildChatLog& log = GuildManager::instance()->chat;
    // Copies of the last line, so that sender and time are filled in; the log must therefore have
    // one already.
    std::vector<proto::GuildChatInfo> said(static_cast<size_t>(lines), LastLine());
    for (size_t i = 0; i < said.size(); i++) {
      // The ids go on from the last line, 100 being followed by 101 and 102, so none is taken for
      // a line that is already there.
      said[i].chatid += int64_t(i) + 1;
      // The added 1 keeps a line from being empty: i = 0 gives 1 letter, 8 gives 57 and 9 gives 4.
      // So rows of one line and of several are mixed.
      said[i].msg = {{.text = std::string(i * 7 % 60 + 1, 'w'), .text_type = GuildChatTextType::Normal}};
    }
    log.Take(said, {});
  }
};

} // namespace

// What players write has no tags, and is no format.
TEST_F(GuildChatTest, SaysWhatThePlayerWrites) {
  Picture("opened");
  SayAndHear("<b>{0}</b> 　");
  EXPECT_EQ(Chat().inputText(), "");
  // The pause after the first line has to end before it is set by hand, or its end could fall
  // between setting it and the next attempt.
  WaitUntil([&] { return !Chat().bDisableChatSend; });
  Chat().bDisableChatSend = true; // as right after sending
  Say("すぐに");
  EXPECT_EQ(Front(), "SystemMessage") << "too soon";
  GoBack();
  EXPECT_EQ(Chat().inputText(), "すぐに");
  Picture("said");
}

TEST_F(GuildChatTest, TakesNoLetterThatItCannotShow) {
  Tap("txt_ChatEdit");
  Type("やあ😀");
  EXPECT_EQ(Chat().inputText(), "やあ");
}

TEST_F(GuildChatTest, KeepsWhatWasRefused) {
  Refuse("SubmitGuildChat");
  Say("またあとで");
  GoBack();
  Settle();
  EXPECT_EQ(Front(), "GuildTop");
  EXPECT_EQ(Chat().inputText(), "またあとで");
  // A refresh of the chat mustn't empty the field either, as the player still means to send this.
  Chat().RefleshChat(true, {});
  Settle();
  EXPECT_EQ(Chat().inputText(), "またあとで");
}

// In a window of another size the same letters need another width.
TEST_F(GuildChatTest, WordsStayInTheirBubbles) {
  engine::Screen::Current().Resize(800, 800);
  Settle();
  int seen = 0;
  for (const auto& [place, row] : Chat().lst_ChatList->elementInstances()) {
    const auto* item = row.As<GuildChatListMessageItem>().Get();
    if (!item) continue;
    seen++;
    // The 0.01 allows for rounding; a box that is narrower than its text wants would break the
    // line once more.
    EXPECT_GE(item->txt_Message->Rectangle().Size().x + 0.01f, item->txt_Message->PreferredWidth());
  }
  // Without this the test would pass with no message row in sight.
  EXPECT_GT(seen, 0);
}

// They answer within two minutes, and nobody touches anything.
TEST_F(GuildChatTest, HearsWhatOthersSay) {
  SayAndHear("おはよう");
  const size_t former = GuildManager::instance()->chatList().size();
  Order(R"({"clock":120})");
  WaitUntil([&] { return GuildManager::instance()->chatList().size() > former; });
  WaitForGlide();
  EXPECT_FALSE(GuildChatLog::IsOwn(LastLine()));
  // For a stamp the text of the line is its number, but the row shows an image, so no words are
  // expected.
  EXPECT_EQ(LastWords(), LastLine().msg.at(0).text_type == GuildChatTextType::Stamp ? "" : LastLine().msg.at(0).text);
  Picture("heard");
}

TEST_F(GuildChatTest, OpensAPageWhileItAsksForNewLines) {
  Order(R"({"faults":[{"at":"GetGuildChatList","every":1,"late":1}]})");
  WaitUntil([&] { return Requests().find("GetGuildChatList") != std::string::npos; });
  // While the answer is held back the page mustn't count as busy, or the touch on the button would
  // be lost.
  EXPECT_FALSE(On<GuildTop>().isBusy());
  Tap("btn_MemberButton");
  EXPECT_EQ(Front(), "GuildMemberList");
  GoBack();
  SayAndHear("ただいま");
}

TEST_F(GuildChatTest, FollowsOnlyWhoReadsTheEnd) {
  DynamicElements& list = *Chat().lst_ChatList;
  // The lowest position is the height of the content less that of the window onto it: 1000 and 400
  // give 600. It is worked out at each call because the content grows.
  const auto end = [&] { return list.content->Size().y - list.viewportSize().y; };
  FillWith(40);
  Chat().AddChats(GuildChatFocus::Force);
  FillWith(3);
  Chat().AddChats(GuildChatFocus::Auto); // while it is on its way
  WaitForGlide();
  EXPECT_NEAR(list.elementViewPosition().y, end(), 1);
  Picture("long");

  // Scrolls away from the end, as somebody who reads older lines. New ones must then leave the
  // position at 200.
  list.content->SetAnchoredPosition({0, 200});
  Settle();
  FillWith(3);
  Chat().AddChats(GuildChatFocus::Auto);
  WaitForGlide();
  EXPECT_NEAR(list.elementViewPosition().y, 200, 1);
  Tap("btn_BottomButton");
  WaitForGlide();
  EXPECT_NEAR(list.elementViewPosition().y, end(), 1);

  // The button has brought the reader back to the end, so from here on new lines are followed
  // again.
  FillWith(2);
  Chat().AddChats(GuildChatFocus::Auto);
  WaitForGlide();
  EXPECT_NEAR(list.elementViewPosition().y, end(), 1);
  EXPECT_EQ(list.elements.size(), GuildManager::instance()->chatList().size());

  for (const int height : {900, 640}) {
    engine::Screen::Current().Resize(1136, height);
    WaitForGlide();
    EXPECT_NEAR(list.elementViewPosition().y, end(), 1) << "in a window as high as " << height;
  }
}

TEST_F(GuildChatTest, SendsTheStampThatIsTappedTwice) {
  Tap("btn_Stamp");
  Picture("stamps");
  const int32_t id = GuildManager::instance()->stampViewList.at(0)->key;
  Tap("lst_StampList/cmp_btn", 0);
  EXPECT_EQ(Chat().cmp_GuildStampList->selectStampIndex, 0);
  Picture("chosen");
  // The first touch only chooses, the second on the same stamp sends it and closes the palette.
  Tap("lst_StampList/cmp_btn", 0);
  EXPECT_FALSE(Chat().cmp_GuildStampList->isStampOpen);
  WaitUntil([&] { return LastLine().msg.at(0).text == std::to_string(id); });
  EXPECT_EQ(GuildManager::instance()->stampHistory.front(), id);
  WaitUntil([&] { return Chat().rt_ChatList->OffsetMin().y == 0; }); // then the palette has gone
  WaitForGlide();
  Picture("sent");
}

// The palette brings its row into the middle.
TEST_F(GuildChatTest, KeepsAStampOfALaterRowChosen) {
  Tap("btn_Stamp");
  GuildStampList& stamps = *Chat().cmp_GuildStampList;
  // This is the number of stamps in a row. As indexes start at zero, it is also the index of the
  // first stamp in the second row: with 5 in a row, that is 5.
  const int32_t later = stamps.lst_StampList->settings.constraintCount;
  Tap("tgl_StampTag/tab", 1);
  ASSERT_GT(GuildManager::instance()->stampViewList.size(), size_t(later));
  Tap("lst_StampList/cmp_btn", size_t(later));
  // Time for the palette to move the row; the choice has to survive this.
  PassSeconds(1);
  EXPECT_EQ(stamps.selectStampIndex, later);
  Picture("later_stamp");
}

TEST_F(GuildChatTest, OpensAPageFromAboveTheStampsWithOneTouch) {
  Tap("btn_Stamp");
  Tap("btn_MemberButton");
  EXPECT_FALSE(Chat().cmp_GuildStampList->isStampOpen);
  EXPECT_EQ(Front(), "GuildMemberList");
  GoBack();
  EXPECT_EQ(Chat().rt_ChatList->OffsetMin().y, 0) << "the lines have their whole place again";
}

TEST_F(GuildChatTest, RestsDuringMaintenance) {
  Tap("btn_Stamp");
  Chat().cmp_GuildStampList->UpdateStampList(Chat().cmp_GuildStampList->historyTabIndex);
  Settle();
  Picture("nostamps");
  // Called by hand, as if the server had announced maintenance.
  Chat().ChatWarningCallback({});
  Settle();
  EXPECT_FALSE(Chat().cmp_GuildStampList->isStampOpen);
  Requests();
  constexpr int seconds = 30, framesASecond = 30;
  // Waits 30 * 30 = 900 frames, half a minute at 30 frames a second, in which the chat mustn't ask
  // for anything. The record was emptied just before, so any request would show.
  WaitUntil([passed = 0]() mutable { return ++passed > seconds * framesASecond; });
  EXPECT_EQ(Requests(), "");
  Picture("maintenance");
}

TEST_F(GuildChatTest, TakesBackAndReports) {
  SayAndHear("まちがえた");
  Tap("btn_ChatManageButton");
  Picture("tidying");
  Tap("lst_ChatList/btn_ReportButton");
  EXPECT_EQ(Front(), "GuildAccusation");
  Picture("report");
  Requests();
  Tap("btn_Button1");
  EXPECT_THAT(Requests(), HasSubstr("ReportGuildChat"));
  Picture("reported");
  GoBack();
  Settle();
  EXPECT_EQ(Front(), "GuildTop");

  // The lines may be fetched again after the report, and LastLine needs at least one.
  WaitUntil([] { return !GuildManager::instance()->chatList().empty(); });
  if (!GuildManager::instance()->isChatManageMode) Tap("btn_ChatManageButton");
  // The own line is the last one, and its row with the button exists only when it is in sight.
  Chat().FocusChatBottom();
  WaitForGlide();
  Tap("lst_ChatList/btn_DeleteButton");
  Tap("btn_Button1");
  Settle();
  EXPECT_THAT(LastWords(), Not(HasSubstr("まちがえた")));
  // A line that was taken back stays in the list with a mark, so LastLine still finds it.
  EXPECT_EQ(LastLine().delete_type, GuildChatDeleteType::User);
  Picture("deleted");
}
