#include <gmock/gmock.h>

#include "cards/CardManager.h"
#include "cards/info/ICardData.h"
#include "cards/info/ICardInfo.h"
#include "cards/status/UserCardInfoEx.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/arena/ArenaManager.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/CharacterBonusManager.h"
#include "game/items/RuneInventoryManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/decks/ArenaBattleStartCutin.h"
#include "pages/decks/ArenaDeckInfo.h"
#include "pages/decks/DeckCallSelect.h"
#include "pages/decks/DeckCardSelect.h"
#include "pages/decks/DeckMenuEditGroupName.h"
#include "pages/decks/DeckQuestTop.h"
#include "pages/decks/DeckRuneEquip.h"
#include "pages/decks/DeckRuneEquipBeforeAfterParam.h"
#include "pages/quests/QuestMultiRoom.h"
#include "records/data/Users.h"
#include "records/methods/Competitions.h"
#include "records/methods/RecaptureBattle.h"
#include "records/methods/Story.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/menus/Header.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

struct DeckQuestTopTest : PageTest {
  DeckQuestTop& OpenFor(WorkerType battle) { return OpenFor(ToPlay{.battle = battle}); }
  DeckQuestTop& OpenFor(int32_t story) { return OpenFor(ToPlay{.battle = WorkerType::Story, .story = story}); }
  DeckQuestTop& OpenFor(const ToPlay& toPlay) {
    return Open<DeckQuestTop>([toPlay] { toPlay.OpenTeam(); });
  }
  void OpenArena() {
    HaveBeenHome();
    ArenaManager& arena = *ArenaManager::instance();
    arena.GetArenaTargetUserList({}, {});
    Settle();
    arena.selectOpponentIndex = 0;
    arena.LockArenaTargetUser(arena.selectOpponentData()->battle_user.userid, {}, {});
    Settle();
    OpenFor(WorkerType::Arena);
  }
  static std::vector<int64_t> Stored() { return UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo()); }
};

TEST_F(DeckQuestTopTest, ARefusedQuestLeadsHome) {
  HaveBeenHome();
  OpenFor(100010101);
  Picture("quest");
  Requests();
  Refuse("StartStory");
  Tap("btn_Start");
  EXPECT_EQ(Front(), "SystemMessage");
  Picture("refused");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
}

TEST_F(DeckQuestTopTest, ADeckIsFilledByHandAndSaved) {
  OpenFor(100010101);
  const std::vector<int64_t> before = Stored();
  Tap("btn_Battle", 1);
  ASSERT_EQ(Front(), "DeckCardSelect");
  Picture("cards");
  const auto card = On<DeckCardSelect>().GetItem(1); // behind the place that takes one out
  ASSERT_TRUE(card);
  EXPECT_EQ(On<DeckCardSelect>().cmp_SkillTags.size(), card->data()->skillTags.size()) << "each tag has its place";
  Tap("btn", 0); // takes the second one out
  Picture("removed");
  Refuse("UpdateDeck");
  Tap("btn_OK");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Stored(), before);
  ASSERT_EQ(Front(), "DeckCardSelect");

  Tap("btn_OK");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(Stored()[1], 0);
  Picture("saved");
}

TEST_F(DeckQuestTopTest, WhoLeavesAChangedDeckIsAskedToSaveIt) {
  OpenFor(100010101);
  const std::vector<int64_t> before = Stored();
  Tap("btn_Battle", 1);
  Tap("btn", 0);
  for (int key = 0; key < 2; key++) On<DeckCardSelect>().SendEvent("[BACK]"); // the page's and the device's at once
  Settle();
  ASSERT_EQ(Front(), "DeckSaveConfirmation");
  Picture("question");
  Tap("btn_Button2");
  ASSERT_EQ(Front(), "DeckCardSelect") << "they were asked once, and go on with it";
  EXPECT_EQ(Stored(), before);

  TapFor("DeckLong", 0);
  ASSERT_EQ(Front(), "DeckSaveConfirmation") << "the page of a card is another one, too";
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  EXPECT_EQ(Stored()[1], 0);
  GoBack();
  EXPECT_EQ(Front(), "DeckCardSelect");
  GoBack();
  EXPECT_EQ(Front(), "DeckQuestTop");
}

TEST_F(DeckQuestTopTest, WhoLooksAtACardFindsTheListWhereItWas) {
  OpenFor(100010101);
  Tap("btn_Battle", 1);
  const auto list = [this]() -> DynamicList& { return *On<DeckCardSelect>().lst_CardList; };
  const auto place = [&list] { return list().content->AnchoredPosition().y; };
  const int last = list().settings.itemCount - 1;
  list().FocusIndex(last, true);
  Settle();
  const float before = place();
  ASSERT_GT(before, 0);
  On<DeckCardSelect>().PostEvent("CharacterLong", On<DeckCardSelect>().GetItem(last)->cardId());
  Settle();
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");
  GoBack();
  EXPECT_FLOAT_EQ(place(), before);
  TapFor("SortSwitch");
  EXPECT_FLOAT_EQ(place(), before) << "sorted anew it stays there";
}

TEST_F(DeckQuestTopTest, ADeckThatCannotBeSavedHoldsNobodyUp) {
  const engine::ScopedValue silent(GlobalSettings::instance()->option.systemPushSaveDeck, false);
  OpenFor(100010101);
  Tap("btn_Battle", 1);
  Tap("btn", 0);
  Requests();
  Refuse("UpdateDeck");
  GoBack();
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckCardSelect");
  GoBack();
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(Requests(), "UpdateDeck") << "it was tried once";
}

TEST_F(DeckQuestTopTest, ABossThatCanBeSkippedWantsTheBestBonus) {
  CharacterBonusManager::instance()->UpdateBonus(1);
  auto detail = std::make_shared<proto::GetStoryDetailReceiveData>();
  detail->is_skip = 1;
  detail->event_boss_detail = {{.past_max_chr_bonus = 990}};
  StoryManager::instance()->storyDetailData = detail;
  OpenFor(400010301);
  Picture("boss");
  Requests();
  Tap("btn_Start");
  ASSERT_EQ(Front(), "SystemYesNo");
  Tap("btn_Button2");
  EXPECT_EQ(Requests(), "");
  detail->event_boss_detail[0].past_max_chr_bonus = 9; // less than one per cent
  Tap("btn_Start");
  EXPECT_THAT(Requests(), testing::StartsWith("StartStory"));
}

// Who opens the slot of a rune may go off for what that takes.
TEST_F(DeckQuestTopTest, AnotherQuestHasATeamPageOfItsOwn) {
  EXPECT_EQ(OpenFor(400010301).workerType, WorkerType::EventBoss);
  Tap("btn_Battle", 1);
  ASSERT_EQ(Front(), "DeckCardSelect");
  EXPECT_EQ(OpenFor(100010101).workerType, WorkerType::Story);
}

// The list above the team comes back with it after a detour, and never on another visit.
TEST_F(DeckQuestTopTest, WhoGoesHomeLeavesTheListOfBonusCards) {
  const auto open = [this] {
    CharacterBonusManager::instance()->UpdateBonus(1);
    OpenFor(400010301);
  };
  open();
  Tap("go_CharaBonus");
  ASSERT_EQ(Front(), "CharacterBonusTop");
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  open();
  EXPECT_EQ(Front(), "DeckQuestTop");
}

// Some floors of the tower are for warm colours, others for those who know the light.
TEST_F(DeckQuestTopTest, WhoMayNotFightThereIsNamed) {
  constexpr int32_t warmFloor = 1000010102;
  OpenFor(warmFloor);
  Requests();
  Tap("btn_Start");
  EXPECT_EQ(Front(), "SystemScrollMessage");
  Picture("rules");
  EXPECT_EQ(Requests(), "");
}

TEST_F(DeckQuestTopTest, TheBattleBegins) {
  OpenFor(100010101);
  Requests();
  Tap("btn_Start");
  AdventureTop::Skip(); // what is told before the battle
  bool isSeenAgain = false;
  WaitUntil([this, &isSeenAgain] {
    isSeenAgain |= Front() == "DeckQuestTop" && !UIManager::instance()->isFadeOut();
    return Front() == "InGameTop";
  });
  EXPECT_FALSE(isSeenAgain) << "the team, between the story and its battle";
  Settle();
  EXPECT_THAT(Requests(), testing::StartsWith("StartStory CreateActionsvRoom"));
  Picture("battle");
}

TEST_F(DeckQuestTopTest, AnOpponentOfTheArenaWaitsUntilHeIsFought) {
  OpenArena();
  Tap("btn_Battle", 1);
  ASSERT_EQ(Front(), "DeckCardSelect") << "who changes the deck doesn't leave";
  GoBack();
  GoBack();
  EXPECT_EQ(Front(), "SystemYesNo");
  Picture("arena_question");
  Tap("btn_Button2");
  ASSERT_EQ(Front(), "DeckQuestTop");

  Tap("go_BtnArenaDetail");
  EXPECT_TRUE(On<DeckQuestTop>().cmp_ArenaDeckInfo->Object().IsActiveSelf());
  Picture("opponent");
  Tap("btn_Opponent");
  EXPECT_FALSE(On<DeckQuestTop>().cmp_ArenaDeckInfo->Object().IsActiveSelf());
  Tap("go_BtnArenaDetail");
  GoBack();
  EXPECT_EQ(Front(), "DeckQuestTop") << "the key closes what lies over the page";
  EXPECT_FALSE(On<DeckQuestTop>().cmp_ArenaDeckInfo->Object().IsActiveSelf());

  for (const char* method : {"StartBattleArena", "BackstageActionsvRoom"}) {
    Refuse(method);
    Tap("go_BtnGrpArena");
    EXPECT_EQ(Front(), "SystemMessage") << method;
    Tap("btn_Button1");
  }
  Tap("btn_ChangeGroup"); // the list of groups stays open
  Requests();
  DynamicList& decks = *On<DeckQuestTop>().lst_MemberList;
  decks.FocusIndex(1, false);
  Tap("go_BtnGrpArena");
  EXPECT_EQ(Requests(), "") << "while the decks glide by, nobody knows which one is meant";
  WaitUntil([&decks] { return !decks.isMove(); });
  decks.FocusIndex(0, true);
  On<DeckQuestTop>().PostEvent("StartArenaAttack");
  WaitUntil([] { return Header::Instance()->Object().GetBelow<ArenaBattleStartCutin>(); });
  PassSeconds(1);
  Picture("arena_start");
  Settle();
  EXPECT_THAT(Requests(), testing::StartsWith("UpdateDeck StartBattleArena BackstageActionsvRoom"));
  EXPECT_EQ(Front(), "HomeTop") << "the arena waits for the result";
  EXPECT_TRUE(ArenaManager::instance()->startCover);
}

TEST_F(DeckQuestTopTest, WhoGoesHomeFromTheCardsIsAskedAboutTheirOpponent) {
  OpenArena();
  Tap("btn_Battle", 1);
  Requests();
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  EXPECT_EQ(Front(), "SystemYesNo");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
  EXPECT_THAT(Requests(), testing::HasSubstr("UnLockArenaTargetUser"));
}

TEST_F(DeckQuestTopTest, ARoomOpensForAQuestWithOthers) {
  CoopManager& coops = *CoopManager::instance();
  coops.ReceiveCoopList({}, {});
  Settle();
  coops.selectTab = CoopModeTab::Create;
  ToPlay{.battle = WorkerType::Coop, .coop = std::make_shared<proto::CoopInfo>(coops.recvCoopInfoList.at(0))}
      .OpenTeam();
  Settle();
  Picture("coop");
  Refuse("StartCoop");
  Tap("btn_BtnGrpMulti");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Requests();
  Tap("btn_BtnGrpMulti");
  EXPECT_EQ(Requests(), "StartCoop CreateActionsvRoom");
  ASSERT_EQ(Front(), "QuestMultiRoom");
  const int32_t promised = UserDeckInfoEx::GetTotal(*DeckUtility::GetDeckInfo());
  EXPECT_EQ(On<QuestMultiRoom>().playerInfoArray[0]->view().power->GetText(), std::to_string(promised));
}

TEST_F(DeckQuestTopTest, ARepeatedQuestStartsByItself) {
  const engine::ScopedValue ahead(OutGameSettings::instance()->fixCoopAutoPlayV120, 1);
  AutoManager& automatic = *AutoManager::instance();
  automatic.Play({.max = 2});
  Requests();
  ToPlay{.battle = WorkerType::Coop, .coop = std::make_shared<proto::CoopInfo>(proto::CoopInfo{.coopid = 1000101})}
      .OpenTeam();
  Settle();
  EXPECT_THAT(Requests(), testing::HasSubstr("StartCoop MatchingActionsvRoom"));
  EXPECT_EQ(automatic.autoData->num, 1);
  automatic.Clear();
}

TEST_F(DeckQuestTopTest, ALentTeamWinsAPlaceBack) {
  RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
  recapture.UpdateCache();
  ASSERT_TRUE(recapture.recaptureBattleCache) << "it comes each fortnight";
  recapture.SendGetEventRecaptureBattleTop(recapture.recaptureBattleCache->event_topid, {}, {});
  Settle();
  for (const auto& place : recapture.topData->locations) { // the first that the guild hasn't taken yet
    const bool isTaken = RecaptureBattleLocationInfoEx::IsComplete(place);
    if (isTaken || !RecaptureBattleLocationInfoEx::IsOpen(place)) continue;
    recapture.selectStageNo = place.location_base.number;
    break;
  }
  OpenFor(WorkerType::RecaptureBattle);
  Picture("recapture");
  Tap("btn_Menu");
  Tap("btn_Rental");
  ASSERT_EQ(Front(), "DeckRental");
  Picture("rental");
  Tap("lst_RentalList/btn_RentalButton", 2);
  Tap("btn_RentalButton", 3); // below the three
  ASSERT_EQ(Front(), "SystemYesNo") << "others are there already";
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "DeckQuestTop");
  const auto lent = DeckUtility::GetEditDeckInfo();
  EXPECT_TRUE(UserDeckInfoEx::IsRental(*lent));
  int32_t power = 0, bonus = 0;
  auto& bonuses = *CharacterBonusManager::instance();
  for (const DeckMemberCards& member : MembersOf(*lent)) {
    power += member.Power();
    bonus += bonuses.GetCardBonus(member.battle.get());
    for (const auto& assist : member.assists) bonus += bonuses.GetCardBonus(assist.get());
  }
  EXPECT_EQ(On<DeckQuestTop>().txt_TeamTotalStrength->GetText(), std::to_string(power)) << "as the event tells it";
  EXPECT_GT(bonus, 0);
  EXPECT_EQ(bonuses.GetDeckBonus(EventRewardBonusType::RecaptureBattleBonus), bonus) << "lent cards give it, too";
  EXPECT_TRUE(On<DeckQuestTop>().go_MenuBadge->IsActiveSelf()) << "as long as there are any";
  Picture("lent");
  Tap("btn_Start");
  EXPECT_EQ(Front(), "RecaptureBattleStartConfirm");
  Requests();
  Tap("btn_Button1");
  EXPECT_THAT(Requests(), testing::StartsWith("StartEventRecaptureBattle CreateActionsvRoom"));
}

TEST_F(DeckQuestTopTest, TheGameFillsTheMarkedPlaces) {
  OpenFor(100010101);
  Tap("btn_Battle", 1);
  Tap("btn", 0); // takes the second one out
  Tap("btn_OK");
  ASSERT_EQ(Stored()[1], 0);
  Tap("btn_Auto");
  ASSERT_EQ(Front(), "DeckAutoBuild");
  Picture("wishes");
  Tap("btn_Target");
  ASSERT_EQ(Front(), "DeckAutoOrgTargetSelect");
  Tap("button", 0); // the first member stays
  Picture("targets");
  const int64_t first = Stored()[0];
  Tap("btn_okButton");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(Stored()[0], first);
  EXPECT_NE(Stored()[1], 0);
  Picture("filled");
}

TEST_F(DeckQuestTopTest, RunesArePutOnAMember) {
  OpenFor(100010101);
  Tap("cmp_RuneIcons/btn_LongDownableButton", 1);
  ASSERT_EQ(Front(), "DeckRuneEquip");
  Picture("runes");
  Tap("btn_Remove");
  Refuse("UpdateDeck");
  Tap("btn_Ok");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "DeckRuneEquip");
  Tap("btn_Ok");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(*DeckUtility::GetDeckInfo(), 0)[1], 0);
}

TEST_F(DeckQuestTopTest, ACardHasRunesThatItAlwaysBringsAlong) {
  constexpr int32_t card = 100100101;
  const auto runes = [] {
    std::shared_ptr<BattleCardInfo> info;
    CardManager::instance()->GetCard(card, info);
    return UserBattleCardInfoEx::GetPresetRuneUniqIds(info->userCardInfo.get(), 0);
  };
  ::Open(CardDetail{.cardId = card});
  Settle();
  Tap("btn_Rune");
  ASSERT_EQ(Front(), "CharacterDetailRuneEquip");
  Tap("lst_RuneList/btn_LongDownableButton", 1); // behind the entry that takes one off
  Picture("preset");
  Refuse("SetRunePreset");
  Tap("btn_Ok");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "CharacterDetailRuneEquip");
  const auto before = runes();
  Tap("btn_Ok");
  EXPECT_EQ(Front(), "SystemMessageBelt") << "they are saved";
  WaitUntil([this] { return Front() == "CharacterDetailTop_Quorin"; });
  EXPECT_NE(runes(), before);
}

TEST_F(DeckQuestTopTest, WhatRunesAddToARateIsARateAlone) {
  std::shared_ptr<BattleCardInfo> card;
  CardManager::instance()->GetCard(100100101, card);
  ::Open(CardDetail{.cardId = card->cardId()});
  Settle();
  Tap("btn_Rune");
  const auto& rows = On<DeckRuneEquip>().equipBeforeAfterParam;
  auto& row = **std::ranges::find(rows, StatusType::CriticalDamage, [](const auto& one) { return one->statusType; });
  const auto& runes = *RuneManager::userRuneInfos();
  const auto rune = std::ranges::find_if(runes, [&](const auto& one) {
    return RuneManager::GetEffectPowerByType(*one, ItemRuneEffectType::ParamRate, row.statusType) > 0;
  });
  ASSERT_NE(rune, runes.end());
  row.SetParam({.battle = card}, {}, std::vector{(*rune)->uniqid}, false);
  Settle();
  Picture("rate");
  EXPECT_TRUE(row.txt_PresetAfterRuneRate->Object().IsActive());
  EXPECT_FALSE(row.txt_PresetBeforeRune->Object().IsActive() || row.txt_PresetAfterRune->Object().IsActive());
}

TEST_F(DeckQuestTopTest, AGroupGetsItsNameAndADeckTheLineUpOfAnother) {
  OpenFor(100010101);
  Tap("btn_Status");
  Picture("details");
  Tap("btn_Close");
  Tap("btn_Menu");
  Picture("menu");
  Tap("go_ChangeGroupName");
  Picture("group_name");
  Tap("btn_Group");
  Picture("groups");
  Tap("btn_Group", 1);
  Tap("btn_OK");
  const auto& page = On<DeckMenuEditGroupName>();
  page.txt_GroupName->SetText("工");
  EXPECT_FALSE(page.btn_OK->IsInteractable());
  page.txt_GroupName->SetText("　　");
  EXPECT_TRUE(page.btn_OK->IsInteractable()) << "two blanks are a name";
  page.txt_GroupName->SetText("工房");
  Tap("txt_GroupName");
  Type("ぼうけん");
  Tap("btn_OK");
  EXPECT_EQ(DeckManager::instance()->GetGroupName(1), "工房ぼうけん");

  ASSERT_EQ(Front(), "DeckMenu");
  Tap("go_SelectGroup");
  ASSERT_EQ(Front(), "DeckCallSelect");
  Tap("btn_BaseBtn", 1);
  Picture("call");
  const auto called = On<DeckCallSelect>().GetBaseDeckInfo(1);
  Tap("btn_OK");
  ASSERT_EQ(Front(), "DeckCallConfirmation");
  Picture("confirm");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckMenu");
  EXPECT_EQ(Stored(), UserDeckInfoEx::GetBattleCardUniqIDs(*called));
}

TEST_F(DeckQuestTopTest, ANewDayWaitsForWhoChangesTheirTeam) {
  HaveBeenHome();
  OpenFor(100010101);
  Tap("btn_Battle", 1);
  Tap("btn", 0);
  GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::DateChange);
  Settle();
  ASSERT_EQ(Front(), "DeckCardSelect");
  Tap("btn_OK");
  WaitUntil([this] { return Front() == "SystemEditButtonMessage"; });
  EXPECT_EQ(Stored()[1], 0);
}

TEST_F(DeckQuestTopTest, ANewDayWaitsForWhoTriesOutRunes) {
  HaveBeenHome();
  OpenFor(100010101);
  Tap("cmp_RuneIcons/btn_LongDownableButton");
  DeckRuneEquip& page = On<DeckRuneEquip>();
  const engine::SceneObject& noRunes = *page.lst_RuneList->Object().FindChild("go_NoRows");
  EXPECT_FALSE(noRunes.IsActive());
  RuneInventoryManager::instance()->SetFilter(0, "nobody's");
  page.SendEvent("SortSwitch");
  Settle();
  Picture("no_runes");
  EXPECT_TRUE(noRunes.IsActive()) << "only what takes the rune off is left";
  GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::DateChange);
  Settle();
  EXPECT_EQ(Front(), "DeckRuneEquip");
}

} // namespace
