/*
 * Checks the dialogs and small displays that tell of rewards, skill tags, notices and enemies. The
 * reward tests open a page with an event that carries texts, objects and the rewards, and then
 * read its labels and warnings. Names come from small tables made for the tests. The notice has a
 * fixture of its own, since its course depends on two timed motions and on when it is skipped.
 */
#include "assets/load/AssetLoadManager.h"
#include "cards/info/SkillTagData.h"
#include "data/tables/ItemTables.h"
#include "data/tables/OfficeTables.h"
#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "game/rewards/RewardManager.h"
#include "records/Results.h"
#include "records/data/Battle.h"
#include "settings/GlobalSettings.h"
#include "shared/cards/CommonSkillTagDetail.h"
#include "shared/dialogs/CommonItemGet.h"
#include "shared/dialogs/CommonItemsGet.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/icons/EnemyThumbnail.h"
#include "shared/icons/Icon.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/LongDownableButton.h"

namespace {

using cache::RewardCommon;

TEST(CommonItemsGet, AddsUpWhatIsTheSameAndKeepsEachMessage) {
  // Both entries of item 5 add up to 2 + 3 = 5 and keep the first message, "a". The ExpCharaUnique
  // reward is left out in either mode, together with its message, so "d" stays with item 6.
  const std::vector<RewardCommon> rewards = {{.type = RewardType::Item, .id = 5, .num = 2},
                                             {.type = RewardType::ExpCharaUnique, .id = 1, .num = 9},
                                             {.type = RewardType::Item, .id = 5, .num = 3},
                                             {.type = RewardType::Item, .id = 6, .num = 1}};
  const std::vector<std::string> messages = {"a", "b", "c", "d"};
  const auto list = [&](bool isCollectItems) {
    std::string text;
    for (const auto& [reward, message] : CommonItemsGet::Collect(rewards, messages, isCollectItems)) {
      text += std::to_string(reward.id) + "x" + std::to_string(reward.num) + message + " ";
    }
    return text;
  };
  EXPECT_EQ(list(true), "5x5a 6x1d ");
  // A second call would count too much if the first had added into the caller's rewards.
  EXPECT_EQ(list(true), "5x5a 6x1d ") << "the given rewards stay as they were";
  EXPECT_EQ(list(false), "5x2a 5x3c 6x1d ");
}

struct RewardDialogsTest : PageDesk {
  template <class T>
  T& Open(const std::string& name, std::vector<engine::Value> objects, GotRewards given = {}) {
    // The page takes the name of its class, so one name serves to define, open and find it.
    Define("System", {.name = name, .className = name, .noHistory = true});
    PageEvent* ev = PageEvent::Get();
    ev->strings.SetArray({"message"});
    ev->objects.SetArray(objects);
    ev->Give(std::move(given));
    Context("System").Change(name, ev);
    PageEvent::Release(ev);
    Settle();
    return *Context("System").FindPage<T>();
  }

  // item_num puts name and number together, and row 7 of reward_type names PaypointFree, a reward
  // that has no entry among the items.
  const TableMaker<StringContainer> texts{"string", "group,key,text\nitem_num,1,{0} ×{1}\nreward_type,7,星の宝石\n"};
  const TableMaker<ItemContainer> items{"item", "key,name\n5,赤い実\n"};
  // Comes before the components, which are added to it as the following members are built.
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  GlobalSettings& settings = main.Add<GlobalSettings>();
  AssetLoadManager& assets = main.Add<AssetLoadManager>(); // it has no pictures
  RewardManager& rewards = main.Add<RewardManager>();
};

TEST_F(RewardDialogsTest, NamesTheRewardAndWarns) {
  auto& dialog = Open<CommonItemGet>("CommonItemGet", {"title"},
                                     {.rewards = {{.type = RewardType::PaypointFree, .num = 300}},
                                      .flags = {.isPlayerLvMaxWarn = true, .isGachaBonus = true}});
  EXPECT_EQ(dialog.txt_ItemName->GetText(), "星の宝石 ×300");
  EXPECT_EQ(dialog.txt_Message->GetText(), "message");
  EXPECT_EQ(dialog.txt_Title->GetText(), "title");
  EXPECT_TRUE(dialog.go_PombelWarningText->IsActiveSelf());
  EXPECT_TRUE(dialog.go_PlayerLvMaxWarningText->IsActiveSelf());
  EXPECT_TRUE(dialog.go_ToPresentText->IsActiveSelf());
  EXPECT_FALSE(dialog.go_ToPresentText2->IsActiveSelf());
}

TEST_F(RewardDialogsTest, TellsOnceWhatWentToThePresentBox) {
  proto::CommonResultReceiveData reply;
  // The server's reply reports that a reward went to the present box, and RewardManager remembers
  // this until a dialog tells of it. Showing the warning uses the note up, so the next dialog
  // doesn't repeat it.
  reply.result_info.emplace_back().is_reward_present_box = {1};
  RewardManager::OnCommonResultRecvCall(&reply);
  auto& dialog = Open<CommonItemGet>("CommonItemGet", {}, {.rewards = {{.type = RewardType::Item, .id = 5}}});
  EXPECT_TRUE(dialog.go_PresentBoxMaxWarningText->IsActiveSelf());
  EXPECT_FALSE(RewardManager::isSendPresentBox()) << "of what comes later there is nothing to tell";
}

TEST_F(RewardDialogsTest, TakesAnItemByItsId) {
  // Here the page's name differs from its class, because OpenSystemItemGet opens a page of that
  // name.
  Define("System", {.name = "SystemItemGet", .className = "CommonItemGet", .noHistory = true});
  // The warning about the present box comes from the flag here, with no reply from the server
  // before it.
  pages->OpenSystemItemGet("message", 5, 2, {}, {}, {}, {.isPresentBoxWarn = true});
  Settle();
  const auto& dialog = *Context("System").FindPage<CommonItemGet>();
  EXPECT_EQ(dialog.txt_ItemName->GetText(), "赤い実 ×2");
  EXPECT_TRUE(dialog.go_PresentBoxMaxWarningText->IsActiveSelf());
  EXPECT_FALSE(dialog.go_PlayerLvMaxWarningText->IsActiveSelf());
}

TEST_F(RewardDialogsTest, ASkillTagTellsWhatItDoes) {
  // The description is found in two steps: the tag's row names the kind of skill, OfficeWork, and
  // its id 3, and row 3 of the office skills holds the text.
  const TableMaker<CardSkilltagContainer> tags{"cardskilltag", "key,skilltagType,skillid\n早起き,OfficeWork,3\n"};
  const TableMaker<OfficeWorkSkillContainer> skills{"officeworkskill", "key,description\n3,仕事がはかどる。\n"};
  auto& dialog = Open<CommonSkillTagDetail>("CommonSkillTagDetail", {std::make_shared<SkillTagData>("早起き")});
  EXPECT_EQ(dialog.txt_SkillTagDetail->GetText(), "仕事がはかどる。");
}

struct NoticeTagTest : PageDesk {
  NoticeTagTest() {
    // Two groups with one motion each: the first moves at once, the second after two seconds. They
    // are the coming and the leaving, with the rest between them.
    for (const float delay : {0.0f, 2.0f}) {
      TweenAction& motion = object.Add<TweenGroup>().tweenArray.emplace_back(TweenAction::ActionType::LocalPosition);
      motion.targetObject = &object;
      motion.duration = 0.5f;
      motion.delay = delay;
    }
    // Keeps a group from putting the object back to its start when it is disabled.
    for (auto* group : object.GetAll<TweenGroup>()) group->resetOnDisable = false;
    tag = &object.Add<CommonNoticeTag>();
  }
  void Play() {
    // The callback counts instead of setting a flag, so a second call would be noticed.
    tag->Play("title", "body", "", "Go", 1, {tag, [this] { done++; }});
  }

  engine::SceneObject& object = engine::SceneObject::Create("tag");
  CommonNoticeTag* tag;
  int done = 0;
};

TEST_F(NoticeTagTest, StaysAndLeaves) {
  Play();
  Settle(60);
  EXPECT_EQ(done, 0) << "it rests";
  // Skipping during the rest begins the leaving early, but its motion of half a second still runs,
  // so the tag is playing until that ends.
  tag->Skip(false);
  EXPECT_TRUE(tag->isPlaying());
  Settle(18);
  EXPECT_EQ(done, 1) << "it has left earlier";
  EXPECT_FALSE(tag->isPlaying());
}

TEST_F(NoticeTagTest, EndsAtOnceWhenItMust) {
  Play();
  Settle(5);
  // Without force a skip doesn't end a tag that is still coming. With true it ends at once,
  // whatever it is doing.
  tag->Skip(false);
  EXPECT_EQ(done, 0) << "it is still coming";
  tag->Skip(true);
  EXPECT_EQ(done, 1);
  // Long enough for the usual course to have run out, which must not call back a second time.
  Settle(120);
  EXPECT_EQ(done, 1);
}

TEST_F(RewardDialogsTest, AnEnemyThatIsNotToldHasASymbol) {
  const auto made = engine::MakeTemplate<EnemyThumbnail>();
  auto& thumbnail = *engine::SceneObject::Clone(*made).Get<EnemyThumbnail>();
  const auto enemy = std::make_shared<proto::EnemyInfo>();
  enemy->is_boss = 1;
  // The hit points are read from the first entry of keep, so there has to be one.
  enemy->keep.resize(1);
  enemy->keep[0].maxhp = 2000;
  enemy->keep[0].bprm.nowhp = 500;
  thumbnail.Set(enemy, true);
  EXPECT_TRUE(thumbnail.icon()->img_EnemySymbolIcon->Object().IsActiveSelf());
  EXPECT_FALSE(thumbnail.icon()->img_Element->Object().IsActiveSelf());
  EXPECT_TRUE(thumbnail.icon()->go_BossType->IsActiveSelf());
  // The gauge shows what is left of the maximum: 500 / 2000 = 0.25.
  EXPECT_FLOAT_EQ(thumbnail.icon()->hpGauge->FillAmount(), 0.25f);
  thumbnail.SetClickEventID(4);
  EXPECT_EQ(thumbnail.btn()->longDownEventID, 4);
  // Without an enemy the body is hidden and the empty frame shows in its place.
  thumbnail.Set(nullptr, true);
  EXPECT_FALSE(thumbnail.go_Body->IsActiveSelf());
  EXPECT_TRUE(thumbnail.go_Empty->IsActiveSelf());
}

} // namespace
