/*
 * Checks how the store of the player's data follows the server's replies and whom it tells. Each
 * reply carries changes by kind of record; the store applies them and calls the hooks of the
 * managers that have entered. One object stands in for all managers and writes down what it hears,
 * so both the order of the calls and the state of the store during a call can be compared.
 * PlayerList is also tested on its own against a plain vector.
 */
#include <random>

#include "PlayerDataTest.h"
#include "core/collections/Dictionary.h"
#include "data/player/PlayerDataHooks.h"
#include "records/player/Items.h"
#include "records/player/Story.h"
#include "records/player/User.h"

using testing::ElementsAre;

namespace {

using PlayerStoreTest = PlayerDataTest;

// Writes each record as type/param=num in the order of the list, so a changed order fails as well
// as a wrong number.
std::string Money() {
  std::string all;
  for (const auto& money : DiffResultDataManagerGen::Current().user_money()) {
    all +=
        std::to_string(int(money->type)) + "/" + std::to_string(money->param) + "=" + std::to_string(money->num) + " ";
  }
  return all;
}

// Stands in for every manager that hears of the player's data.
struct Managers : engine::Tracked {
  using Text = std::string;

  // Notes the call first and then runs whenHeard, which lets a test change the world in the middle
  // of a reply.
  void Hear(const Text& what) {
    heard.push_back(what);
    if (whenHeard) whenHeard();
  }
  void OnDiffUserReceive(const proto::DiffUser&) { Hear("user"); }
  void OnDiffUserNameReceive(const proto::DiffUserName&) { Hear("name"); }
  void OnDiffUserCardReceive(const proto::DiffUserAssistCard&) { Hear("assist cards"); }
  void OnDiffUserCardReceive(const proto::DiffUserBattleCard&) { Hear("battle cards"); }
  void OnModifyUserDeck(proto::UserDeckInfo&) { Hear("decks"); }
  void OnDiffEventTopCacheReceive() { Hear("events"); }
  void OnDiffUserMissionReceive(const proto::DiffUserMission&) { Hear("missions"); }
  // Counts the changed records but not the deleted ones, so a reply that only deletes gives "money
  // 0".
  void OnDiffUserMoneyReceive(const proto::DiffUserMoney& diff) { Hear("money " + std::to_string(diff.modify.size())); }
  // Reads the store during the call, which shows that the list has already changed by then.
  void OnDiffUserMoneyReceive() { Hear("cards: money " + Money()); }
  void OnDiffUserStatusReceive(const proto::DiffUserStatus&) { Hear("status"); }
  void OnDiffUserStatusReceive() { Hear("cards: status"); }
  void OnDiffUserPresentBoxCountCacheReceive(const proto::DiffUserPresentBoxCountCache&) { Hear("presents"); }
  void OnDiffUserRecordReceive(const proto::DiffUserRecord&) { Hear("records"); }
  void OnDiffUserPlayBattleContentReceive(const proto::DiffUserPlayBattleContent&) { Hear("battles"); }
  void OnDiffUserItemReceive(const proto::DiffUserItem&) { Hear("items"); }
  void OnDiffContentMaintenanceCacheInfoReceive(const proto::DiffContentMaintenanceCache&) { Hear("maintenance"); }
  void OnDiffUserCardUniqueSkilltagReceive(const proto::DiffUserCardUniqueSkilltag&) { Hear("tags"); }
  void OnDiffUserOfficeWorkReceive(const proto::DiffUserOfficeWork&) { Hear("office"); }

  // Without an old record the text says "new", as in "rank new to 1". The field is a pointer to a
  // member, and the cast lets it be an enumeration too.
  template <class Record>
  void HearChange(const Text& what, const std::shared_ptr<Record>& old, auto field, const Record& modify) {
    Hear(what + " " + (old ? std::to_string(int((*old).*field)) : "new") + " to " + std::to_string(int(modify.*field)));
  }
  void OnModifyUserStatus(auto& old, auto& modify) { HearChange("rank", old, &proto::UserStatusInfo::rank, *modify); }
  void OnModifyUserTutorial(auto&, auto&) { Hear("tutorial"); }
  void OnModifyUserDevice(auto&, auto&) { Hear("device"); }
  void OnUpdateUserStoryInfo(auto& old, auto& modify) {
    HearChange("story", old, &proto::UserStoryInfo::state, *modify);
  }
  void OnAddUserStoryInfo(auto& modify, bool) { Hear("new story " + std::to_string(modify->storyid)); }
  void OnDiffUserCharaReceive(auto& modify) { Hear("character rank " + std::to_string(modify->chara_rank)); }
  void OnUpdateUserLimitedPointInfoList(auto&, auto&) { Hear("shop: points"); }
  void OnDiffUserLimitedPointReceive(auto&, auto&) { Hear("co-op: points"); }
  void ClearAddedStory() { Hear("synced"); }
  void OnUserRankMaxInfoReceive() { Hear("rank maxima"); }
  void SetInstantGuildJoinInfo(auto&) { Hear("instant guilds"); }

  // Empties the list, so each check sees only what was heard since the one before.
  std::vector<std::string> Take() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;
  std::function<void()> whenHeard;
  // Not heard as a call: the store's hooks write a character's former experience here.
  Kavik::Collections::Dictionary<int32_t, int32_t> prevCPDic;
  Kavik::Collections::Dictionary<int64_t, int32_t> prevAssistExpDic, prevBattleExpDic;
};

// Enters the same object once for each manager type given, as if it were all of them.
template <class... Manager>
void Enter(Managers& managers) {
  (PlayerDataHooks::Enter<Manager>(&managers), ...);
}

} // namespace

TEST_F(PlayerStoreTest, ListsFollowTheServer) {
  Login();
  // The cases build on each other: each starts from the list that the one before has left. Type
  // and param together are the key. A known key keeps its place and a new one goes to the end.
  // Deleting what isn't there changes nothing. Within a reply changes come before deletions, so
  // type 8 is added and removed again at once.
  struct Case {
    std::string diff, money;
  } cases[] = {
      {R"("modify":[{"type":24,"param":0,"num":5},{"type":24,"param":1,"num":6},{"type":26,"num":7}])",
       "24/0=5 24/1=6 26/0=7 "},
      {R"("modify":[{"type":24,"param":1,"num":60}])", "24/0=5 24/1=60 26/0=7 "},
      {R"("del":[{"type":26,"param":1},{"type":24,"param":0},{"type":24,"param":0}])", "24/1=60 26/0=7 "},
      {R"("modify":[{"type":9,"num":1},{"type":9,"num":2},{"type":8,"num":3}],"del":[{"type":24,"param":1},{"type":8}])",
       "26/0=7 9/0=2 "},
      {"", "26/0=7 9/0=2 "},
  };
  for (const Case& wanted : cases) {
    // The second entry with type 99 must have no effect: of the entries for a kind only the first
    // counts.
    Receive("\"user_money\":[{" + wanted.diff + R"(},{"modify":[{"type":99}]}])");
    EXPECT_EQ(Money(), wanted.money) << wanted.diff;
  }
  EXPECT_EQ(Player().user_money().FindIndexByKeys(RewardType(9), 0), 1);
  EXPECT_EQ(Player().user_money().Find(RewardType(9), 1), nullptr);

  EXPECT_EQ(Player().user(), nullptr);
  // For a single record the first change counts, so the user is 3 and not 4.
  Receive(R"("user":[{"modify":[{"userid":3},{"userid":4}]}],"user_deck_type":[{"modify":[{"deck_type":2}]}])");
  const auto before = Player().user();
  Receive(R"("user":[{"modify":[]}],"user_deck_type":[{"del":[2]}])");
  // Compares the pointers: with no change in the reply, the record isn't even replaced.
  EXPECT_EQ(Player().user(), before);
  EXPECT_EQ(Player().user_deck_type().Count(), 0);
  // A change puts a new record in place of the old one instead of writing into it.
  Receive(R"("user":[{"modify":[{"userid":5}]}])");
  EXPECT_EQ(before->userid, 3) << "who keeps a record keeps it as it was";
  EXPECT_EQ(Player().user()->userid, 5);
}

// Runs the list beside a vector that is searched from the start each time. Removing an entry moves
// all later ones, so an index kept from before would soon differ.
TEST_F(PlayerStoreTest, LookUpsHoldThroughAllChanges) {
  PlayerList<proto::UserItemInfo> list;
  std::vector<int64_t> model;
  // The fixed seed repeats the same run each time.
  std::mt19937 random(7);
  for (int i = 0; i < 3000; i++) {
    // With 200 possible keys, each turns up about 15 times in 3000 rounds, so keys are added,
    // found and removed over and over.
    const int64_t key = random() % 200 - 100;
    const auto at = std::find(model.begin(), model.end(), key);
    const int index = at == model.end() ? -1 : int(at - model.begin());
    ASSERT_EQ(list.FindIndexByKeys(key), index);
    if (index < 0) {
      list.Add(std::make_shared<proto::UserItemInfo>(proto::UserItemInfo{.uniqid = key}));
      model.push_back(key);
    } else if (random() % 2) {
      // Half of the known keys are removed, and the others keep their order.
      EXPECT_EQ(list.RemoveAt(index)->uniqid, key);
      model.erase(at);
    }
  }
  ASSERT_EQ(list.Count(), int(model.size()));
  for (int i = 0; i < list.Count(); i++) EXPECT_EQ(list[i]->uniqid, model[i]);
}

TEST_F(PlayerStoreTest, ManagersHearInTheOrderOfTheTable) {
  // Optional, so that the managers can be destroyed before the test ends.
  std::optional<Managers> managers(std::in_place);
  Enter<CardManager, CoopManager, ShopManager, StoryManager, UserAccount, DeckManager, MissionManager, GuildManager,
        LimitedPvpManager, MaintenanceManager, SkillTagManager, OfficeWorkManager, TutorialManager>(*managers);

  Login();
  EXPECT_THAT(managers->Take(), ElementsAre("synced"));
  // The kinds are given in another order than they are heard in. New characters, new points and a
  // new story in state 1 are stored without a word; story 2 is told of because it is in state 2.
  Receive(R"("user_status":[{"modify":[{"rank":1}]}],"user_money":[{"modify":[{"type":24,"num":5}]}],
    "user_limited_point":[{"modify":[{"type":1}]}],"user_chara":[{"modify":[{"charaid":7,"chara_rank":1,"chara_exp":10}]}],
    "user_story":[{"modify":[{"storyid":1,"state":1},{"storyid":2,"state":2}]}],"content_maintenance_cache":[{}])");
  EXPECT_THAT(managers->Take(), ElementsAre("maintenance", "money 1", "cards: money 24/0=5 ", "rank new to 1", "status",
                                            "cards: status", "new story 2"));

  // The character changes twice, but its rank rises only with the first change, so it is heard
  // once. Points are told of now that an old record exists.
  Receive(R"("user_status":[{"modify":[{"rank":2}]}],"user_limited_point":[{"modify":[{"type":1}]}],
    "user_chara":[{"modify":[{"charaid":7,"chara_rank":2,"chara_exp":30},{"charaid":7,"chara_rank":2,"chara_exp":40}]}],
    "user_story":[{"modify":[{"storyid":1,"state":2}]}],"user_money":[{"del":[{"type":24}]}])");
  EXPECT_THAT(managers->Take(), ElementsAre("character rank 2", "shop: points", "co-op: points", "money 0",
                                            "cards: money ", "rank 1 to 2", "status", "cards: status", "story 1 to 2"));
  // Experience went from 10 to 30 to 40; what remains is the value before the last change.
  EXPECT_EQ(managers->prevCPDic.Item(7), 30);

  std::string deleted;
  // The story is already out of the list when this is called, hence the 1 added to the count.
  PlayerDataHooks::Deleted<proto::UserStoryInfo>::Enter(0, &*managers, [&](const auto& story) {
    deleted += std::to_string(story->storyid) + " of " + std::to_string(Player().user_story().Count() + 1);
  });
  Receive(R"("user_story":[{"del":[1]}])");
  EXPECT_EQ(deleted, "1 of 2");

  // The hooks must not reach the managers once they are gone, while the records still change.
  managers.reset();
  Receive(R"("user_story":[{"del":[2]}],"user_status":[{"modify":[{"rank":3}]}])");
  EXPECT_EQ(Player().user_status()->rank, 3);
}

TEST_F(PlayerStoreTest, MayEndWhileItTellsOfAChange) {
  Login();
  Managers managers;
  Enter<StoryManager>(managers);
  // Drops the store from within the first call it makes.
  managers.whenHeard = [] { Network::isoc()->DiffMgr = nullptr; };
  Receive(R"("user_story":[{"modify":[{"storyid":1,"state":2},{"storyid":2,"state":2}],"del":[1]}])");
  // The rest of the reply is still worked through, so the second story is heard as well.
  EXPECT_THAT(managers.Take(), ElementsAre("new story 1", "new story 2"));
  EXPECT_FALSE(DiffResultDataManagerGen::isValid());
  // Without a store, Current still answers, with empty lists.
  EXPECT_EQ(DiffResultDataManagerGen::Current().user_story().Count(), 0);
}
