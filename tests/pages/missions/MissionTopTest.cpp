/*
 * Drives the mission page: collecting rewards, following missions to their places, changing tabs
 * and events, and coming back to the same rows. What the page shows is compared with the player's
 * records in DiffResultDataManagerGen, which change with the server's answers. MissionManager
 * holds the chosen event, counted by its place in the display, by an id or by an event index, and
 * converts between them. Where a test sends a request itself, it lets it settle before it goes on.
 * One test does without pages and checks the progress of a board of points by numbers alone.
 */
#include <set>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/MissionTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/PageHistoryDataManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "pages/home/Option.h"
#include "pages/missions/MissionTop.h"
#include "records/methods/Cards.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

struct MissionTopTest : PageTest {
  // Counts all missions of the player, whatever tab is open. Clear means done with the reward
  // still waiting, Received that it has been taken.
  static size_t Count(MissionState state) {
    return size_t(std::ranges::count_if(DiffResultDataManagerGen::Current().user_mission(),
                                        [state](const auto& mission) { return mission->state == state; }));
  }
};

TEST_F(MissionTopTest, RewardsAreReceivedOneByOneAndTogether) {
  auto& page = Open<MissionTop>();
  Picture("missions");
  const size_t received = Count(MissionState::Received), waiting = Count(MissionState::Clear);
  ASSERT_GT(waiting, 1u);
  // The refusal holds for one request: the first touch ends in a message and changes no mission,
  // the same touch afterwards succeeds.
  Refuse("ReceiveMissionReward");
  Tap("btn_GetBtn");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Count(MissionState::Received), received);

  Tap("btn_GetBtn");
  Picture("received");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "MissionTop_Quorin");
  EXPECT_EQ(Count(MissionState::Received), received + 1);
  Tap("tgl_MissionTabs", 1);
  // Kept as a number, because the list itself shrinks when the rewards of this tab are taken.
  const size_t shown = page.missions().size();
  Tap("btn_GetItemsBtn");
  Picture("received_all");
  TapFor("OpenItemSimpleDetail");
  EXPECT_EQ(Front(), "CommonItemSimpleDetail");
  Picture("received_detail");
  GoBack();
  EXPECT_EQ(Front(), "SystemItemsGet") << "the list stays until it is read";
  Tap("btn_Button1");
  EXPECT_LT(page.missions().size(), shown);
  EXPECT_GT(Count(MissionState::Received), received + 1);
  Picture("afterwards");
}

TEST_F(MissionTopTest, AMissionLeadsToItsQuests) {
  HaveBeenHome();
  Open<MissionTop>();
  // As long as rewards wait, the first button would collect one. With all of them taken it leads
  // to a quest instead.
  Tap("btn_GetItemsBtn");
  Tap("btn_Button1");
  Tap("btn_GetBtn"); // "win three quests" stands first now
  EXPECT_EQ(Front(), "QuestSelectTop");
  // The way back from the quests skips the mission page and ends at home.
  GoBack();
  EXPECT_EQ(Front(), "HomeTop");
}

// Who looks for something is led back to it after the battle.
TEST_F(MissionTopTest, AMissionsWayKeepsTheDetourOnWhichThePlayerIs) {
  HaveBeenHome();
  PageHistoryDataManager& detours = *PageHistoryDataManager::instance();
  for (const auto& [from, isKept] : {std::pair("HomeTop", false), std::pair("CharacterDetailTop_Quorin", true)}) {
    SCOPED_TRACE(from);
    PageHistory& history = PageManager::instance()->mainContext->history;
    history.Clear();
    history.Push("HomeTop");
    // The two rounds differ in this entry alone. Without the card's page in the history the player
    // is on no detour, and the one recorded below has to be dropped on the way to the quests.
    if (isKept) history.Push(from);
    detours.AddCharaDetailHistoryData({.selectCharaID = 1}, history);
    constexpr int32_t winThreeQuests = 100000002;
    Open<MissionTop>();
    // The button is found by its mission's id, so it doesn't matter in which row the mission
    // stands.
    TapFor("Exec", winThreeQuests);
    ASSERT_EQ(Front(), "QuestSelectTop");
    EXPECT_EQ(detours.isExistHistory(), isKept);
  }
}

TEST_F(MissionTopTest, EachMissionLeadsToItsPlaceAndFromThereHome) {
  HaveBeenHome();
  std::set<std::pair<ContentType, std::string>> seen;
  const auto& missions = DiffResultDataManagerGen::Current().user_mission();
  // Goes through a copy, since the visits may change the player's missions while the loop runs.
  for (const auto& mission : std::vector(missions.begin(), missions.end())) {
    const auto row = MissionContainer::Find(mission->missionid);
    const auto [place, id, isOpen, event] = MissionManager::GetDestination(&*row);
    // One mission for each destination is enough. Those without a place are sorted out first, so
    // they don't take up an entry in the set.
    if (place.empty() || !seen.emplace(row->contentType, row->content_param1).second) continue;
    SCOPED_TRACE(row->desc);
    Open<HomeTop>();
    Open<MissionTop>().PostEvent("Exec", row->key);
    Settle();
    if (isOpen) {
      // Looks through the whole context and not just at the front, where an explanation or a
      // dialog may lie above the place. The arena may show its top page instead of the place
      // named.
      const bool isThere = PageManager::instance()->mainContext->FindPage(place);
      EXPECT_TRUE(isThere || (row->contentType == ContentType::Arena && Front() == "ArenaTop")) << Front();
    } else {
      EXPECT_EQ(Front(), "SystemMessageBelt") << "it tells what opens its place";
    }
    Picture("mission_" + std::to_string(row->key));
    for (int step = 0; step < 12 && Front() != "HomeTop"; step++) GoBack(); // first visits are explained
    EXPECT_EQ(Front(), "HomeTop");
  }
  // Guards against a loop that skips nearly everything and passes without having checked much.
  EXPECT_GT(seen.size(), 15u);
}

TEST_F(MissionTopTest, EachEventShowsItsMissions) {
  auto& page = Open<MissionTop>();
  const int32_t events = MissionManager::instance()->missionEventCount();
  ASSERT_GT(events, 2);
  int32_t panel = 0;
  // Places in the display count from 1, with the passes after the events: three events and one
  // pass would give 1 to 4.
  for (int32_t display = 1; display <= events + MissionManager::CountMissionPassCacheInfo(); display++) {
    TapFor("Change", MissionManager::instance()->GetDisplayId(display));
    EXPECT_EQ(MissionManager::instance()->displayIndex(), display);
    EXPECT_FALSE(page.missions().empty()) << display;
    Picture("event_" + std::to_string(display));
    // The place in the display and the event's index are different counts, so it is converted
    // before its type is asked for. The place of the panel event is kept for the second half.
    const int32_t event = MissionManager::instance()->ToEventIndex(display);
    if (MissionManager::instance()->GetZunEventType(event) == ZunEventType::PanelMission) panel = display;
  }
  TapFor("Change", MissionManager::instance()->GetDisplayId(panel));
  Tap("btn_PanelMissionGetItemsBtn");
  EXPECT_EQ(Front(), "MissionTop_Quorin") << "nothing is done yet";

  constexpr int32_t plainRune = 4, raiseThree = 1000100107;
  // Fulfils the mission raiseThree, so that the same button which did nothing before now has a
  // reward to give.
  SocialsvProtoGen::Send(proto::RankupRuneSendData{plainRune, 3, {}}, {});
  Settle();
  Tap("btn_PanelMissionGetItemsBtn");
  Picture("panel");
  Tap("btn_Button1");
  EXPECT_EQ(DiffResultDataManagerGen::Current().user_mission().Find(raiseThree)->state, MissionState::Received);
}

TEST_F(MissionTopTest, ATabShowsItsOwnMissions) {
  auto& page = Open<MissionTop>();
  // A copy and not a reference, or the list would be compared with itself after the tab has
  // changed.
  const auto first = page.missions();
  Tap("tgl_MissionTabs", 1);
  EXPECT_NE(page.missions(), first);
  Picture("tab");
  Tap("tgl_MissionTabs", 0);
  EXPECT_EQ(page.missions(), first);
}

// Rows show one reward after another with the same icon.
TEST_F(MissionTopTest, ACardHasNoNumberOfTheRewardBeforeIt) {
  const auto& page = Open<MissionTop>();
  // One icon is used for both rewards, as a row does when it is filled anew. The number drawn for
  // 2000 of Money has to go when a single card follows.
  Icon& icon = *page.lst_MissionList->Object().GetBelow<Icon>();
  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::Money, .num = 2000});
  EXPECT_TRUE(Icon::IsDraw(icon.num.Get()));
  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::BattleCard, .id = 100100101, .num = 1});
  EXPECT_FALSE(Icon::IsDraw(icon.num.Get()));
}

TEST_F(MissionTopTest, APassThatIsBoughtMeanwhileGetsItsRow) {
  constexpr int32_t seasonPass = 2;
  const auto pass = DiffResultDataManagerGen::Current().user_purchase_item().Find(seasonPass);
  // Lets the pass end long ago by changing the player's record itself, and keeps the true end to
  // put it back later.
  const auto end = std::exchange(pass->limit_time, {1});
  auto& page = Open<MissionTop>();
  const int32_t events = MissionManager::instance()->missionEventCount();
  EXPECT_EQ(page.lst_EventList->settings.itemCount, 1 + events);
  TapFor("Change", MissionManager::instance()->GetDisplayId(events));
  // The row of the pass is added while an event is chosen. The choice has to stay with that event
  // although the list has grown by one.
  const int32_t chosen = MissionManager::instance()->displayId;
  pass->limit_time = end;
  page.UpdatePassEvent(); // as the shop tells it
  Settle();
  EXPECT_EQ(page.lst_EventList->settings.itemCount, 2 + events);
  EXPECT_EQ(MissionManager::instance()->displayId, chosen);
  Picture("pass");
}

TEST_F(MissionTopTest, ThePictureOfAPassLeadsToWhereItIsSold) {
  const MissionManager& missions = *MissionManager::instance();
  Open<MissionTop>();
  // Looks for the first event whose points are counted in total. The search has no other end, so
  // the player must have one.
  int32_t event = 0;
  while (missions.GetZunEventType(event) != ZunEventType::UiMissionTotal) event++;
  TapFor("Change", missions.GetEventData(event)->ui_cache.event_info.eventid);
  Tap("btn_PointTotalMissionBanner");
  ASSERT_EQ(Front(), "PurchaseShopTop");
  Picture("pass_sold");
  const auto texts = PageManager::instance()->GetTopPage()->Object().GetAllBelow<engine::Text>();
  EXPECT_EQ(std::ranges::count(texts, "しずくの通行証", &engine::Text::GetText), 1);
}

TEST_F(MissionTopTest, TheSameMissionsAreInSightAfterALookElsewhere) {
  // Tells which mission is uppermost: the content's position, negated, is how far the list is
  // scrolled, and the list turns that into an index. The page is looked up at each call, because
  // it may have been opened anew in between.
  const auto first = [this] {
    const DynamicList& list = *On<MissionTop>().lst_MissionList;
    const int index = list.GetContentItemIndex(-list.content->AnchoredPosition());
    return On<MissionTop>().missions().at(size_t(index))->missionid;
  };
  const MissionManager::Missions& missions = Open<MissionTop>().missions();
  Tap("tgl_MissionTabs", 1);
  On<MissionTop>().lst_MissionList->FocusIndex(4, true);
  Settle();
  const int32_t seen = missions.at(4)->missionid;
  // Makes sure that the list really stands at its fifth row. Otherwise the comparisons below could
  // hold for a list that was never scrolled.
  ASSERT_EQ(first(), seen);
  // The first way leads over a card to a further page and takes two steps back. The options follow
  // as a shorter way.
  On<MissionTop>().PostEvent("ToCharaDetail", 100100101);
  Settle();
  Tap("go_PlofileButton");
  EXPECT_EQ(Front(), "RoomCharaDetail");
  GoBack();
  GoBack();
  ASSERT_EQ(Front(), "MissionTop_Quorin");
  EXPECT_EQ(first(), seen);
  Open<Option>();
  GoBack();
  ASSERT_EQ(Front(), "MissionTop_Quorin");
  EXPECT_EQ(first(), seen);

  On<MissionTop>().PostEvent("ToCharaDetail", 100100101);
  Settle();
  Open<Option>();
  PageManager::instance()->mainContext->history.Clear(); // a battle, to which the card leads, begins a new way
  Open<MissionTop>();
  GoBack();
  ASSERT_EQ(Front(), "MissionTop_Quorin") << "below the card";
  EXPECT_EQ(first(), seen);
  Tap("tgl_MissionTabs", 0);
  EXPECT_EQ(first(), On<MissionTop>().missions().front()->missionid) << "another list begins at its beginning";
}

TEST(PointTotalBoard, TellsHowFarTheNextRewardIs) {
  const auto steps = [](std::vector<std::tuple<MissionState, int64_t, int64_t>> all) {
    MissionManager::Missions missions;
    for (const auto& [state, num, max] : all) {
      missions.push_back(std::make_shared<proto::UserMissionInfo>(
          proto::UserMissionInfo{.state = state, .num = num, .num_max = max, .rewards = {}}));
    }
    return missions;
  };
  using enum MissionState;
  // The first step was reached at 100 and the next needs 300. With 150 there are 150 - 100 = 50 of
  // 300 - 100 = 200 done, a quarter. The third step is open too, but doesn't count yet.
  const auto second = steps({{Received, 100, 100}, {Open, 150, 300}, {Open, 150, 300}});
  const auto progress = PointTotalBoard::ProgressOf(second);
  EXPECT_EQ(std::tuple(progress.reached, progress.amount, progress.span), std::tuple(1, 50, 200));
  EXPECT_FLOAT_EQ(progress.share(), .25f);
  EXPECT_TRUE(PointTotalBoard::ProgressOf(steps({{Received, 1, 1}})).isComplete);
  // The span is 0 here, and the share has to be 0 as well instead of the result of a division by
  // zero.
  EXPECT_EQ(PointTotalBoard::ProgressOf(steps({{Open, 0, 0}})).share(), 0) << "nothing to be reached";
}

TEST_F(MissionTopTest, WhatYesterdayBroughtIsGoneOnceItIsRefused) {
  constexpr int32_t mira = 100100101, bread = 4001; // which a mission of the day asks for
  SocialsvProtoGen::Send(proto::UseCharaPresentItemSendData{mira, bread, 1}, {});
  Settle();
  const auto& page = Open<MissionTop>();
  // Missions for logging in are left out: the new day may fulfil them at once, and they would look
  // like rewards left over from yesterday.
  const auto isToGet = [](const MissionManager::Mission& mission) {
    const RecordCountType counted = MissionContainer::Find(mission->missionid)->completeCountrecordCountType1;
    const bool isLogin = counted == RecordCountType::DailyLogin || counted == RecordCountType::DailyLoginHourAfter18;
    return mission->state == MissionState::Clear && !isLogin;
  };
  const auto yesterdays = std::ranges::find_if(page.missions(), isToGet);
  ASSERT_NE(yesterdays, page.missions().end());
  // The page still shows the old list, so the touch below asks for a reward of the day before. The
  // refusal has to bring a list in which it no longer waits.
  PassDays(1);
  TapFor("Get", (*yesterdays)->missionid);
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_TRUE(std::ranges::none_of(page.missions(), isToGet));
}

// Begins with a new player, for whom places are still shut that the other tests find open.
struct NewcomersMissionsTest : PageTest {
  NewcomersMissionsTest() : PageTest(Player::New) {}
};

TEST_F(NewcomersMissionsTest, AWayToWhatIsStillShutTellsWhatOpensIt) {
  HaveBeenHome();
  constexpr int32_t strengthenRunes = 390010106;
  Open<HomeTop>();
  Open<MissionTop>().PostEvent("Exec", strengthenRunes);
  Settle();
  EXPECT_EQ(Front(), "SystemMessageBelt");
}

} // namespace
