/*
 * Plays story battles through their pages by taps, swipes and, in some tests, by messages fed in
 * as if a server had sent them, then checks both the screen and the state of the battle. A test
 * mostly starts a story, waits until Actor() is not null, which means that a card may choose, and
 * taps the attack twice: the first tap chooses, the second confirms. The battle is reached through
 * InGameMediator::manager() and ends when its page is left. Animations and the camera take time,
 * so many checks wait for a condition or let some seconds pass first.
 */
#include "app/debug/DeveloperWindow.h"
#include "battle/directions/InGameOfferDirections.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/screen/InGameActiveCharacterSkillButton.h"
#include "battle/screen/InGameBattleDamage.h"
#include "battle/screen/InGameBattleStatusInformation.h"
#include "battle/screen/InGameDebugWindow.h"
#include "battle/screen/InGameOfferCutin.h"
#include "battle/screen/InGameOfferStatus.h"
#include "battle/screen/InGameOverlay.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameResultCutin.h"
#include "battle/screen/InGameSkillInformation.h"
#include "battle/screen/InGameTemplates.h"
#include "battle/screen/InGameTop.h"
#include "battle/simulator/BattleMessages.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameLogic.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "game/home/UserManager.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/action/PacketHub.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "shared/icons/Icon.h"
#include "stage/render/RenderManager.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/text/RichText.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/LongDownableButton.h"

namespace {

// The battles of the story on the screen, from the first touch to where the result leads.
struct StoryBattlePageTest : BattlePageTest {
  // The battle that follows has the next higher number, 100010102, which the first test relies on.
  static constexpr int32_t FirstStory = 100010101;

  StoryBattlePageTest() : BattlePageTest(Player::New) {}

  // GoBack asks whether to give up, and btn_Button1 says yes; btn_Button2 would lead back into the
  // battle. A failed assertion leaves this helper alone, and the test that called it runs on.
  void GiveUp() {
    GoBack();
    ASSERT_EQ(Front(), "InGameYesNo");
    Tap("btn_Button1");
    Reach("InGameDefeatTipsScreen");
  }
};

// For a player who is strong enough for any of them.
struct ToldBattlePageTest : BattlePageTest {
  // The next card that strikes enemies, its attack chosen. Whose attack helps friends acts before it.
  InGameCard& Attacker() {
    // Each round chooses an attack with one tap. If it aims at an enemy, the card is returned with
    // its choice still unconfirmed. If it aims at a friend, the tap in the loop's head confirms
    // it, and the next card gets its turn.
    for (;; TapAttack()) {
      WaitUntil([] { return Actor() != nullptr; });
      InGameCard& card = *Actor();
      TapAttack();
      // The failure is asked for first: it ends a loop that might otherwise go on forever, and it
      // spares the look at a target that may be missing.
      if (HasFailure() || !card.skillOrder.targets.FrontCard()->player.isFriendSide()) return card;
    }
  }
  // One whom that card could aim at, but doesn't.
  static const InGameCard* OtherEnemy(const InGameCard& card) {
    // The last match is kept. It stays null when the attack already aims at all the enemies still
    // working, so callers have to check it before they touch the figure.
    const InGameCard* other = nullptr;
    for (const InGameCard* one : InGameMediator::manager()->entities->cards) {
      if (!one->player.isFriendSide() && one->isWorking() && !card.skillOrder.targets.Contains(*one)) other = one;
    }
    return other;
  }
  // Aims a little above the figure's origin, where its body is. The camera answers in pixels of
  // the scaled picture, while a touch needs those of the window: at a scale of 0.5, 400 becomes
  // 800. The place holds only as long as the camera rests, hence the pauses before it is used.
  static engine::Vector2 PlaceOf(const InGameCard& enemy) {
    const engine::Vector3 chest = enemy.characterObject()->_position() + engine::Vector3(0, .8f, 0);
    return engine::Vector2(RenderManager::instance()->mainCamera->WorldToScreen(chest)) /
           RenderManager::instance()->renderScale;
  }
  // A swipe that ends where it began counts as a touch on that point of the scene, not on a widget
  // found by name.
  void TouchFigure(const InGameCard& enemy) { Swipe(PlaceOf(enemy), PlaceOf(enemy)); }
  void TouchTension() { Touch(*On<InGameTop>().cmp_ActiveCharacter->go_TriggerBase); }
};

struct InterruptedBattleTest : WholeGame<BattlePageTest> {};

// Says what a server would.
struct ToBattle : BattleMessages::Sink {
  // The message enters through the hub of the running battle's client, so the battle handles it
  // like one received. The client is looked up for each message, which means that a battle must be
  // running. The data is moved on and belongs to the packet afterwards.
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override {
    InGameMediator::manager()->actionsvClient->hub().RecvPacket(Pelmo::Packet::Create(header, std::move(data)));
  }
};

} // namespace

TEST_F(StoryBattlePageTest, TheFirstIsWonAndLeadsToTheSecondWhichIsLost) {
  // This test goes through the menus as a player would, because the way there is part of what it
  // checks; the others take the shortcut of StartStory.
  HaveBeenHome();
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  Tap("t_Tabs", 3);
  Tap("btn_MainQuest");
  ASSERT_EQ(Front(), "QuestSelectTop");
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button", 1);
  GoToBattle();
  EXPECT_EQ(StoryManager::instance()->storyId, FirstStory);
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextBattleButton");
  SkipStory();
  GoToBattle();
  EXPECT_EQ(StoryManager::instance()->storyId, FirstStory + 1);
  TapAttack();
  TapAttack();
  // The confirmed attack has to play out first, so that the battle is given up in the middle of a
  // later turn.
  WaitUntil([] { return Actor() != nullptr; });
  GiveUp();
  Picture("defeat");
  Tap("btn_Next");
  Reach("QuestSelectTop");
  // Leaving by way of the defeat must also take the battle down, not just cover its page.
  EXPECT_FALSE(InGameMediator::isValid());
}

TEST_F(StoryBattlePageTest, ASkillIsChosenAndMeant) {
  StartStory(FirstStory);
  EXPECT_TRUE(On<InGameTop>().cmp_ActiveCharacter->cmp_SkillIcons[2]->go_Lock->IsActive()) << "of the second assistant";
  Picture("battle_turn");
  InGameCard& card = *Actor();
  // One tap sets the command and its targets but doesn't let the card act, so the turn is still
  // open when the question about giving up comes.
  TapAttack();
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Attack);
  ASSERT_NE(card.skillOrder.targets.FrontCard(), nullptr);
  EXPECT_FALSE(card.skillOrder.targets.FrontCard()->player.isFriendSide());
  Picture("battle_skill");

  GoBack();
  EXPECT_EQ(Front(), "InGameYesNo");
  Picture("battle_giveup");
  Tap("btn_Button2");
  EXPECT_EQ(Front(), "InGameTop");
  EXPECT_NE(Actor(), nullptr) << "the battle goes on";
}

TEST_F(StoryBattlePageTest, AutoEndsWhenItIsSwitchedOff) {
  StartStory(FirstStory);
  const InGamePlayer& self = *InGameMediator::manager()->entities->self();
  Tap("btn_Auto");
  // An own card has to act by itself first, which proves that auto play was really on before it is
  // switched off.
  WaitUntil([&self] { return self.latestActionCard != nullptr; });
  Tap("btn_Auto");
  WaitUntil([] { return Actor() != nullptr; });
  const InGameCard* next = Actor();
  // Auto play would have time to choose in these seconds. That the same card still waits shows
  // that it is off, not merely late.
  PassSeconds(4);
  EXPECT_EQ(Actor(), next) << "it waits for its player";
}

TEST_F(ToldBattlePageTest, AnotherWindowInFrontEndsAutoPlay) {
  StartStory(100010101);
  const InGameTop& page = On<InGameTop>();
  Tap("btn_Auto");
  EXPECT_TRUE(page.isAuto());
  // Stands for another window taking the focus. Auto play must be off as soon as the call returns,
  // since nothing is waited for before the check.
  engine::World::Current().TellFocused(false);
  EXPECT_FALSE(page.isAuto());
}

// The first turns: neither the special skill nor the tension is there yet.
TEST_F(ToldBattlePageTest, WhatIsTouchedTooEarlyDoesNothingAndTakesNoChoiceBack) {
  StartStory(100010101);
  InGameCard& card = *Actor();
  constexpr size_t special = 0;
  // The first tap chooses the special skill. The second, and then the touch on the enemy's bar,
  // would confirm it if it were ready; here the choice has to stand without being carried out.
  Tap("cmp_SkillIcons/btn_SkillIcon", special);
  Tap("cmp_SkillIcons/btn_SkillIcon", special);
  Tap("go_EnemyStatus/btn_Button");
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Special);
  Picture("battle_too_early");
  // The attack replaces that choice, and the touch on the tension must neither cancel it nor end
  // the turn.
  TapAttack();
  TouchTension();
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Attack);
  EXPECT_EQ(Front(), "InGameTop");
  EXPECT_EQ(Actor(), &card) << "it can still choose";
}

TEST_F(ToldBattlePageTest, WhoeverTakesAChoiceBackSeesTheEnemiesAsBefore) {
  using Camera = InGameCameraManager::Type;
  const auto camera = [] { return InGameCameraManager::instance()->currentCameraType; };
  const auto tapAssist = [this] { Tap("cmp_SkillIcons/btn_SkillIcon", 2); };
  StartStory(100010203);
  // The loop needs a card whose assist is for its own side, which it knows by the camera. For any
  // other, a second tap confirms the assist, and the next card that may choose is tried with a
  // first tap.
  tapAssist();
  while (camera() != Camera::SelectMyside && !HasFailure()) { // whose assist hinders enemies acts before
    tapAssist();
    WaitUntil([] { return Actor() != nullptr; });
    tapAssist();
  }
  const InGameCard& card = *Actor();
  const auto& enemies = InGameMediator::manager()->entities->opponent()->party();
  for (const InGameCard* enemy : enemies) {
    // While friends are being chosen, enemies are hidden by this flag alone. Their objects stay
    // active, so what runs on them isn't interrupted.
    EXPECT_EQ(enemy->characterObject()->rendererOffFlag, RendererOffFlag::Action);
    EXPECT_TRUE(enemy->characterObject()->Object().IsActive()) << "it would break off what it does";
  }
  // A touch on a button that has nothing to do with the choice takes it back. Command, camera,
  // enemies and the marks of their elements must all return to how they were, not just the
  // command.
  Tap("btn_Speed");
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Unknown);
  EXPECT_EQ(camera(), Camera::SelectOpponent);
  for (const InGameCard* enemy : enemies) {
    EXPECT_EQ(enemy->characterObject()->rendererOffFlag, RendererOffFlag::None);
    EXPECT_FALSE(enemy->partyStatus->img_AttrComp->Object().IsActiveSelf());
  }
}

TEST_F(ToldBattlePageTest, DevelopersChangeTheBattleByTheirWindow) {
  DeveloperWindow::Add();
  StartStory(100010101);
  InGameDebugWindow& window = *On<InGameTop>().cmp_ForDebug;
  Tap("DEV");
  Tap("Window");
  EXPECT_TRUE(window.go_Group->IsActive());
  Tap("invincible");
  Picture("developers");
  // True only if the query succeeds and also reports the buff as present. It is polled, because
  // the change arrives some time after the tap.
  const auto isInvincible = [&window] {
    int32_t side = 0;
    bool hasFunc = false;
    return window.GetDebugBuffCommandParameter(1001, 98000, side, hasFunc) && hasFunc;
  };
  WaitUntil(isInvincible, 20);
  Tap("DebugSetSelectedCard");
  Tap("poison"); // which no battle has
  // A buff that doesn't exist has to be answered with a message, and the battle goes on behind it.
  // GoBack closes the message so that the window can be tapped again.
  Reach("SystemTopScrollMessage");
  GoBack();
  Tap("btn_Toggle");
  EXPECT_FALSE(window.go_Group->IsActive());
  // This plays the word of victory alone. The battle itself isn't over, as Actor() shows at the
  // end of the test.
  Tap("DebugPlayResult");
  const InGameResultCutin& word = *On<InGameTop>().cmp_Overlay->cmp_ResultCutin;
  EXPECT_TRUE(word.Object().IsActive() && word.createEffectCtrl) << "a victory shines";
  Tap("DEV");
  PassSeconds(.3);
  Picture("developers_result");
  EXPECT_NE(Actor(), nullptr);
}

TEST_F(StoryBattlePageTest, WhoeverAssistsIsNamedLongEnoughToBeRead) {
  StartStory(FirstStory);
  Tap("cmp_SkillIcons/btn_SkillIcon", 3);
  Tap("cmp_SkillIcons/btn_SkillIcon", 3);
  const auto isNamed = [] {
    return PartOf(*InGameMediator::manager(), &InGameTop::cmp_Overlay)->IsPlayingAssistCutin();
  };
  WaitUntil(isNamed);
  // Taken at the moment the name appears, so the half second for the picture counts as well. If it
  // is 12.0 now, the name may not be gone before 13.0.
  const double start = engine::Clock::Current().GameTime();
  PassSeconds(.5);
  Picture("battle_assist");
  WaitUntil([&] { return !isNamed(); });
  EXPECT_GE(engine::Clock::Current().GameTime(), start + 1);
}

TEST_F(StoryBattlePageTest, ADefeatIsToldLongEnoughToBeRead) {
  StartStory(FirstStory);
  const InGameManager& battle = *InGameMediator::manager();
  Order("/buff_mode 1 tuyoi on");
  // With one point left, an own card falls to the first blow that hurts it, so the fight ends in a
  // defeat soon.
  for (const InGameCard* card : battle.entities->self()->cards) Order(engine::Format("/hp {0} 1", card->objid()));
  // Kept as a Ref because the page may go away, and its parts with it, while the test still waits.
  // That is why the last wait asks whether it is still there before it looks at its object.
  const engine::Ref<InGameResultCutin> word = PartOf(battle, &InGameTop::cmp_Overlay)->cmp_ResultCutin;
  FightToTheEnd();
  WaitUntil([&word] { return word->Object().IsActive(); });
  const double start = engine::Clock::Current().GameTime();
  PassSeconds(.5);
  Picture("battle_lost");
  EXPECT_TRUE(word->go_ImageLose->IsActive());
  WaitUntil([&word] { return !word || !word->Object().IsActive(); });
  EXPECT_GE(engine::Clock::Current().GameTime(), start + 1);
}

TEST_F(StoryBattlePageTest, AWonBattleIsFoughtAgain) {
  StartStory(FirstStory);
  // Asks for the page anew at each call, since the one from before the rematch may be gone by
  // then.
  const auto flashOfSpecial = [this] { return On<InGameTop>().cmp_ActiveCharacter->cmp_SkillIcons[3]->activeAlpha(); };
  // Noted in the first turn and compared with the first turn of the rematch. A charge left over
  // from the end of the fight would make the two differ.
  const float flash = flashOfSpecial();
  FightToTheEnd();
  SeeResult();
  Tap("btn_RematchButton");
  ASSERT_EQ(Front(), "InGameRematch");
  Picture("rematch");
  Tap("btn_Button1");
  WaitUntil([] { return Actor() != nullptr; });
  EXPECT_EQ(Front(), "InGameTop");
  EXPECT_EQ(flashOfSpecial(), flash);
  Picture("rematch_turn");
  GiveUp();
  Tap("btn_Next");
  Reach("QuestSelectTop");
}

TEST_F(StoryBattlePageTest, ATouchOnARewardLeadsOnLikeOneBesideIt) {
  StartStory(FirstStory);
  FightToTheEnd();
  Reach("InGameBattleResult");
  auto& result = On<InGameBattleResultTop>();
  const InGameBattleResult01& panel = *result.cmp_Sub01;
  // Rewards are shown in two places, and both are tried. The touch in the first round leads on
  // from the panel, so the result has to be restarted for the second.
  for (const engine::SceneObject* rewards : {&panel.cmp_DropItem->Object(), panel.go_ClearList.Get()}) {
    SCOPED_TRACE(rewards->Name());
    result.Restart();
    // A touch counts once go_Tap is active. The icon is looked for after that, when it has settled
    // in its place.
    WaitUntil([&result] { return result.go_Tap->IsActive(); });
    Settle();
    const auto* icon = rewards->GetBelow<Icon>();
    ASSERT_NE(icon, nullptr);
    Touch(icon->Object());
    // The panel goes away only if the icon lets the touch pass on instead of keeping it for
    // itself.
    WaitUntil([&panel] { return !panel.Object().IsActive(); }, 10);
  }
}

TEST_F(ToldBattlePageTest, AnEnemyIsAimedAtByItsFigureAndByItsBar) {
  StartStory(100010204); // against three
  const InGameManager& battle = *InGameMediator::manager();
  InGameCard& card = Attacker();
  const InGameCard* other = OtherEnemy(card);
  ASSERT_NE(other, nullptr);
  PassSeconds(1); // the camera goes there
  // The swipe starts near the left edge, at (80, 240) in a window of 1600 by 600, and ends on the
  // other enemy. If its end were taken for a touch, that enemy would become the target.
  Swipe(engine::Screen::Current().Size() * engine::Vector2(.05f, .4f), PlaceOf(*other));
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Unknown) << "a swipe only takes the choice back";
  EXPECT_EQ(Actor(), &card);
  // The swipe has taken the choice back, so the attack is chosen again and the camera needs its
  // second once more.
  TapAttack();
  PassSeconds(1);
  // A touch on a figure does two things at once: it changes the target and confirms the attack.
  TouchFigure(*other);
  EXPECT_EQ(card.skillOrder.targets.FrontCard(), other);
  EXPECT_TRUE(On<InGameTop>().cmp_ActiveCharacter->isDecided);
  Picture("battle_figure");

  // The next card to strike, again with its attack chosen but not confirmed.
  const InGameCard* next = &Attacker();
  PassSeconds(1);
  Tap("go_EnemyStatus/btn_Button");
  // The latest card changes to this one when it acts, so the wait ends only if the touch on the
  // bar confirmed its attack.
  WaitUntil([&] { return battle.entities->self()->latestActionCard == next; });
}

TEST_F(ToldBattlePageTest, EnemiesAreAimedAtInAWindowOfAnyShape) {
  StartStory(100010204);
  // One window is square and the other very wide. The shape changes while a choice is open, and
  // the enemy's place is worked out afterwards, because the camera's view depends on the shape.
  for (const auto& [width, height] : {std::pair(800, 800), {1600, 600}}) {
    InGameCard& card = Attacker();
    engine::Screen::Current().Resize(width, height);
    PassSeconds(1);
    Picture("battle_" + std::to_string(width));
    const InGameCard* other = OtherEnemy(card);
    ASSERT_NE(other, nullptr);
    TouchFigure(*other);
    EXPECT_EQ(card.skillOrder.targets.FrontCard(), other) << width;
  }
}

TEST_F(ToldBattlePageTest, MissionsThatAreKnownAreNoNewsAfterTheLineWasLost) {
  StartStory(100010204);
  TapAttack();
  TapAttack();
  WaitUntil([] { return Actor() != nullptr; });
  const InGameManager& battle = *InGameMediator::manager();
  // The room gives out a new token when the client enters it again, so a different one tells that
  // the connection has been made anew.
  const std::string token = battle.actionsvClient->roomSv.auth_token;
  const auto& news = PartOf(battle, &InGameTop::cmp_Overlay)->cmp_OfferCutin;
  // Makes the client believe that its line broke, without any real fault of the network.
  Network::iact()->CatchException(std::runtime_error("lost"));
  bool isTold = false;
  const double start = engine::Clock::Current().GameTime();
  WaitUntil([&] {
    // Gathered at each look, since the cut-in could come and go again before the wait ends.
    isTold |= news->Object().IsActive();
    // A new token alone isn't enough: three seconds have to pass as well, so that news which comes
    // late would still be seen.
    return battle.actionsvClient->roomSv.auth_token != token && engine::Clock::Current().GameTime() > start + 3;
  });
  EXPECT_FALSE(isTold);
  EXPECT_NE(Actor(), nullptr) << "the battle goes on";
  Picture("battle_again");
}

TEST_F(ToldBattlePageTest, ABossIsSeenWithAllItsValuesAfterItsEntrance) {
  StartStory(100010106);
  const InGameManager& battle = *InGameMediator::manager();
  // Fights until the boss comes in. The boss is looked for again right after the wait, because it
  // may arrive while no card can choose, and then there would be nothing to tap.
  while (!battle.entities->GetBoss() && !HasFailure()) {
    WaitUntil([&battle] { return Actor() || battle.entities->GetBoss(); });
    if (battle.entities->GetBoss()) break;
    TapAttack();
    // Asked again, as the turn may be over after the first tap.
    if (Actor()) TapAttack();
  }
  WaitUntil([] { return Actor() != nullptr; });
  PassSeconds(1);
  Picture("boss_turn");
  const InGameTop& page = On<InGameTop>();
  // The two widgets have different types, and a list in braces needs a single one, hence the casts
  // to their common base.
  for (const engine::Component* widget : {static_cast<engine::Component*>(page.cmp_BossStatus.Get()),
                                          static_cast<engine::Component*>(page.cmp_Offers.Get())}) {
    EXPECT_TRUE(widget->Object().IsActive());
    EXPECT_EQ(widget->Get<engine::CanvasGroup>()->Alpha(), 1);
  }

  InGameCard& boss = *battle.entities->GetBoss();
  const engine::Vector2 size = engine::Screen::Current().Size();
  std::set<int> offsets; // of its mark from its head, in windows that leave more and more room above that
  // The width stays and the height grows up to it in steps of 20. A window of 1280 by 720 would be
  // tried in 29 heights, up to 1280 by 1280.
  for (int height = int(size.y); height <= int(size.x); height += 20) {
    engine::Screen::Current().Resize(int(size.x), height);
    PassSeconds(.1);
    engine::Vector2 head;
    float distance = 0;
    ASSERT_TRUE(boss.partyStatus->TryGetPlaceOfModel(head, distance));
    // Rounded to whole units, so that tiny differences between two sizes don't count as another
    // place.
    offsets.insert(int(std::round(boss.partyStatus->Object().LocalPosition().x - head.x)));
  }
  // Both places have to occur, and no third one: 0 is straight above the head, 120 is beside it
  // where there is too little room. A mark that slid from one to the other would add values in
  // between.
  EXPECT_EQ(offsets, (std::set{0, 120})) << "above or beside, never in front of it";
  engine::Screen::Current().Resize(int(size.x), int(size.y));

  // The gauge is filled by hand up to what the skill costs, and UpdateSp makes the widgets take
  // notice of it.
  boss.cache.param.sp_now = boss.spGaugeUse();
  boss.partyStatus->UpdateSp();
  EXPECT_TRUE(page.cmp_BossStatus->go_Warning->IsActive()) << "of its special skill";
  const auto& cards = battle.entities->cards;
  // Zero means that neither element is stronger. Such a card couldn't be expected to bring up the
  // mark, so one with any other result is looked for.
  const auto isUnlike = [&boss](const InGameCard* card) {
    return InGameLogic::CompElement(card->cardItem.element, boss.cardItem.element) != 0;
  };
  const auto attacker = std::ranges::find_if(cards, isUnlike);
  ASSERT_NE(attacker, cards.end());
  boss.partyStatus->UpdateSkillSelect(*attacker);
  EXPECT_TRUE(page.cmp_BossStatus->img_AttrComp->Object().IsActive()) << "whose element is the better one";
  PassSeconds(1);
  Picture("boss_warning");

  // The next boss is shown there, too.
  boss.partyStatus->OnDead();
  // The same boss stands in for the next one. Setting up the header must undo what the death did
  // to it, so that it can be touched and is fully visible again.
  boss.partyStatus->SetupWithBossHeader(boss, *page.cmp_BossStatus);
  PassSeconds(1);
  EXPECT_TRUE(page.cmp_BossStatus->btn_Button->IsInteractable());
  EXPECT_EQ(page.cmp_BossStatus->Get<engine::CanvasGroup>()->Alpha(), 1);
}

TEST_F(ToldBattlePageTest, ABossIsSeenWithTheSkillOfItsOwn) {
  constexpr int32_t skillid = 2912;
  StartStory(100010101);
  const InGameManager& battle = *InGameMediator::manager();
  ToBattle sink;
  BattleMessages messages(sink);
  // The turn is made up of messages alone: the first enemy uses the skill on the first own card.
  // The name of such a skill is shown by the same cut-in as that of an assistant.
  messages.BeginTurn(
      battle.entities->opponent()->party().Front()->objid(),
      {.skillid = skillid, .skillIndex = 2, .targetObjids = {battle.entities->self()->party().Front()->objid()}});
  messages.EndTurn({});
  WaitUntil([&battle] { return PartOf(battle, &InGameTop::cmp_Overlay)->IsPlayingAssistCutin(); });
  PassSeconds(.5);
  Picture("boss_skill");
}

TEST_F(ToldBattlePageTest, ThePointsOfAMissionFlyToTheOthers) {
  StartStory(100010101);
  const InGameManager& battle = *InGameMediator::manager();
  const InGamePlayer& self = *battle.entities->self();
  const auto& missions = self.battleOffer()->missions;
  ASSERT_FALSE(missions.empty());
  ToBattle sink;
  BattleMessages messages(sink);
  const auto& panel = *PartOf(battle, &InGameTop::cmp_ActiveCharacter);
  // Reports the points and a finished mission together, then waits until the points are on their
  // way. It returns while they still fly.
  const auto earn = [&](int32_t points) {
    messages.UpdateTp(self.objid(), points, 5);
    messages.TellGame<ActionsvGameMsgPackGen::UpdateBattleOfferMissionSimpleInfo>([&](auto& data) {
      const auto& mission = missions.front();
      // The end value is given twice, so the mission is reported as fulfilled, and by this player.
      data.missions = {{mission.gen_id, mission.end_value, mission.end_value, {self.userid()}, self.userid()}};
    });
    WaitUntil([&panel] { return panel.isBusyTpSilent(); });
  };
  earn(1);
  PassSeconds(.3);
  EXPECT_TRUE(panel.isBusyTpSilent());
  Picture("battle_points");
  WaitUntil([&panel] { return !panel.isBusyTpSilent(); });
  Picture("battle_points_there");

  earn(2);
  messages.TellObject<ActionsvCardMsgPackGen::ActionCanSelect>(Actor()->objid()); // a turn begins before they arrive
  // The flight has to come to its end even though a turn has begun meanwhile. A panel that stayed
  // busy would hang here.
  WaitUntil([&panel] { return !panel.isBusyTpSilent(); });
  PassSeconds(3);
  // The call is the check: it returns normally only if the panel becomes busy once more.
  earn(3); // and the next ones are awaited as ever
}

TEST_F(ToldBattlePageTest, ChangesHaveAWordAndAnIcon) {
  StartStory(100010101);
  const InGameCard& card = *Actor();
  ToBattle sink;
  // The first part is the change to be announced, the list is what the card has afterwards: attack
  // raised by 10 for two turns and defence lowered by 10 for one.
  BattleMessages(sink).ShowBuff(card.objid(), {BattleParamType::Atk, 3003, 100},
                                {{BattleParamType::Atk, 10, 1, {.order = 1, .turn = 2, .func_id = 3003}},
                                 {BattleParamType::Def, -10, 1, {.order = 2, .turn = 1, .func_id = 4005}}});
  BattleMessages(sink).TellObject<ActionsvCardMsgPackGen::UpdateBattleCondition>(card.objid(), [&card](auto& data) {
    data.battle_conditions = {{BattleConditionType::Guts, card.objid(), {.order = 3, .func_id = 3115, .use_count = 1}}};
  });
  // Long enough for the word to appear and too short for it to be over.
  PassSeconds(.6);
  EXPECT_TRUE(card.isPlayingFlyText);
  Picture("battle_change");
  // The page learns from the id in the event whose changes it has to list.
  const PageEvent::Var shown = PageEvent::Make();
  shown->id = card.objid();
  PageManager::instance()->mainContext->Change("InGameBattleStatusInformation", shown.obj());
  Reach("InGameBattleStatusInformation");
  EXPECT_TRUE(On<InGameBattleStatusInformation>().lst_List->Object().IsActive());
  Picture("battle_status");
}

TEST_F(ToldBattlePageTest, ABlowAtAllShowsEachOfItsNumbers) {
  StartStory(100010101);
  PassSeconds(2); // the camera has come to rest
  // Two hits on each of the four own cards make the eight numbers that are counted below.
  for (InGameCard* card : InGameMediator::manager()->entities->self()->cards) {
    for (const int32_t hit : {0, 1}) {
      On<InGameTop>().templates->PopDamageNum(*card, 12345, false, ElementResult::Weak, hit);
    }
  }
  PassSeconds(.2);
  Picture("battle_numbers");
  std::vector<engine::Rect> seen;
  // Works out the area that the digits really fill: the middle of the line, the preferred width of
  // its text and a height of 32, all in world units. At a scale of 0.5, a text 120 wide covers 60
  // by 16. The line's own rectangle could be wider than its digits.
  for (const InGameBattleDamage* number : engine::World::Current().GetAll<InGameBattleDamage>()) {
    const engine::RectTransform& line = number->txt_Num->Rectangle();
    const engine::Vector2 middle(line.Object().ToWorld({line.LocalRect().Center(), 0}));
    const float scale = line.Object().LossyScale().x;
    seen.push_back(engine::Rect::FromCenter(middle, engine::Vector2(number->txt_Num->PreferredWidth(), 32) * scale));
  }
  EXPECT_EQ(seen.size(), 8u);
  for (size_t i = 0; i < seen.size(); i++) {
    // Compares each pair once, which makes 28 pairs for eight numbers.
    for (size_t j = 0; j < i; j++) EXPECT_FALSE(seen[i].Overlaps(seen[j])) << i << " and " << j;
  }
}

TEST_F(ToldBattlePageTest, AChoiceThatWasNeverMeantIsForgottenOnceTheCardActs) {
  StartStory(100010101);
  const InGameCard& card = *Actor();
  const InGameTop& page = On<InGameTop>();
  // Chosen but not confirmed, so the information about the skill is open when the messages below
  // let the card act.
  TapAttack();
  const int32_t objid = card.objid(), target = card.skillOrder.targets.FrontCard()->objid();
  const int32_t skill = InGameSkillOrder::GetSkillIdFromSkillIndex(&card, int32_t(GameCardSelectSkill::Attack));
  EXPECT_TRUE(page.cmp_SkillInformation->Object().IsActive());
  ToBattle sink;
  BattleMessages messages(sink);
  // The order is that of a real turn: the answer to the choice, the turn, its end and then the
  // next choice for the same card.
  messages.TellObject<ActionsvCardMsgPackGen::UseSkillRes>(objid);
  messages.BeginTurn(objid, {skill, int32_t(GameCardSelectSkill::Attack), false, {target}});
  messages.EndTurn({});
  messages.OfferChoice(objid, {});
  // Touches have to be refused before they are allowed again. Without the first wait, the second
  // could end at once, while the old turn is still on the screen.
  WaitUntil([&page] { return !page.cmp_ActiveCharacter->canTouch(); });
  WaitUntil([&page] { return page.cmp_ActiveCharacter->canTouch(); });
  EXPECT_FALSE(page.cmp_SkillInformation->Object().IsActive());
}

TEST_F(ToldBattlePageTest, TheStoryGoesOnAfterTheLastBattleOfAChapter) {
  constexpr int32_t lastStory = 100010106;
  StartStory(lastStory);
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextButton");
  WaitUntil([] { return AdventureTop::IsPlaying(); });
  const AdventureTop& story = On<AdventureTop>();
  WaitUntil([&story] { return story.go_TalkNext->IsActive(); });
  Picture("told_after_battle");
  // Kept in order to see that the touch on go_Blocker leads on to another line.
  const std::string line = story.txt_TalkText_01->GetText();
  Tap("go_Blocker");
  WaitUntil([&] { return story.txt_TalkText_01->GetText() != line; });
  SkipStory();
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
  // The page could be there and still be hidden behind a fade that was never opened again.
  EXPECT_FALSE(UIManager::instance()->isFadeOut());
}

TEST_F(ToldBattlePageTest, AutoGoesOnAfterTheLineWasLost) {
  StartStory(100010204);
  const InGamePlayer& self = *InGameMediator::manager()->entities->self();
  // Called directly instead of tapping the button, which could let frames pass before the line is
  // lost.
  On<InGameTop>().SetAuto(true, false);
  Network::iact()->CatchException(std::runtime_error("lost")); // while its order is on the way
  WaitUntil([&self] { return self.latestActionCard != nullptr; });
}

TEST_F(ToldBattlePageTest, OnlyNoGivesUpABattleWhoseLineWasLost) {
  StartStory(100010101);
  const InGameManager& battle = *InGameMediator::manager();
  uint16_t& port = battle.actionsvClient->roomSv.port;
  // Puts in a port where the new connection must fail and keeps the right one for later. The
  // client's own data is changed, since port is a reference to it.
  const uint16_t right = std::exchange(port, 1); // nobody is there
  Network::iact()->CatchException(std::runtime_error("lost"));
  Reach("SystemTopYesNo");
  // The right port has to be back before the question is answered, because the answer starts the
  // next attempt.
  port = right;
  GoBack();
  WaitUntil([] { return Network::isConnectedAct() && Actor(); });
  TapAttack();
  TapAttack();
  // A confirmed attack that is carried out shows that the new connection works in both directions.
  WaitUntil([&battle] { return battle.entities->self()->latestActionCard != nullptr; });
}

TEST_F(ToldBattlePageTest, WhatTheMenuIsToldIsKeptAtOnce) {
  StartStory(100010101);
  Tap("btn_Option");
  GlobalSettings& settings = *GlobalSettings::instance();
  for (const int32_t choice : {1, 0}) {
    Tap("tgl_Auto/tab", size_t(choice));
    // Reads the stored options back over those in memory, so a choice that was only held in memory
    // would be lost here. Choice 0 means yes and 1 means no; trying both shows that each is
    // written.
    settings.LoadOption();
    EXPECT_EQ(settings.option.ingameInheritAutoMode, choice == 0);
  }
}

TEST_F(ToldBattlePageTest, WhoeverGivesUpAfterTheLastBlowHasWon) {
  StartStory(100010101);
  const InGamePlayerGame& game = *InGameMediator::manager()->playerGame;
  while (!game.isReceivedIsFinish && !HasFailure()) {
    // The end may be announced while no card can choose, so the wait must also stop for it. For
    // the same reason, Actor() is asked before each tap.
    WaitUntil([&game] { return Actor() || game.isReceivedIsFinish; });
    if (Actor()) TapAttack();
    if (Actor()) TapAttack();
  }
  // Between the last blow and the result one can still give up. That must lead to the result, not
  // to the tips for the defeated.
  GoBack();
  ASSERT_EQ(Front(), "InGameYesNo");
  Tap("btn_Button1");
  SeeResult();
}

TEST_F(InterruptedBattleTest, HoweverItWasLeftItIsTakenUpAndPaysAsMuch) {
  HaveBeenHome();
  const auto exp = [] { return UserManager::instance()->status->total_exp; };
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"not at all", [] {}},
      {"with the session", [this] { LoseSession(); }},
      {"with the client", [this] { Restart(); }},
  };
  // Empty in the first round, where the amount is compared with itself. If that round pays 50, the
  // other two must pay 50 as well.
  std::optional<int32_t> paid;
  for (const auto& [name, leave] : ways) {
    SCOPED_TRACE(name);
    const int32_t before = exp();
    StartStory(100010101);
    // One attack is made before leaving, so that there is a battle under way to be taken up.
    TapAttack();
    TapAttack();
    leave();
    PlayUntil([] { return Actor() != nullptr; });
    FightToTheEnd();
    SeeResult();
    Tap("btn_NextButton");
    Settle();
    const int32_t got = exp() - before;
    EXPECT_GT(got, 0);
    EXPECT_EQ(got, paid.value_or(got));
    paid = got;
  }
}

TEST_F(ToldBattlePageTest, ASealedSpecialSkillDoesNothing) {
  StartStory(100010101);
  // Lets the others attack until a card comes whose tension belongs to its special skill.
  while (Actor()->cardItem.skillTensionType != SkillType::Special && !HasFailure()) {
    TapAttack();
    TapAttack();
    WaitUntil([] { return Actor() != nullptr; });
  }
  InGameCard& card = *Actor();
  // Both gauges are filled by hand, so that the seal is the one thing left to hold the skill back.
  card.cache.param.sp_now = card.spGaugeUse();
  card.player.cache.param.tp_now = InGameSkillOrder::GetUseTp(&card);
  card.OnRecvUpdateBattleCondition({{BattleConditionType::Seal, 0, {}}});
  TapAttack();
  Tap("cmp_SkillIcons/btn_SkillIcon");
  Tap("cmp_SkillIcons/btn_SkillIcon");
  TouchTension();
  EXPECT_FALSE(card.skillOrder.trigger);
  EXPECT_EQ(Actor(), &card) << "it can still choose";
}

TEST_F(ToldBattlePageTest, MissionsAreSeenAfterTheLineWasLost) {
  StartStory(100010101);
  InGameBattleOffer& offer = *InGameMediator::manager()->entities->self()->battleOffer();
  InGameOffers& panel = *On<InGameTop>().cmp_Offers;
  // Plays the end of the first mission, which changes its row.
  InGameMediator::manager()->StartTask(panel.DoPlayEndMission(offer.missions.front().gen_id));
  PassSeconds(2);
  // Marks the offer as one met again after a lost line. The reset then has to show both rows in
  // full, also the one whose end has just been played.
  offer.isComebackOffer = true;
  InGameOfferDirections::ResetOffersUI(offer);
  PassSeconds(1);
  const auto rows = panel.go_List->GetAllBelow<InGameOfferStatus>();
  EXPECT_EQ(rows.size(), 2u);
  for (const InGameOfferStatus* row : rows) EXPECT_EQ(row->Get<engine::CanvasGroup>()->Alpha(), 1);
}
