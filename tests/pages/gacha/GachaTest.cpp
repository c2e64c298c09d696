/*
 * Plays the draw pages by touches inside a whole game, then compares what the pages, the managers
 * and the player's belongings say. The common path lies in the fixture: GoTo opens the page on one
 * draw, touches lead to the question for the price, Pay or PayAsAgreed answers it, and SeeResult
 * waits until the cards lie open. What a player owns is shared by the whole game, so tests note a
 * count before they act and look at the difference. A refusal or a lost line is ordered before the
 * touch that sends the request, since it has to be waiting when the request goes out.
 */
#include <set>

#include "app/start/Visitor.h"
#include "battle/stage/GachaDirectionSp.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserAccount.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "game/home/MenuBadges.h"
#include "game/items/ItemManager.h"
#include "game/session/GameManager.h"
#include "pages/gacha/GachaButton.h"
#include "pages/gacha/GachaHistory.h"
#include "pages/gacha/GachaMovie.h"
#include "pages/gacha/GachaResultItem.h"
#include "pages/gacha/GachaTicketSelect.h"
#include "pages/gacha/GachaTop.h"
#include "pages/home/HomeTop.h"
#include "pages/shops/MoneyShortcut.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/menus/Header.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/lists/DynamicList.h"
#include "ui/root/UISystemManager.h"

namespace {

// These are ids of draws, as GoTo takes them; the next line holds ids of items, as ItemManager
// counts them. Both kinds are plain integers, so the compiler won't notice one passed for the
// other.
constexpr int32_t ofGems = 1, steps = 5, box = 6, daily = 7, promise = 8;
constexpr int32_t ticket = 1101, promiseTicket = 1103;

int64_t Gems() {
  return UserAccount::instance()->paypoint();
}

int32_t Tickets() {
  return ItemManager::GetHaveNum(ticket, 0);
}

// Draws as players make them, by touches.
struct GachaTest : WholeGame<PageTest> {
  GachaTest() { HaveBeenHome(); }

  // Changes the page through the page manager, with the draw's id in the event, so a test needn't
  // find the draw in the list first. The page itself comes back and can be asked at once.
  GachaTop& GoTo(int32_t gachaid) {
    return Open<GachaTop>([gachaid] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->id = gachaid;
      PageManager::instance()->mainContext->Change("GachaTop", ev.obj());
    });
  }
  // The number given to Tap counts from zero, so 1 is the second place of that name, the one that
  // agrees.
  void Pay() { Tap("go_Buttons", 1); }
  // Until it closes the dialog says what was agreed to, not what is left.
  void PayAsAgreed() {
    // Held by a Ref because the dialog goes away during the wait below: then the Ref tests false,
    // and the condition asks for that before it reads the text.
    const engine::Ref<MoneyShortcut> dialog(&On<MoneyShortcut>());
    const std::string before = dialog->txt_MoneyBefore->GetText();
    dialog->PostEvent("[YES]");
    // Two things end this wait: the dialog has closed, or its text has changed while it was still
    // open. The check after it tells them apart. Waiting for the closing alone would pass over a
    // changed number that is seen for a moment.
    WaitUntil([&] { return !dialog || dialog->txt_MoneyBefore->GetText() != before; });
    EXPECT_FALSE(dialog);
    Settle();
  }
  // The presentation is skipped, up to those who must be seen; then the cards open by themselves.
  void SeeResult() {
    // The order within the condition matters: the page is asked about its cards only while it is
    // in front. The wait ends with the cards open or with another page, such as the presentation,
    // above them.
    WaitUntil([this] { return Front() != "GachaMovie" || On<GachaMovie>().IsFullOpen(); });
    if (Front() == "GachaDirection") {
      // A clock that runs faster than usual is the sign that the skip was taken. Only then does
      // the touching of btn_Next begin, which goes on until the presentation has left the front.
      TapUntil("go_SkipButton", [] { return engine::Clock::Current().TimeScale() > 1; });
      TapUntil("btn_Next", [this] { return Front() != "GachaDirection"; });
    }
    // Asked again because the cards come back to the front when the presentation ends, and need
    // time to open. Another page may also end this wait: after a draw with a bonus, SystemItemGet
    // is in front, and the test has to close it.
    WaitUntil([this] { return Front() != "GachaMovie" || On<GachaMovie>().IsFullOpen(); });
    Settle();
  }
  // Up to the question for the price, which treasures don't ask.
  void ChooseDraw() {
    // A page offers its draws by one of two kinds of button, so the one in sight decides. The
    // choice of tickets comes in between for some draws and is passed as it opens.
    Tap(Visitor::PlacesOf("btn_StepupButton/Button").empty() ? "btn_Buttons/Button" : "btn_StepupButton/Button");
    if (Front() == "GachaTicketSelect") Tap("btn_Button");
  }
  // Tries one draw twice, first refused and then let through. After the refusal the message is
  // closed and the draw page must be in front again, or the second round couldn't begin with the
  // same touches. The daily draw has a button and a result popup of its own, hence its two special
  // cases.
  void DrawAfterRefusal(int32_t id) {
    SCOPED_TRACE(id);
    Open<HomeTop>();
    GoTo(id);
    Picture("top_" + std::to_string(id));
    for (const bool isRefused : {true, false}) {
      // The refusal is used up by the first request, so nothing has to take it back before the
      // second round.
      if (isRefused) Refuse("ExecuteGacha");
      ChooseDraw();
      id == daily ? Tap("btn_Exec") : Pay();
      if (!isRefused) break;
      EXPECT_EQ(Front(), "SystemMessage");
      Tap("btn_Button1");
      EXPECT_EQ(Front(), "GachaTop");
    }
    id == daily ? WaitUntil([this] { return Front() == "GachaNormalResultPopup"; }) : SeeResult();
    Picture("result_" + std::to_string(id));
  }

  // Asks by trying: it sets the flag that a new day would set, reads whether the game would go
  // home now, and puts the flag back to None. Without the last step the flag would outlast the
  // question. A flag that was set before the call is lost, so call it where none is pending.
  bool CanGoHome() {
    GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::DateChange);
    const bool can = GameManager::instance()->IsHomeReturn();
    GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::None);
    return can;
  }
};

} // namespace

TEST_F(GachaTest, AFlickTurnsToTheNext) {
  GoTo(promise);
  const GachaManager& gachas = *GachaManager::instance();
  const int32_t first = gachas.selectGachaIndex;
  engine::Input& finger = engine::Input::Current();
  engine::Vector2 place{560, 320};
  finger.TellTouch(0, engine::TouchPhase::Began, place);
  // Six steps of 50 carry the finger from 560 to 260, each after 0.02 seconds, which makes 2500 a
  // second. Time has to pass between the steps, or the touch would have a length but no speed.
  for (int frame = 0; frame < 6; frame++) {
    PassSeconds(0.02);
    place.x -= 50;
    finger.TellTouch(0, engine::TouchPhase::Moved, place);
  }
  PassSeconds(0.02);
  finger.TellTouch(0, engine::TouchPhase::Ended, place);
  Settle();
  // A move to the left raises the index, and by one place, though the finger has gone a long way.
  EXPECT_EQ(gachas.selectGachaIndex, first + 1);

  const auto selected = [&] { return gachas.SelectedGacha()->gacha_base.gachaid; };
  // The first touch has to find the draw with the badge, the second has to leave it again, so the
  // button can't hold the player at one place.
  Tap("btn_LineupBtn");
  EXPECT_EQ(selected(), daily) << "of which its badge tells";
  Tap("btn_LineupBtn");
  EXPECT_NE(selected(), daily);
}

TEST_F(GachaTest, TheListMayComeToRestBehindTheBoardOfAllPlaces) {
  Open<HomeTop>();
  Tap("btn_Gacha");
  const int32_t before = Gachas().selectGachaIndex;
  Tap("btn_View");
  // The target always differs from the present place: from 0 the list goes to 2, from anywhere
  // else to 0. Otherwise the check of the index below would prove nothing.
  On<GachaTop>().lst_GachaList->FocusIndex(before == 0 ? 2 : 0, false); // as after a flick
  Settle();
  EXPECT_NE(Gachas().selectGachaIndex, before);
  TapFor("Hide");
  // The page has to answer touches again once the board is hidden; something else in front shows
  // that the button was heard.
  Tap("btn_Detail");
  EXPECT_NE(Front(), "GachaTop");
}

TEST_F(GachaTest, ARefusedDrawCostsNothingAndTheNextOneIsPaidOnce) {
  GoTo(ofGems);
  Picture("top");
  const int32_t tickets = Tickets();
  // The third button draws ten at once for tickets, as the ten cards and the ten missing tickets
  // below show.
  Tap("btn_Buttons/Button", 2);
  EXPECT_EQ(Front(), "GachaTicketSelect");
  Picture("tickets");
  Tap("btn_Button");
  EXPECT_EQ(Front(), "GachaMoneyShortcut");
  Picture("price");
  Refuse("ExecuteGacha");
  // Empties the record of requests, so that the check below sees just what this payment has
  // caused.
  Requests();
  Pay();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "GachaTop");
  EXPECT_EQ(Requests(), "ExecuteGacha GetGachaList") << "what was shown may have been stale";
  EXPECT_EQ(Tickets(), tickets);
  EXPECT_TRUE(CanGoHome());

  Tap("btn_Buttons/Button", 2);
  Tap("btn_Button");
  // Unlike a refused draw, this one counts although its answer is lost on the way. The game has to
  // get the result without paying again: a second booking would leave 20 tickets fewer instead of
  // 10.
  HangUp("ExecuteGacha", 1);
  Pay();
  EXPECT_EQ(Front(), "GachaDirection");
  EXPECT_FALSE(CanGoHome()) << "before the player has seen what came";
  SeeResult();
  Picture("result");
  const auto& page = On<GachaMovie>();
  EXPECT_TRUE(page.IsFullOpen());
  // Places without a card have no id above zero and aren't counted, so ten is the number of cards
  // and not of places.
  EXPECT_EQ(std::ranges::count_if(page.lnk_Linkers, [](const auto& item) { return item->cardId() > 0; }), 10);
  EXPECT_EQ(Tickets(), tickets - 10) << "though the line was lost";

  // Drawing again from the result leads through the same questions, but the kind of draw is
  // already settled, so no button for ten is tapped.
  Tap("btn_OneMoreButton");
  Tap("btn_Button");
  Pay();
  SeeResult();
  EXPECT_EQ(Tickets(), tickets - 20);
  EXPECT_EQ(Front(), "GachaMovie");
  GoBack();
  EXPECT_EQ(Front(), "GachaTop");
  EXPECT_TRUE(CanGoHome());
}

// A drawn card is looked at, its character and its illustration, too; then the player draws again and leaves.
TEST_F(GachaTest, ALookAtWhoCameLeadsBackToTheDraw) {
  GoTo(ofGems);
  const int32_t tickets = Tickets();
  Tap("btn_Buttons/Button", 2);
  Tap("btn_Button");
  Pay();
  SeeResult();
  const std::string card = "CharacterDetailPopup_Quorin";
  // Each round looks at a card in one way, goes back and then draws again, so that whatever a look
  // leaves behind would disturb the next draw.
  for (const std::string look : {"go_PlofileButton", "btn_Illust"}) {
    SCOPED_TRACE(look);
    Tap("btn_CharaIcon");
    EXPECT_EQ(Front(), card);
    Tap(look);
    // The first step back leads from the look to the card, the second from the card to the result.
    GoBack();
    EXPECT_EQ(Front(), card);
    GoBack();
    EXPECT_EQ(Front(), "GachaMovie");
    // The result has to be found as it was left, with open cards and no header. The header is one
    // object for the pages together, so one that shows it could leave it standing over the next.
    EXPECT_TRUE(On<GachaMovie>().IsFullOpen());
    EXPECT_FALSE(Header::Instance()->isVisible());
    Picture("after_" + look);

    Tap("btn_OneMoreButton");
    Tap("btn_Button");
    Pay();
    // SeeResult would skip the presentation, and the header must be looked at while it runs.
    WaitUntil([this] { return Front() == "GachaDirection"; });
    EXPECT_FALSE(Header::Instance()->isVisible()) << "over the show";
    SeeResult();
    EXPECT_EQ(Front(), "GachaMovie");
  }
  Tap("btn_CharaIcon");
  Tap("go_PlofileButton");
  GoBack();
  GoBack();
  Tap("btn_BackButton");
  EXPECT_EQ(Front(), "GachaTop");
  EXPECT_TRUE(Header::Instance()->isVisible());
  // The choice of tickets is left once without a draw; the same button must work again afterwards.
  Tap("btn_Buttons/Button", 2);
  GoBack();
  EXPECT_EQ(Front(), "GachaTop");
  Tap("btn_Buttons/Button", 2);
  Tap("btn_Button");
  Pay();
  SeeResult();
  EXPECT_EQ(Front(), "GachaMovie");
  GoBack();
  GoBack();
  EXPECT_EQ(Front(), "HomeTop");
  // One draw before the loop, one in each of its two rounds and one after it make four, so 4 * 10
  // = 40. The choice that was left with GoBack must cost nothing.
  EXPECT_EQ(Tickets(), tickets - 40) << "four draws of ten";
}

TEST_F(GachaTest, GemsPayTheShownPriceOfEachStep) {
  GoTo(steps);
  Picture("step");
  int64_t gems = Gems();
  for (const int32_t price : {300, 400}) {
    Tap("btn_Buttons/Button");
    EXPECT_EQ(Front(), "GachaMoneyShortcut");
    Picture("step_price");
    PayAsAgreed();
    SeeResult();
    // The expected number moves on inside the check, which evaluates its arguments once: 300 less
    // after the first round, 700 less than at the start after the second.
    EXPECT_EQ(Gems(), gems -= price);
    // The page of the bonus lies above the result, so it has to be closed before the back button
    // can be touched.
    if (price == 400) {
      EXPECT_EQ(Front(), "SystemItemGet") << "the second step has a bonus";
      Tap("btn_Button1");
    }
    Tap("btn_BackButton");
  }
  // Steps count from one: with the first and the second paid, the third is next.
  EXPECT_EQ(Gachas().SelectedGacha()->play_infos[0].step_now, 3);
}

// What comes with the draw is told on the page, in the question and when it is there.
TEST_F(GachaTest, ASetShowsItsItemsBeforeItIsPaid) {
  constexpr int32_t stall = 9, lozenge = 4005;
  // Lets days pass without leading the player home. It needs a name, as a temporary would end the
  // hold on this very line.
  const engine::Hold stays = GameManager::KeepFromHome();
  while (!Gachas().GetGachaInfo(stall)) { // it is open for one week of four
    // Six days are fewer than the seven for which it is open, so no opening can be leapt over. The
    // list is fetched after each step because GetGachaInfo knows only what was fetched last.
    PassDays(6);
    Gachas().SendGetGachaList({}, {});
    Settle();
  }
  GoTo(stall);
  Picture("set");
  Tap("btn_SetItemButton");
  Picture("set_items");
  GoBack();
  const int32_t before = ItemManager::GetHaveNum(lozenge, 0);
  Tap("btn_StepupButton/Button");
  EXPECT_TRUE(On<MoneyShortcut>().go_SetItem->IsActive());
  Picture("set_price");
  Pay();
  SeeResult();
  EXPECT_EQ(Front(), "SystemItemGet");
  Picture("set_received");
  // Three more and no other number: items that were booked twice would make six.
  EXPECT_EQ(ItemManager::GetHaveNum(lozenge, 0), before + 3);
}

TEST_F(GachaTest, BoxAndPromiseTakeTheirOwnTickets) {
  for (const int32_t gachaid : {box, promise}) {
    Open<HomeTop>();
    GoTo(gachaid);
    // What follows reads the selected draw. If the page had opened on another one, the test would
    // count the wrong tickets, so it stops here.
    ASSERT_EQ(Gachas().SelectedGacha()->gacha_base.gachaid, gachaid);
    const int32_t own = Gachas().SelectedGacha()->gacha_base.def_pay_typeid;
    const int32_t before = ItemManager::GetHaveNum(own, 0);
    Tap("btn_Buttons/Button");
    Tap("btn_Button");
    Pay();
    SeeResult();
    Picture(gachaid == box ? "box_result" : "promise_result");
    // Asks just for fewer tickets, since the number spent depends on what the choice of tickets
    // proposes.
    EXPECT_LT(ItemManager::GetHaveNum(own, 0), before) << gachaid;
    ASSERT_TRUE(Gachas().result);
    EXPECT_FALSE(Gachas().result->rewards.empty()) << gachaid;
    // The first place shows a thing after a draw from the box, and none after the promise.
    EXPECT_EQ(On<GachaMovie>().lnk_Linkers[0]->cmp_Thing->Object().IsActive(), gachaid == box);
    Tap("btn_BackButton");
    EXPECT_EQ(Front(), "GachaTop");
  }
}

TEST_F(GachaTest, OnlyWhoHasNoTicketFindsTheButtonShut) {
  constexpr int32_t small = 1102; // three of them are one draw
  // Writes the number into the list that the game already holds; nothing is sent. If the item
  // isn't in the list, nothing changes.
  const auto hold = [](int32_t tickets) {
    for (const auto& item : ItemManager::itemInfoList()) {
      if (item->itemid == small) item->num = tickets;
    }
  };
  // Two are too few for a draw but more than none, so the button still leads up to the question
  // for the price.
  hold(2);
  GoTo(box);
  Tap("btn_Buttons/Button");
  Picture("too_few_tickets");
  Tap("btn_Button");
  EXPECT_EQ(Front(), "GachaMoneyShortcut");
  Picture("nothing_to_draw_with");
  BackTo("GachaTop");
  hold(0); // the last ones are gone
  // The count was changed behind the page's back, so the page has to be told before its button can
  // shut.
  On<GachaTop>().UpdatePassEvent();
  Picture("no_ticket");
  Tap("btn_Buttons/Button");
  EXPECT_EQ(Front(), "GachaTop");
}

TEST_F(GachaTest, EachThatIsOpenIsDrawnAfterARefusalAndRemembered) {
  Gachas().SendGetGachaList({}, {});
  Settle();
  std::set<std::string> drawn, remembered;
  // Walks through a copy: after a refused draw the game fetches the list again, which could take
  // the elements away from under the loop.
  for (const GachaManager::Gacha& gacha : std::vector(Gachas().gachaInfos)) {
    drawn.insert(gacha->gacha_base.name);
    DrawAfterRefusal(gacha->gacha_base.gachaid);
  }
  // With an empty list the loop would do nothing and the two sets would be equal all the same.
  // This check keeps the test from passing that way.
  EXPECT_GE(drawn.size(), 6u);
  Gachas().SendGetGachaHistory(0, {}, {});
  Settle();
  for (const proto::GachaHistoryInfo& draw : Gachas().history->histories) remembered.insert(draw.name);
  // Being sets, they ignore order and repetition, but a name missing on either side is found.
  EXPECT_EQ(remembered, drawn);
}

TEST_F(GachaTest, WithoutItsListThePageSaysSo) {
  Refuse("GetGachaList");
  // Changed directly and not by GoTo, because a message and not the page is expected in front.
  PageManager::instance()->mainContext->Change("GachaTop");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Picture("no_list");
  EXPECT_TRUE(On<GachaTop>().go_None->IsActive());
  Open<HomeTop>();
  EXPECT_FALSE(GoTo(ofGems).go_None->IsActive());
}

TEST_F(GachaTest, TheTreasureOfTheDayIsOpenedOnce) {
  Open<HomeTop>(); // which tells the menu of it
  GoTo(daily);
  Picture("treasure");
  Tap("btn_StepupButton/Button");
  EXPECT_EQ(Front(), "GachaNormalConfirmationPopup");
  Refuse("ExecuteGacha");
  Tap("btn_Exec");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  // Adds money, gems and the numbers of all items, so the test needn't know what kind the reward
  // is: with 1000 before and a reward of 50, the sum is 1050 whichever counter has risen. It holds
  // for rewards that one of these counters takes up.
  const auto countAll = [] { // whichever treasure it is
    int64_t sum = UserAccount::instance()->money() + Gems();
    for (const auto& item : ItemManager::itemInfoList()) sum += item->num;
    return sum;
  };
  const int64_t before = countAll();
  // Takes the stored badge out of the question, so that what HasGacha says from here on hangs on
  // the treasure.
  PlayerPrefsWrapper::SetInt("gacha_new_badge", 0);
  EXPECT_TRUE(MenuBadges::HasGacha());
  Tap("btn_StepupButton/Button");
  Tap("btn_Exec");
  WaitUntil([this] { return Front() == "GachaNormalResultPopup"; });
  Picture("treasure_result");
  Tap("btn_Button1");
  ASSERT_EQ(Gachas().result->rewards.size(), 1u);
  EXPECT_EQ(countAll(), before + Gachas().result->rewards[0].num);
  EXPECT_EQ(Front(), "GachaTop");
  Tap("btn_StepupButton/Button");
  EXPECT_EQ(Front(), "GachaTop") << "tomorrow there is another one";
  EXPECT_TRUE(MenuBadges::HasGacha()) << "until home is told anew";
  Open<HomeTop>();
  EXPECT_FALSE(MenuBadges::HasGacha());
}

TEST_F(GachaTest, MedalsAreExchangedOnce) {
  Gachas().SendGetGachaList({}, {});
  Settle();
  constexpr int32_t firstHalf = 2, secondHalf = 4; // of four weeks
  const auto hold = [](int32_t invitations) {
    for (const auto& item : ItemManager::itemInfoList()) {
      if (item->itemid == promiseTicket) item->num = invitations;
    }
  };
  // Without invitations the promise isn't among the open draws, which a check further down relies
  // on.
  hold(0);
  // One of the two is taken to be open, so if the first isn't there the second is opened without
  // asking.
  GoTo(Gachas().GetGachaInfo(firstHalf) ? firstHalf : secondHalf);
  Picture("with_medals");
  Tap("btn_Buttons/Button", 1);
  Tap("btn_Button");
  Pay();
  SeeResult();
  Picture("medals_earned");
  Tap("btn_BackButton");
  Tap("btn_Exchange");
  EXPECT_EQ(Front(), "GachaExchange");
  Picture("exchange");
  TapFor("Attention");
  WaitUntil([this] { return Front() == "SystemBrowser"; });
  Picture("medal_rules");
  GoBack();
  const int32_t tickets = Tickets();
  // Returns a copy, as a lambda without a stated type drops the reference. So the numbers in
  // before stay as they were while the game's own go on changing.
  const auto points = [] { return GachaInfoEx::GetPointShareGachaInfo(Gachas().SelectedGacha())->point_info[0]; };
  const proto::GachaPointInfo before = points();
  Tap("lst_Lineup/btn_Button", 2); // the first one that ten medals buy
  EXPECT_EQ(Front(), "GachaExchangeConfirm");
  Picture("exchange_confirm");
  Refuse("ExecuteGachaPointTrade");
  Tap("btn_Exchange");
  Tap("btn_Button1");
  EXPECT_EQ(Tickets(), tickets);
  // The refusal has left the question open, so the same button is touched again and now has to get
  // exactly one ticket.
  Tap("btn_Exchange");
  Settle();
  EXPECT_EQ(Front(), "GachaExchange");
  EXPECT_EQ(Tickets(), tickets + 1);
  EXPECT_EQ(points().point, before.point - before.lineups[2].price);
  EXPECT_EQ(points().lineups[2].remain_num, before.lineups[2].remain_num - 1);
  Picture("exchanged");
  EXPECT_FALSE(Gachas().GetGachaInfo(promise));
  hold(1); // as if it had been among what was exchanged
  GoBack();
  EXPECT_TRUE(Gachas().GetGachaInfo(promise));
  Tap("btn_Exchange");

  constexpr int32_t rare = 100500101;
  // Stands for an exchange that yields a card: the reward is put in place first, then the page on
  // top gets the event that starts the presentation.
  Gachas().pointExchangeReward = {.type = RewardType::BattleCard, .id = rare, .num = 1};
  PageManager::instance()->GetTopPage()->SendEvent("ToCharaGetDirection", rare);
  // isValid comes first, so that the instance is asked only when there is one.
  WaitUntil([] { return GachaDirectionSp::isValid() && GachaDirectionSp::instance()->isPlaying(); });
  PassSeconds(1);
  Picture("card_for_medals");
  EXPECT_EQ(UISystemManager::instance()->blockers->colorFade.target, 0) << "the dialog is hidden with its dark sheet";
  TapUntil("btn_Next", [this] { return Front() == "GachaExchange"; });

  Open<GachaHistory>([] {
    // The page is changed in the callback, once the history has come, so that it opens with its
    // lines at hand.
    Gachas().SendGetGachaHistory(
        0, {&Gachas(), [](auto) { PageManager::instance()->mainContext->Change("GachaHistory"); }}, {});
  });
  Picture("history");
  Tap("lst_Items/btn_Button");
  EXPECT_EQ(Front(), "GachaHistoryItemsGet");
  Picture("history_cards");
  GoBack();
  EXPECT_EQ(Front(), "GachaHistory");
  Visitor::Send("home"); // who could open one draw after the other
  WaitUntil([this] { return Front() == "HomeTop"; });
}

TEST_F(GachaTest, APaidDrawIsThereAfterTheGameHasEnded) {
  GoTo(ofGems);
  const int32_t tickets = Tickets();
  Tap("btn_Buttons/Button", 2);
  Tap("btn_Button");
  Requests();
  HangUp("ExecuteGacha", 1);
  // Posted to the dialog, since the test has to act as soon as the request is out and mustn't
  // follow the draw to its result.
  PageManager::instance()->mainContext->TopPage()->PostEvent("[YES]");
  std::string asked;
  // Requests() hands out what has come since it was last asked, so the pieces are gathered until
  // the name is among them.
  WaitUntil([&] { return (asked += Requests()).find("ExecuteGacha") != std::string::npos; });
  LoseSession();
  // Until the items are loaded again, a count of tickets would tell nothing about the draw.
  PlayUntil([] { return ItemManager::itemInfoList().Count() > 0; });
  EXPECT_EQ(Tickets(), tickets - 10);
  PlayUntil([this] { return Front() == "HomeTop"; });
  Settle();
  Gachas().SendGetGachaHistory(0, {}, {});
  WaitUntil([] { return Gachas().history != nullptr; });
  ASSERT_TRUE(Gachas().history);
  ASSERT_EQ(Gachas().history->histories.size(), 1u);
  EXPECT_EQ(Gachas().history->histories[0].rewards.size(), 10u);
}

TEST_F(GachaTest, WhatIsOpenedWhileTheListGlidesIsAboutTheOneThatWasShown) {
  Gachas().SendGetGachaList({}, {});
  Settle();
  constexpr int32_t firstHalf = 2, secondHalf = 4; // of four weeks: they have medals
  const GachaTop& page = GoTo(Gachas().GetGachaInfo(firstHalf) ? firstHalf : secondHalf);
  const int32_t shown = Gachas().selectGachaIndex;
  // Sends the list to a neighbour that surely exists: from 3 to 2, from 0 to 1. There is no Settle
  // before the next touch, so it comes while the list is moving.
  page.lst_GachaList->FocusIndex(shown > 0 ? shown - 1 : shown + 1, false);
  Tap("btn_Exchange");
  EXPECT_EQ(Front(), "GachaExchange");
  EXPECT_EQ(Gachas().selectGachaIndex, shown);
}

TEST_F(GachaTest, AHeldKeyCountsOn) {
  GoTo(promise);
  Tap("btn_Buttons/Button");
  const auto& row = *On<GachaTicketSelect>().Object().GetBelow<GachaTicketSelectListItem>();
  const int32_t most = row.execNum();
  // From 2 a single step down would already reach 1. From 3 on, only a key that goes on counting
  // gets to the end.
  ASSERT_GT(most, 2);
  // Minus comes first because the row opens at its highest number: it goes down to 1, and Plus
  // then has the whole way up again.
  for (const auto& [key, end] : {std::pair("btn_Minus", 1), {"btn_Plus", most}}) {
    const engine::Vector2 place = Visitor::PlacesOf(key).at(0);
    engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, place);
    PassSeconds(2);
    engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, place);
    Settle();
    EXPECT_EQ(row.execNum(), end) << key;
  }
  Picture("tickets_chosen");
}
