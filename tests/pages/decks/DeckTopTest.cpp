/*
 * Plays the team pages by taps and checks afterwards where the player stands and what the decks
 * hold. The usual course is to open a team for some battle, go on to a neighbouring page, come
 * back, and compare the front page, the place in DeckManager and the deck read through
 * DeckUtility. The chosen battle, type of deck and place live in shared managers, so the order of
 * choosing, opening and going back is part of what is tested. Two tests do without taps: one
 * breaks rune texts into lines, the other compares the client's strength figures with those of the
 * server code.
 */
#include <algorithm>

#include "battle/result/StoryReturn.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/CharacterBonusManager.h"
#include "game/items/ItemDetail.h"
#include "game/items/RuneDetail.h"
#include "game/items/RuneInventoryManager.h"
#include "game/items/RuneManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/decks/DeckCallSelect.h"
#include "pages/decks/DeckCardSelect.h"
#include "pages/decks/DeckQuestTop.h"
#include "pages/decks/DeckRuneEquip.h"
#include "records/methods/Cards.h"
#include "records/player/Cards.h"
#include "records/player/DiffResult.h"
#include "records/player/Items.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Parties.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

// Whatever is refused, left or lost on the way: the teams are as the player has arranged them.
struct DeckTopTest : PageTest {
  using PageTest::PageTest;

  // The story number is the mark of this team: tests that wander off to another quest compare
  // selectStoryId with it to see whether the choice has come back.
  void OpenTeam() {
    Open<DeckQuestTop>([] { ToPlay{.battle = WorkerType::Story, .story = 100010101}.OpenTeam(); });
  }

  // Group and place.
  static std::pair<int32_t, int32_t> Shown() {
    // Both count from zero, so the second team of the first group is (0, 1).
    return {DeckManager::instance()->editDeckGroupIndex(), DeckManager::instance()->editDeckIndex()};
  }
  // A deck id is a hundred times the group plus the place, both counted from one: group 0, place 0
  // is 101, group 0, place 1 is 102, and group 1, place 0 is 201. This is the first of them,
  // whichever team is in front.
  static const proto::UserDeckInfo& Stored() { return *DeckUtility::GetDeckInfo(DeckType::Common, 101); }
  // A zero stands for a slot without a rune. Nineteen zeros still mean one rune is worn; from
  // twenty on the deck counts as bare.
  static bool HasRunes(const proto::UserDeckInfo& deck) {
    return std::ranges::count(UserDeckInfoEx::GetRuneUniqIDs(deck), 0) < 20;
  }
  // What the server refuses once is told, and the page stays.
  void RefuseOnce(const std::string& method, const std::function<void()>& act) {
    // Taken before the act, because the act may open questions of its own. After the message is
    // closed those must be gone as well, and the page from which it all began is in front again.
    const std::string page = Front();
    Refuse(method);
    act();
    // A failing ASSERT leaves only this helper; the test that called it runs on.
    ASSERT_EQ(Front(), "SystemMessage");
    Tap("btn_Button1");
    EXPECT_EQ(Front(), page);
    // A refused change must not leave the manager in the middle of an edit, or the next try would
    // start from a half-done state.
    EXPECT_FALSE(DeckManager::instance()->IsEdit());
  }
  // To the team for the quest that has it.
  void FightForAnItem() {
    ::Open(ItemDetail{.itemId = 2101});
    Settle();
    Tap("lst_DynamicList/btn_Base");
    Tap("btn_StaminaUseButton");
    Dismiss("SystemMessage"); // the first time, news of teams
    ASSERT_EQ(Front(), "DeckQuestTop");
  }
  // The same from the choice of a member, over what that card needs.
  void FightForTheCard() {
    // Needs a team page in front whose first card belongs to Quorin. It leaves four pages or more
    // to go back over: the cards, the card's detail, the item with its quest, and the team for
    // that quest.
    Tap("btn_Battle");
    TapFor("DeckLong", 0);
    ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");
    FightForAnItem();
  }
};

TEST_F(DeckTopTest, TheWayBackLeadsToTheSameTeam) {
  OpenTeam();
  Picture("team");
  Tap("btn_ChangeGroup");
  Picture("team_groups");
  Tap("cmp_changeMenus/button", 1);
  // A team other than the first is taken on purpose: a page that fell back to its beginning at (0,
  // 0) would otherwise look right.
  const std::pair there{1, 0};
  ASSERT_EQ(Shown(), there);
  Picture("team_other");
  for (const auto& [button, page] : {std::pair{"btn_Battle", "DeckCardSelect"},
                                     {"cmp_RuneIcons/btn_LongDownableButton", "DeckRuneEquip"},
                                     {"btn_Auto", "DeckAutoBuild"},
                                     {"btn_Status", "DeckTeamsDetail"}}) {
    Tap(button);
    EXPECT_EQ(Front(), page);
    GoBack();
    EXPECT_EQ(Front(), "DeckQuestTop");
    EXPECT_EQ(Shown(), there) << page;
  }
  // These pages lie two steps deep, so two steps back are needed, and the page in between must not
  // lose the place either.
  for (const auto& [button, next, page] : {std::tuple{"btn_Menu", "go_SelectGroup", "DeckCallSelect"},
                                           {"btn_Status", "btn_StatusSkills", "CharacterDetailSkillDetail"}}) {
    Tap(button);
    Tap(next);
    EXPECT_EQ(Front(), page);
    Picture(page);
    GoBack();
    GoBack();
    EXPECT_EQ(Front(), "DeckQuestTop");
    EXPECT_EQ(Shown(), there) << page;
  }
  // The tag is reached through the cards, and the tab has to be changed before its button can be
  // tapped. Changing a tab is no page of its own, so two steps back are enough.
  Tap("btn_Battle");
  Tap("swt_CardInfo/tab", 2);
  Tap("btn_Tag");
  EXPECT_EQ(Front(), "CommonSkillTagDetail");
  Picture("skill_tag");
  GoBack();
  GoBack();
  EXPECT_EQ(Shown(), there);
  TapFor("DeckLong", 0);
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  GoBack();
  EXPECT_EQ(Shown(), there);
}

TEST_F(DeckTopTest, TheTeamThatWasChosenLastStandsInFront) {
  HaveBeenHome();
  OpenTeam();
  // One step from place 0 to place 1, the place that the last line expects.
  Tap("btn_Right");
  Tap("go_NameEditIcon");
  Type("ほし");
  Tap("btn_ChangeParam"); // with the name the server learns which one it is
  GoBack();
  DeckManager::instance()->InitDeck(DeckType::ArenaDefence); // meanwhile the player looks at who defends
  // InitDeck has turned the manager to another type of deck, so this opening has to find both the
  // usual teams and the place among them again.
  OpenTeam();
  EXPECT_EQ(Shown(), std::pair(0, 1));
}

// The place is kept for each of these two kinds of battle: the cup moves to place 1, the story
// still opens at place 0, and the cup then opens at place 1 again. Without the story in between,
// one place shared by both would pass as well.
TEST_F(DeckTopTest, TheCupGoesOnWithATeamOfItsOwn) {
  HaveBeenHome();
  const auto openForTheCup = [this] {
    Open<DeckQuestTop>([] { ToPlay{.battle = WorkerType::EventLimitedPvp}.OpenTeam(); });
  };
  openForTheCup();
  Tap("btn_Right");
  ASSERT_EQ(Shown(), std::pair(0, 1));
  GoBack();
  OpenTeam();
  EXPECT_EQ(Shown(), std::pair(0, 0));
  GoBack();
  openForTheCup();
  EXPECT_EQ(Shown(), std::pair(0, 1));
}

TEST_F(DeckTopTest, WhatHasOpenedIsToldOnce) {
  HaveBeenHome();
  using enum DeckManager::DeckUnlockEffectType;
  // The flags do not all point the same way: the first three are set to false to call up the news,
  // while the one for runes is set to true and falls to false when its effect is over.
  PlayerPrefsWrapper::SetIsUserExpansionLock(UserExpansionType::DeckAssistAdd, false);
  PlayerPrefsWrapper::SetIsDeck(DeckGroupInformation, false);
  PlayerPrefsWrapper::SetIsDeck(DeckGroup, false);
  PlayerPrefsWrapper::SetIsRuneLockEffect(true);
  OpenTeam();
  // The messages queue up: closing the first brings the second to the front, so the order in this
  // list matters.
  for (const char* news : {"news_assist", "news_groups"}) {
    EXPECT_EQ(Front(), "SystemMessage");
    Picture(news);
    Tap("btn_Button1");
  }
  // The rune effect has no button to tap. Its flag is the only sign here that it has ended, and
  // the taps that follow have to wait for it.
  WaitUntil([] { return !PlayerPrefsWrapper::GetIsRuneLockEffect(); });
  Picture("news_over");
  Tap("btn_ChangeGroup");
  Tap("cmp_changeMenus/button", 1);
  EXPECT_EQ(Shown(), std::pair(1, 0));
  GoBack();
  // The flags are not set again, so this time the team must be in front at once, with no message
  // over it.
  OpenTeam();
  EXPECT_EQ(Front(), "DeckQuestTop");
}

TEST_F(DeckTopTest, SomebodyAlwaysDefends) {
  StoryManager::instance()->Choose({.battle = WorkerType::EventLimitedPvp}); // fought last
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "ArenaTop";
  Open<DeckTop>(ev.obj());
  Picture("defence");
  // Reads the deck anew at each call, so the same line serves before and after the team is
  // dissolved.
  const auto team = [] {
    return UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo(DeckType::ArenaDefence, 1));
  };
  // Kept before the team is dissolved, to be compared with who is left.
  const int64_t leader = team()[0];
  Tap("btn_Menu");
  Picture("defence_menu");
  Tap("btn_Dissolution");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckTop");
  // Zero is an empty place: of four members only the leader stays, and CheckDeck must still accept
  // such a team of one.
  EXPECT_EQ(team(), (std::vector<int64_t>{leader, 0, 0, 0}));
  EXPECT_TRUE(On<DeckTop>().CheckDeck());

  const std::string group = "ぼうけん";
  // Sent without a page and with empty callbacks, so nothing here tells when the answer has come;
  // Settle has to follow before the menu is opened. The group with index 1 is then looked up at
  // the same index in the list.
  SocialsvProtoGen::Send(proto::RenameDeckGroupSendData{.deck_type = DeckType::Common, .group_idx = 1, .name = group},
                         {}, {});
  Settle();
  Tap("btn_Menu");
  Tap("go_SelectGroup");
  ASSERT_EQ(Front(), "DeckCallSelect");
  EXPECT_EQ(On<DeckCallSelect>().groupUIItems.at(1).text->GetText(), group) << "the usual teams are offered";
}

// From a member's rune over what makes it stronger to the quest that gives that, and back.
TEST_F(DeckTopTest, ALookAtAnotherQuestLeavesAllTeamsAsTheyAre) {
  OpenTeam();
  const auto members = [](int16_t deck) {
    return UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo(DeckType::Common, deck));
  };
  Tap("btn_Right");
  // The member list slides after the step to the right, and the taps for the new team have to wait
  // until it rests.
  WaitUntil([this] { return !On<DeckQuestTop>().lst_MemberList->isMove(); });
  Tap("btn_Auto");
  Tap("btn_Ok");
  Tap("btn_Battle", 1);
  Tap("btn", 0); // takes the second one out
  Tap("btn_OK");
  ASSERT_EQ(Front(), "DeckQuestTop");
  // The two teams must differ, or a mix-up of 101 and 102 would go unnoticed in the comparison at
  // the end.
  const auto first = members(101), second = members(102);
  ASSERT_NE(first, second);
  Tap("cmp_RuneIcons/btn_LongDownableButton");
  ASSERT_EQ(Front(), "DeckRuneEquip");
  int64_t plain = 0; // it can still be made stronger
  // The last rune of level 1 or below is the one taken; if there is none, plain stays 0.
  for (const auto& rune : *RuneManager::userRuneInfos()) {
    if (rune->lv <= 1) plain = rune->uniqid;
  }
  ::Open(RuneDetail{.uniqId = plain, .withButtons = true});
  Settle();
  Tap("btn_ReinforceButton");
  ASSERT_EQ(Front(), "RuneReinforcePopup");
  ::Open(ItemDetail{.itemId = 2101}); // as a long touch of a material does
  Settle();
  ASSERT_EQ(Front(), "ItemDetail");
  Tap("lst_DynamicList/btn_Base");
  ASSERT_EQ(Front(), "StoryDetail");
  BackTo("DeckRuneEquip"); // without going there
  // Saves the team being edited, which is 102. If the look at the other quest had moved the place,
  // the members could end up in 101, so the place and both teams are compared.
  Tap("btn_Ok");
  ASSERT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(Shown(), std::pair(0, 1));
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), 100010101);
  EXPECT_EQ(members(101), first);
  EXPECT_EQ(members(102), second);
}

TEST_F(DeckTopTest, WhoDefendsStandsThereAgainAfterADetour) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "ArenaTop";
  Open<DeckTop>(ev.obj());
  TapFor("DeckLong", 0);
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");
  constexpr int32_t dust = 2101;
  ::Open(ItemDetail{.itemId = dust});
  Settle();
  Tap("lst_DynamicList/btn_Base");
  Tap("btn_StaminaUseButton");
  Dismiss("SystemMessage"); // the first time, news of teams
  ASSERT_EQ(Front(), "DeckQuestTop");
  // The team for the quest is one of the usual ones. On the way back DeckTop has to turn the
  // manager to the defending team again, or it would show and save the wrong type of deck.
  BackTo("DeckTop");
  EXPECT_EQ(DeckManager::instance()->deckType(), DeckType::ArenaDefence);
  EXPECT_TRUE(On<DeckTop>().CheckDeck());
}

// The quest that gives what a rune takes remembers another place among the teams.
TEST_F(DeckTopTest, WhoDefendsStandsThereAgainAfterAFightForARune) {
  // SetEditDeckIndex writes the place for the battle chosen at that moment. So the story is chosen
  // first and gets place 3, and the cup, chosen afterwards, stays at place 0. If the story's place
  // came along from the detour, the last line would see (0, 3).
  StoryManager::instance()->Choose({.battle = WorkerType::Story});
  DeckManager::instance()->SetEditDeckIndex(3);
  StoryManager::instance()->Choose({.battle = WorkerType::EventLimitedPvp});
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "ArenaTop";
  Open<DeckTop>(ev.obj());
  Tap("cmp_RuneIcons/btn_LongDownableButton");
  ASSERT_EQ(Front(), "DeckRuneEquip");
  FightForAnItem();
  // A single step leads from the team for the quest straight to the runes, past the quest and the
  // item.
  GoBack();
  EXPECT_EQ(Front(), "DeckRuneEquip");
  EXPECT_EQ(StoryManager::instance()->workerType(), WorkerType::EventLimitedPvp);
  EXPECT_EQ(Shown(), std::pair(0, 0));
}

TEST_F(DeckTopTest, WhatIsRefusedChangesNothingAndWorksTheNextTime) {
  OpenTeam();
  const std::string name = Stored().name;
  const auto rename = [&] {
    Tap("go_NameEditIcon");
    Picture("name");
    // The wide space at the end, U+3000, is cut off on saving: the name is stored as ほしの四人.
    Type("ほしの四人\u3000");
    Tap("btn_ChangeParam"); // whoever leaves the field means what stands there
  };
  RefuseOnce("UpdateDeck", rename);
  // The edited deck must have its old name back; only the second, accepted try may change it.
  EXPECT_EQ(DeckUtility::GetEditDeckName(), name);
  rename();
  EXPECT_EQ(Stored().name, "ほしの四人");

  const auto answerYesTo = [this](const char* button) {
    Tap(button);
    ASSERT_EQ(Front(), "SystemYesNo");
    Picture(button);
    Tap("btn_Button1");
  };
  // Without runes at the start, taking them off would prove nothing.
  ASSERT_TRUE(HasRunes(Stored()));
  Tap("btn_Menu");
  RefuseOnce("UpdateDeck", [&] { answerYesTo("btn_RemoveRunes"); });
  EXPECT_TRUE(HasRunes(*DeckUtility::GetEditDeckInfo()));
  // The refusal has left the menu open, so the question is asked again from there without another
  // tap on btn_Menu.
  answerYesTo("btn_RemoveRunes");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_FALSE(HasRunes(Stored()));

  Tap("btn_Menu");
  RefuseOnce("UpdateDeck", [&] { answerYesTo("btn_Dissolution"); });
  // After the refusal the edited deck is looked at, since that is where a change could linger;
  // after the success it is the stored one.
  EXPECT_FALSE(UserDeckInfoEx::IsEmptyTeamMember(*DeckUtility::GetEditDeckInfo()));
  answerYesTo("btn_Dissolution");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_TRUE(UserDeckInfoEx::IsEmptyTeamMember(Stored()));
  Picture("team_empty");

  Tap("btn_Menu");
  Tap("go_ChangeGroupName");
  Tap("txt_GroupName");
  Type("ぼうけん");
  RefuseOnce("RenameDeckGroup", [this] { Tap("btn_OK"); });
  // Nothing is typed again: the field must have kept its text through the refusal. Typing adds to
  // what stood there, so ふだん and ぼうけん become ふだんぼうけん.
  Tap("btn_OK");
  EXPECT_EQ(Front(), "DeckMenu");
  EXPECT_EQ(DeckManager::instance()->GetGroupName(0), "ふだんぼうけん");
}

TEST_F(DeckTopTest, WhoFightsForACardGoesOnWithItsTeam) {
  OpenTeam();
  Tap("btn_Right");
  WaitUntil([this] { return !On<DeckQuestTop>().lst_MemberList->isMove(); });
  Tap("btn_Auto");
  Tap("btn_Ok");
  FightForTheCard();
  // Called directly instead of playing the battle to its end, with the number of the story that is
  // current now.
  StoryReturn::GoBack(StoryManager::instance()->storyId);
  Settle();
  BackTo("DeckCardSelect");
  // Checked at the cards and once more at the team, because either page could bring back the wrong
  // story or place.
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), 100010101);
  EXPECT_EQ(Shown(), std::pair(0, 1));
  BackTo("DeckQuestTop");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), 100010101);
  EXPECT_EQ(Shown(), std::pair(0, 1));
}

// The team for what a card needs is another one than that in which the card is to stand.
TEST_F(DeckTopTest, BothTeamsOfADetourLieOnTheWayBack) {
  OpenTeam();
  FightForTheCard();
  // Must be another story than the one the team was opened for, or the checks on the way back
  // could not tell the two apart.
  const int32_t forTheCard = StoryManager::instance()->selectStoryId();
  ASSERT_NE(forTheCard, 100010101);
  On<DeckQuestTop>().PostEvent("DeckLong", 0); // a look at who goes
  Settle();
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");
  GoBack();
  ASSERT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), forTheCard);
  GoBack();
  EXPECT_EQ(Front(), "StoryDetail") << "as the player has come";
  BackTo("CharacterDetailTop_Quorin");
  BackTo("DeckCardSelect");
  EXPECT_FALSE(PageHistoryDataManager::instance()->isExistHistory()) << "the next battle leads elsewhere";
  // Two pages named DeckQuestTop were on the way. The one for the card's quest has already been
  // left, so this is the first one, with its own story.
  BackTo("DeckQuestTop");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), 100010101);
}

// Whoever has fought for one of them elsewhere still sees which cards earn more.
TEST_F(DeckTopTest, TheTeamForABossKeepsItsBonusCards) {
  // One shared manager knows the bonus only for the battle at hand: true for the boss, false for
  // the card's quest, and true again as soon as the cards are in front, before the team itself is
  // reached.
  CharacterBonusManager& bonuses = *CharacterBonusManager::instance();
  bonuses.UpdateBonus(1);
  Open<DeckQuestTop>([] { ToPlay{.battle = WorkerType::Story, .story = 400010301}.OpenTeam(); });
  ASSERT_TRUE(bonuses.IsBonus());
  FightForTheCard();
  EXPECT_FALSE(bonuses.IsBonus());
  BackTo("DeckCardSelect");
  EXPECT_TRUE(bonuses.IsBonus());
  BackTo("DeckQuestTop");
  EXPECT_TRUE(On<DeckQuestTop>().go_CharaBonus->IsActive());
}

// Battles of some kinds remember a group of their own.
TEST_F(DeckTopTest, ADetourToAnotherBattleChangesNoOtherGroup) {
  Open<DeckQuestTop>([] {
    ToPlay{.battle = WorkerType::Coop, .coop = std::make_shared<proto::CoopInfo>(proto::CoopInfo{.coopid = 1000101})}
        .OpenTeam();
  });
  // The coop battle goes to group 1, deck 201, while the story of the detour still opens group 0,
  // deck 101. On the way back the working deck must be 201 again.
  Tap("btn_ChangeGroup");
  Tap("cmp_changeMenus/button", 1);
  ASSERT_EQ(DeckUtility::GetEditDeckInfo()->deckid, 201);
  FightForTheCard();
  ASSERT_EQ(DeckUtility::GetEditDeckInfo()->deckid, 101);
  BackTo("DeckCardSelect");
  EXPECT_EQ(DeckManager::instance()->tempEditDeck->deckid, 201);
  // Entry 0 takes the member out. Saved under the wrong id, this would show in 101, which is
  // looked at last.
  Tap("btn", 0);
  Tap("btn_OK");
  EXPECT_EQ(DeckUtility::GetEditDeckInfo()->deckid, 201);
  EXPECT_FALSE(UserDeckInfoEx::IsEmptyTeamMember(Stored()));
}

struct LostDeckTopTest : WholeGame<DeckTopTest> {
  LostDeckTopTest() { HaveBeenHome(); }
};

TEST_F(LostDeckTopTest, NeitherALostLineNorANewStartTakesAnythingBack) {
  OpenTeam();
  HangUp("UpdateDeck", 3); // the client asks again by itself
  Tap("btn_Menu");
  Tap("btn_Dissolution");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_TRUE(UserDeckInfoEx::IsEmptyTeamMember(Stored()));

  // The session ends and the game is played up to the home page again; the emptied team must then
  // still be empty.
  LoseSession();
  PlayUntil([this] { return Front() == "HomeTop"; });
  Settle();
  EXPECT_TRUE(UserDeckInfoEx::IsEmptyTeamMember(Stored()));
}

// The same helpers for a player who has just begun, with groups and assist cards still locked and
// a second team still empty.
struct NewDeckTopTest : DeckTopTest {
  NewDeckTopTest() : DeckTopTest(Player::New) {}
};

TEST_F(NewDeckTopTest, WhatIsStillLockedSaysSo) {
  OpenTeam();
  Picture("new_team");
  Tap("btn_ChangeGroup");
  Tap("cmp_changeMenus/button", 1);
  EXPECT_EQ(Front(), "SystemMessageBelt");
  // The belt goes away by itself, so the test waits instead of tapping, and only then looks
  // whether the place has stayed.
  WaitUntil([this] { return Front() == "DeckQuestTop"; });
  EXPECT_EQ(Shown(), std::pair(0, 0));
  Picture("new_groups");
  Tap("cmp_changeMenus/button", 0);
  Tap("go_AssistLockIcon");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  WaitUntil([this] { return Front() == "DeckQuestTop"; });
  Tap("btn_Battle", 2);
  EXPECT_EQ(Front(), "DeckCardSelect");
  Picture("new_cards");
  // The refused tap must not move the place being edited, or the next card chosen could go to the
  // locked one.
  const int32_t place = DeckManager::instance()->editCardIndex;
  TapFor("Deck", 8);
  EXPECT_EQ(Front(), "SystemMessageBelt") << "the second assist cards are locked here, too";
  EXPECT_EQ(DeckManager::instance()->editCardIndex, place);
}

TEST_F(DeckTopTest, RunesThatWereTriedOutAreTakenBackAfterADetour) {
  OpenTeam();
  // What was saved before the try. The lambda below reads the working deck instead, which
  // btn_Remove changes without saving. After the detour the runes must still be off, and
  // btn_Revert must still know this first state, not the one found on coming back.
  const auto runes = UserDeckInfoEx::GetRuneUniqIDs(Stored());
  const auto tried = [] { return UserDeckInfoEx::GetRuneUniqIDs(*DeckManager::instance()->tempEditDeck); };
  Tap("cmp_RuneIcons/btn_LongDownableButton");
  Tap("btn_Remove");
  PageManager::instance()->mainContext->Change("ShopTop"); // for what a further slot takes
  Settle();
  BackTo("DeckRuneEquip");
  EXPECT_NE(tried(), runes) << "they go on with it";
  Tap("btn_Revert");
  EXPECT_EQ(tried(), runes);
}

TEST_F(DeckTopTest, ATeamThatWasNeverNamedIsCalledByItsNumber) {
  OpenTeam();
  // Five steps from place 0 lead to place 5. Names count from one, so the number shown is 6.
  for (int i = 0; i < 5; i++) {
    Tap("btn_Right");
    WaitUntil([this] { return !On<DeckQuestTop>().lst_MemberList->isMove(); });
  }
  EXPECT_EQ(On<DeckQuestTop>().txt_DrawTeamName->GetText(), "第6隊");
  EXPECT_EQ(DeckUtility::GetEditDeckInfo()->name, "第6隊");
}

TEST(DeckRuneEquipTest, EffectsStandInShortLines) {
  // Gives b, c, d and so on, with a after z. Neighbours always differ, so a unit lost or doubled
  // at a line break shows.
  const auto units = [](int count) {
    std::string text;
    for (int i = 1; i <= count; i++) text += char('a' + i % 26);
    return text;
  };
  const std::string text = units(40);
  // A line holds 14 units: 27 become 14 and 13, and 40 become 14, 14 and 12. The first line begins
  // with the dot, the following ones with a space.
  EXPECT_EQ(DeckRuneEquip::ConvertTextLine(units(27)), "･" + text.substr(0, 14) + "\n " + text.substr(14, 13));
  EXPECT_EQ(DeckRuneEquip::ConvertTextLine(text),
            "･" + text.substr(0, 14) + "\n " + text.substr(14, 14) + "\n " + text.substr(28));
}

TEST_F(NewDeckTopTest, ASecondTeamIsFilledBeforeItFights) {
  OpenTeam();
  Tap("btn_Right");
  WaitUntil([this] { return !On<DeckQuestTop>().lst_MemberList->isMove(); });
  // Reading the requests also clears them. What was sent up to here is dropped, so that the next
  // call shows only what btn_Start has caused.
  Requests();
  Tap("btn_Start");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  EXPECT_EQ(Requests(), "");
  WaitUntil([this] { return Front() == "DeckQuestTop"; });
  Tap("btn_Battle");
  Tap("btn", 1); // behind the entry that takes one out
  Tap("btn_OK");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Picture("second_team");
  Tap("btn_Start");
  // The order counts: the team has to be saved before the battle starts with it.
  EXPECT_THAT(Requests(), testing::StartsWith("UpdateDeck StartStory"));
}

TEST_F(DeckTopTest, ARuneThatWasTakenApartOnADetourIsNotTriedOutAnyMore) {
  OpenTeam();
  Tap("cmp_RuneIcons/btn_LongDownableButton");
  ASSERT_EQ(Front(), "DeckRuneEquip");
  const auto& runes = *RuneInventoryManager::instance();
  int32_t place = 1; // behind the entry that takes one off
  // Passes over runes that are worn or locked; the player of these tests has to own one that is
  // neither. A worn rune might already be in the deck, and the count of 1 below would not show
  // that the tap put it there.
  while (runes.IsEquip(runes.GetInventoryData(place)->uniqid()) || runes.GetInventoryData(place)->userRune->is_lock) {
    place++;
  }
  const int64_t rune = runes.GetInventoryData(place)->uniqid();
  TapFor("SelectRune", place);
  const auto tried = [] { return UserDeckInfoEx::GetRuneUniqIDs(*DeckManager::instance()->tempEditDeck); };
  ASSERT_EQ(std::ranges::count(tried(), rune), 1);
  PageManager::instance()->mainContext->Change("RuneTop"); // as the question of a full storage leads there
  Settle();
  SocialsvProtoGen::Send(proto::DisassembleRuneSendData{.uniqids = {rune}, .items = {}, .convert_money = {}},
                         {&*DeckManager::instance(), [](const auto&) {}});
  Settle();
  ASSERT_EQ(RuneManager::instance()->GetUserRuneInfo(rune), nullptr);
  BackTo("DeckRuneEquip");
  // The working deck outlives the detour and still held the id of a rune that is gone. It has to
  // be dropped on return, so that btn_Ok saves and leads to the team.
  EXPECT_EQ(std::ranges::count(tried(), rune), 0);
  Tap("btn_Ok");
  EXPECT_EQ(Front(), "DeckQuestTop");
}

// Their power, and the HP with which they begin: with assist cards, runes and friendship, and lent ones, too.
TEST_F(DeckTopTest, EverybodyFightsAsStrongAsTheirTeamShows) {
  HaveBeenHome();
  servers::Common common{.addresses = {},
                         .state = servers::State(""),
                         .content = servers::Content("content/server"),
                         .tables = servers::Tables("content/server")};
  servers::SocialTurn turn{common};
  // The turn points into common.state, so common has to live as long as the turn does.
  turn.player = &common.state.Add("device");
  turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("grown_player");
  for (const proto::UserDeckInfo& deck : turn.All<proto::UserDeckInfo>()) {
    // Pairs of power and HP at the start. Vectors are equal only with the same length and order,
    // so empty places are left out of the client's list, and the fighters must come in the order
    // of the members.
    std::vector<std::pair<int32_t, int32_t>> shown, real;
    for (const DeckMemberCards& member : MembersOf(deck, 0)) {
      if (member.battle) shown.emplace_back(member.Power(), member.HpAtStart());
    }
    for (const servers::Fighter& fighter : servers::PartyOf(turn, deck, 0, FavoritePlace::None)) {
      real.emplace_back(servers::PowerOf(turn.Constants(), fighter), fighter.usualHp);
    }
    EXPECT_EQ(real, shown) << engine::EnumName(deck.deck_type) << deck.deckid;
  }
}

} // namespace
