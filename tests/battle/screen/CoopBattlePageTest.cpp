/*
 * Plays battles of several players on their page, from the opening of the room to the rewards and
 * the repeated battle. The fixture chooses Coop with matching before a room is opened, and Start
 * then waits until the player can act. Tests drive the page by taps and read the state of the
 * battle through InGameMediator::manager(). Some also send orders to the server, so that nobody
 * falls before the moment they are about.
 */
#include "app/start/Visitor.h"
#include "battle/net/CoopRooms.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/result/InGameBattleResultCoop.h"
#include "battle/result/InGameBattleResultTop.h"
#include "battle/screen/InGameTargetSelect.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "data/tables/SceneTables.h"
#include "game/decks/DeckUtility.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "shared/quests/StampRoom.h"
#include "shared/quests/StampSlideMenu.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"

// A battle of several players on the screen. Where nobody comes, the server plays the others.
struct CoopBattlePageTest : BattlePageTest {
  CoopBattlePageTest() {
    StoryManager::instance()->Choose({.battle = WorkerType::Coop});
    StoryManager::instance()->coopToPlay().mode = BattleJoinType::Matching;
  }
  void Start() {
    constexpr int32_t lasting = 1000103; // an easier boss may have fallen before it is the player's turn
    CoopRooms::StartCoop(WorkerType::Coop, lasting, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), {});
    WaitUntil([] { return Actor() != nullptr; });
  }
};

TEST_F(CoopBattlePageTest, IsPlayedAgainByItselfAsOftenAsWanted) {
  const int32_t deck = DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common);
  AutoManager& repeats = *AutoManager::instance();
  repeats.SetAutoBattleSetting(2, true);
  CoopRooms::StartCoop(WorkerType::Coop, 1000101, deck, {});
  ASSERT_TRUE(repeats.TryPlayAndExecuteFirst(deck));
  // Asks whether the page is open at all, not whether it is in front, because other pages may
  // cover it here.
  const auto reach = [this](const char* page) {
    WaitUntil([page] { return PageManager::instance()->mainContext->FindPage(page); });
  };
  reach("InGameTop");
  WaitUntil([] { return !Visitor::PlacesOf("btn_ToggleButton").empty(); }); // above the cover
  Picture("repeated_battle");

  // The time to thank the others may run out while the next room opens: that is no end of the next battle.
  const engine::Ref<InGameManager> first = InGameMediator::manager();
  // The reference turns empty when the first battle is gone, so this waits until it has been
  // replaced by the next one.
  WaitUntil([&first] { return !first && InGameMediator::isValid(); });
  // Lets the time for stamps run out on the old result page while the next battle already exists.
  On<InGameBattleResultTop>().cmp_SubCoop->onUpdateStampTime(0);

  reach("QuestMultiRoom");
  // The old page's end of time must not have taken the handler from the new battle's client.
  EXPECT_TRUE(InGameMediator::manager()->actionsvClient->ownUserHandler);
  // Both plays that were set with SetAutoBattleSetting have been counted.
  EXPECT_EQ(repeats.autoData->num, 2);
  // All plays are done, which a message tells; the other pages wait for the answer.
  WaitUntil([this] { return Front() == "SystemMessage" && !Visitor::PlacesOf("btn_Button1").empty(); });
  Picture("repeated_end");
  Tap("btn_Button1");
  // The count is kept until the message is answered, and only then dropped.
  EXPECT_FALSE(repeats.autoData);
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("QuestSelectTop"));
}

TEST_F(CoopBattlePageTest, SomebodyIsShownWhenAllOwnCardsHaveFallen) {
  Start();
  const InGameEntities& entities = *InGameMediator::manager()->entities;
  const InGameCard* winner = nullptr;
  for (InGameCard* card : entities.cards) {
    // Remembers a teammate's card with a character on the stage; with several, the last one stays.
    // It is named as the winner further down.
    if (card->player.isTeammate() && card->hasCharacterObject()) winner = card;
    if (!card->player.isSelf()) continue;
    card->cache.param.hp_now = 0;
    if (!card->hasCharacterObject()) continue;
    card->characterObject()->alphaResetFlag = false;
    // Own characters are made invisible as if they had fallen, so the page has to bring one back
    // by itself to show it.
    card->characterObject()->SetAlpha(0);
  }
  ASSERT_NE(winner, nullptr);
  // Gathers the cards whose characters can really be seen: active and not faded out. It looks anew
  // at each call, as the page changes in between.
  const auto shown = [&entities] {
    std::vector<const InGameCard*> cards;
    for (const InGameCard* card : entities.cards) {
      const auto* character = card->characterObject();
      if (character && character->Object().IsActive() && character->alpha() > 0) cards.push_back(card);
    }
    return cards;
  };
  // The 0 in place of a card's id says that no card has won, and the page then falls back on a
  // card of the player.
  entities.self()->OnRecvUpdateResult(GameResult::Win, 0, {});
  entities.opponent()->OnRecvUpdateResult(GameResult::Lose, 0, {});
  PageManager::instance()->mainContext->Change("InGameBattleResult");
  Reach("InGameBattleResult");
  Picture("coop_endless");
  EXPECT_EQ(shown().size(), 1u);
  for (const InGameCard* card : shown()) EXPECT_TRUE(card->player.isSelf()) << "nobody has beaten an endless boss";

  entities.opponent()->OnRecvUpdateResult(GameResult::Lose, winner->objid(), {});
  // The page has already made its choice, so it has to start again to take up the winner that was
  // just named.
  On<InGameBattleResultTop>().Restart();
  Settle();
  Picture("coop_friend_won");
  // Exactly the teammate's card is left, so the own card shown before has to be hidden again.
  EXPECT_EQ(shown(), std::vector{winner});
}

TEST_F(CoopBattlePageTest, IsFoughtWithOthersAndOffersAnother) {
  Start();
  Picture("coop_turn");
  Tap("btn_MultiDeck");
  PassSeconds(.5); // it slides in
  Picture("coop_deck");
  Tap("btn_StampButton");
  Tap("swt_Tab/tab", 3);
  for (int tap = 0; tap < 2; tap++) Tap("lst_StampSlideMenuList/cmp_btn"); // the first one chooses it
  Picture("coop_cheers");
  ASSERT_EQ(StampRoom::Current()->stampLog.size(), 1u);
  EXPECT_EQ(StampContainer::Find(StampRoom::Current()->stampLog[0].stampid)->category, "応援");
  Tap("btn_StampButton");
  FightToTheEnd();
  StampSlideMenu& stamps = *StampRoom::Current()->stampSlideMenu();
  // Opened only after the fight, so that the menu is still open when the result arrives and has to
  // be closed by it.
  stamps.ToggleMenu(); // somebody was about to cheer
  Reach("InGameBattleResult");
  EXPECT_FALSE(stamps.isOpen()) << "they would cover the result";
  const auto& result = On<InGameBattleResultTop>();
  WaitUntil([&result] { return result.go_Button->IsActive(); });
  Settle();
  Picture("coop_result");
  Tap("btn_StampButton"); // for a while they can still thank each other
  Picture("coop_stamps");
  Tap("btn_StampButton");
  Tap("btn_RematchButton");
  EXPECT_EQ(Front(), "InGameRematch");
  Picture("coop_rematch");
  // Declines the rematch, which leads back to the same result and leaves its other button to be
  // tapped.
  Tap("btn_Button2");
  EXPECT_EQ(Front(), "InGameBattleResult");
  Tap("btn_NextButton");
  Reach("QuestMultiResultRewards"); // what the battle has brought
  Picture("coop_rewards");
  Tap("btn_OK");
  EXPECT_EQ(Front(), "QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
}

// The server is ahead of what clients show, the more the longer others act.
TEST_F(CoopBattlePageTest, EverybodyHasTheWholeTimeToChooseAndSeesWhoseTurnItIs) {
  // The first value tells whether a time to choose is running, the second how much of it is left.
  // Without an actor it gives false and 0, so waiting for the first value also waits for the turn.
  const auto timeLeft = [] { return Actor() ? Actor()->GetSelectTime() : std::pair(false, 0); };
  Start();
  for (int turn = 1; turn <= 5 && !IsOver(); turn++) {
    WaitUntil([&] { return timeLeft().first; });
    // Measured as soon as the choice opens, before the wait below uses up any of it.
    EXPECT_GE(timeLeft().second, 19) << "in turn " << turn;
    PassSeconds(2); // the icons move
    EXPECT_EQ(On<InGameTop>().cmp_Timeline->cmp_ActiveCharacter->card(), Actor()) << "in turn " << turn;
    // Both sides get it, so that the battle lasts for all five turns.
    for (const char* side : {"0", "1"}) {
      Order(std::string("/buff_mode ") + side + " muteki on"); // nobody falls
      if (turn == 3) Order(std::string("/full ") + side);      // then they use their special skills
    }
    TapAttack();
    // The first tap may already have used the skill, in which case there is no actor left to tap
    // for.
    if (Actor()) TapAttack();
  }
}

TEST_F(CoopBattlePageTest, WhatHelpsAllIsAimedAtThePlayers) {
  // Position is the command's value and content is the place of its button: a command of value 1
  // is found at buttons[1], the button with index 3.
  constexpr std::array<size_t, 4> buttons = {1, 3, 2, 0}; // by command
  Start();
  InGameCard* card = nullptr;
  GameCardSelectSkill command{};
  // Reads card by reference, so card must be set to the current actor before this is called. A
  // command counts only if it can be used now and its selected target is the whole party; one
  // without a selection is passed over.
  const auto helpsAll = [&](GameCardSelectSkill one) {
    const auto* select = InGameSkillOrder::FindSelect(card->skillOrder.GetSkillTargetInfoFromCommand(one, false));
    return card->skillOrder.IsActiveSkillFromCommand(one) && select && select->target_type == SkillTargetType::Party;
  };
  Order("/buff_mode 1 muteki on"); // nobody falls
  Order("/full 0");                // so that they can use their special skills
  // Not every card has such a skill, so the others just attack until the turn comes to one that
  // does.
  while (!HasFailure()) {
    WaitUntil([] { return Actor() != nullptr; });
    card = Actor();
    const auto found = std::ranges::find_if(InGameSkillOrder::Commands, helpsAll);
    if (found != InGameSkillOrder::Commands.end()) {
      command = *found;
      break;
    }
    TapAttack();
    if (Actor()) TapAttack();
  }
  Tap("cmp_SkillIcons/btn_SkillIcon", buttons[size_t(command)]);
  PassSeconds(1);
  Picture("coop_players");
  const InGameTargetSelect& list = *On<InGameTop>().cmp_TargetSelect;
  size_t shown = 0;
  // Counts only the active children, since the list may hold more entries than it shows.
  for (size_t i = 0; i < list.go_Items->ChildCount(); i++) shown += list.go_Items->Child(i).IsActive();
  EXPECT_EQ(shown, 3u);
  Tap("btn_All");
  // The tap alone proves little; the battle must have taken the card's action for it to become the
  // latest one.
  WaitUntil([&card] { return card->player.latestActionCard == card; });
}

TEST_F(CoopBattlePageTest, WhatAutoPlayWasAboutToChooseIsStillSeenOnceItIsOff) {
  Start();
  Tap("btn_Auto");
  const InGamePlayer& self = *InGameMediator::manager()->entities->self();
  // A chosen card isn't enough: the icon of its predicted skill must be set too, or there would be
  // nothing to keep.
  WaitUntil([&self] { return self.selectCard && self.selectCard->predictSkillIconIdCache > 0; });
  // Keeps hold of the card itself, because the check is about this card whatever selectCard points
  // to once auto play is off.
  const InGameCard& card = *self.selectCard;
  On<InGameTop>().SetAuto(false, false);
  EXPECT_GT(card.predictSkillIconIdCache, 0);
}
