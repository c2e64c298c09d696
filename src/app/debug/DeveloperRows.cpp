/*
 * Holds the table of what a developer can set off on a page: each row has the page's name, a label
 * and a function that takes the chosen number. DeveloperWindow lists the rows of the page in front
 * and calls act when one is pressed. Front, Battle and BattlePage take the running page and battle
 * for granted, so a row may act only while its page is there. What has to wait runs as a task of
 * the battle's manager.
 */
#include "app/debug/DeveloperRows.h"

#include <algorithm>
#include <vector>

#include "battle/result/InGameBattleResultTop.h"
#include "battle/screen/InGameConfigs.h"
#include "battle/screen/InGameDebugWindow.h"
#include "battle/screen/InGameGetOrderTpFx.h"
#include "battle/screen/InGameOfferStatus.h"
#include "battle/screen/InGameResultCutin.h"
#include "battle/screen/InGameStampBalloonTarget.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameDirector.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "core/device/ApplicationPause.h"
#include "engine/objects/World.h"
#include "game/home/ZunNotificationManager.h"
#include "pages/quests/QuestMultiRoom.h"
#include "shared/menus/GlobalMenu.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

namespace {

// Valid only while the page on top of the main context is a P; the page's name in the row has to
// ensure that.
template <class P>
P& Front() {
  return *PageManager::instance()->mainContext->TopPage()->As<P>();
}

InGameManager& Battle() {
  return *InGameMediator::manager();
}
InGameTop& BattlePage() {
  return *Battle().pageTop;
}

// Only cards that have objects on the stage are taken, so callers can use stageObjects without a
// check. A null player gives an empty list.
std::vector<InGameCard*> Working(InGamePlayer* player) {
  std::vector<InGameCard*> cards;
  if (!player) return cards;
  std::ranges::copy_if(player->party().datas, std::back_inserter(cards),
                       [](const InGameCard* card) { return card->isWorking() && card->stageObjects; });
  return cards;
}

// The great moments end covered.
engine::Task<> DoPlayBattleStart(engine::Ref<InGameTop> page) {
  co_await page->DoBattleStartDirection();
  co_await page->cmp_Overlay->DoFade(false);
}

engine::Task<> DoPlayBossCaution(engine::Ref<InGameTop> page) {
  const std::vector<InGameCard*> enemies = Working(Battle().entities->opponent());
  InGameCard* boss = Battle().entities->GetBoss();
  // Any battle with a working enemy will do: without a boss the first of them takes its part.
  if (!boss && enemies.empty()) co_return;
  co_await page->DoPlayBossEntryDirection(boss ? boss : enemies.front());
  co_await page->cmp_Overlay->DoFade(false);
}

void ChangeBackground(int32_t stageId) {
  StageGroundManager& stage = *StageGroundManager::instance();
  const std::string name = QuorinResourceUtility::ToStageName(stageId);
  // 0 resets the stage and loads the scene "Empty"; another number loads its stage, unless that
  // one is already shown.
  if (stageId == 0) {
    stage.Reset();
    Battle().StartTask(engine::World::Current().LoadAndWait("Empty"));
  } else if (stage.stageName != name) {
    stage.LoadStageScene(name);
  }
}

// Then the skill that it brings hits the other side.
engine::Task<> DoPlayAssistCutin(engine::Ref<InGameTop> page, int32_t fxIndex) {
  const std::vector<InGameCard*> own = Working(Battle().entities->self());
  if (own.empty()) co_return;
  page->cmp_Overlay->PlayAssistCutin(own.front()->imageLoadData(), own.front()->cardItem.skillid1);
  co_await engine::Until([page] { return !page->cmp_Overlay->IsPlayingAssistCutin(); });
  // Gathered only after the wait, since the enemies at work may have changed while the cut-in
  // played.
  const std::vector<InGameCard*> enemies = Working(Battle().entities->opponent());
  // A negative number shows the cut-in alone, without the skill.
  if (fxIndex < 0 || enemies.empty()) co_return;
  // PlayAssistSkillFx returns the seconds to wait, so the damage shows after them and not at the
  // start of the effect.
  co_await engine::Seconds(own.front()->stageObjects->PlayAssistSkillFx(enemies, fxIndex));
  for (const InGameCard* enemy : enemies) enemy->stageObjects->PlayDamage(false, false);
}

void PlayBasicFx(int32_t number) {
  const std::vector<InGameCard*> own = Working(Battle().entities->self());
  constexpr int32_t types = 3; // then the same over more
  if (own.empty() || number < 0) return;
  // The remainder by 3 is the type and the quotient the area: 7 plays type 1 over area 2. From 12
  // on it begins again with type 0 over area 0. Negative numbers are turned away above, as their
  // remainders would be no valid type.
  own.front()->stageObjects->basicFx.Play(InGameBasicFx::Type(number % types), SkillEffectArea(number / types % 4));
}

// Stamp 5 becomes an event named "STAMP:5" for each player of the battle, told apart by the user's
// id.
void PlayChatStamp(int32_t stampId) {
  for (const InGamePlayer* player : Battle().entities->players) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "STAMP:" + std::to_string(stampId);
    ev->id = player->userid();
    BattlePage().cmp_Overlay->OnEventStamp(*ev.obj());
  }
}

// Shows a gauge with its first four units filled, two gold, one blue and one magenta, and switches
// the others off.
void SetupCeoGauge() {
  InGameOffers& offers = *BattlePage().cmp_Offers;
  constexpr engine::Color gold{1, 235 / 255.f, 4 / 255.f}, blue{0, 0, 1}, magenta{1, 0, 1};
  const std::pair<engine::Color, bool> filled[] = {{gold, true}, {gold, true}, {blue, false}, {magenta, false}};
  offers.MakeGauge(7);
  for (size_t i = 0; i < offers.go_CeoGauge->ChildCount(); i++) {
    auto* unit = offers.go_CeoGauge->Child(i).Get<InGameOfferCeoGaugeItem>();
    // A child without this component is passed over but still uses up its index, and with it one
    // of the colours.
    if (!unit) continue;
    unit->SetEnabled(i < std::size(filled));
    if (i < std::size(filled)) unit->Setup(filled[i].first, filled[i].second);
  }
}

void PlayMissions() {
  const InGameBattleOffer* offer = Battle().entities->GetBattleOfferBySide(GameSide::A);
  if (!offer) return;
  // One task for each mission; this loop doesn't wait for one before it starts the next.
  for (const auto& mission : offer->missions) Battle().StartTask(BattlePage().cmp_Offers->DoPlayStartMission(mission));
}

void AddOfferStatus(int32_t value) {
  InGameOffers& offers = *BattlePage().cmp_Offers;
  InGameOffers::Mission mission;
  // With 2 rows in the list both numbers become 1002.
  mission.idx = mission.gen_id = int32_t(offers.go_List->ChildCount()) + 1000; // a row of its own
  mission.name = "DebugAddOfferStatus";
  mission.rarity = BattleOfferMissionRarity::Normal;
  mission.tp_charge = 3;
  // The chosen number is the progress towards 100.
  mission.now_value = value;
  mission.end_value = 100;
  // Has to be on before the tasks start, or the new row would play inside a hidden object.
  offers.Object().SetActive(true);
  Battle().StartTask(offers.DoPlayStartMission(mission));
  Battle().StartTask(offers.DoPlayStart());
}

// The effect starts at the row with this index. An index outside of the list, or a child that has
// no InGameOfferStatus, lets it start at the origin.
void PlayGetOrderTpFx(int32_t index) {
  const InGameOffers& offers = *BattlePage().cmp_Offers;
  const bool isThere = index >= 0 && size_t(index) < offers.go_List->ChildCount();
  const auto* row = isThere ? offers.go_List->Child(size_t(index)).Get<InGameOfferStatus>() : nullptr;
  BattlePage().cmp_Overlay->cmp_GetOrderTpFx->Play(row ? row->GetOrderTpBeginPos() : engine::Vector3(0),
                                                   BattlePage().cmp_ActiveCharacter->GetOrderTpEndPos());
}

// Puts the present texts of three kinds of notification into one scrolling message, each below the
// name of its kind.
void OpenCurrentCharaMessage() {
  using Type = ZunNotificationManager::PushNtfcMsgType;
  std::string text;
  for (const Type type : {Type::StaminaRecovery, Type::OfficeWorkComplete, Type::TowerQuestPointRecovery}) {
    text +=
        std::string(engine::EnumName(type)) + "\n" + ZunNotificationManager::instance()->GetMessageText(type) + "\n\n";
  }
  PageManager::instance()->OpenSystemScrollMessage(text);
}

void ToggleReverseStamp() {
  const InGameMultiDeck& deck = *BattlePage().cmp_MultiDeck;
  // Target01 decides for all three: they get the opposite of its value, so they agree afterwards
  // even if they differed before.
  const bool isReverse = !deck.cmp_StampBalloonTarget01->isReverseHorizontal;
  for (const auto& target :
       {deck.cmp_StampBalloonTarget00, deck.cmp_StampBalloonTarget01, deck.cmp_StampBalloonTarget02}) {
    target->isReverseHorizontal = isReverse;
  }
}

constexpr std::string_view battle = "InGameTop";

// The page must be written exactly as the page hierarchy names it, or the row is never listed. The
// lambdas can't capture anything, since act is a plain function pointer; what they need they fetch
// when they are called.
const DeveloperRow rows[] = {
    {battle, "Window", [](int32_t) { BattlePage().cmp_ForDebug->ToggleVisible(); }},
    {battle, "DebugSetSelectedCard",
     [](int32_t number) { // for the window's commands to one card
       const auto& cards = Battle().entities->cards.datas;
       // A number outside of the list passes null in place of a card.
       const bool isThere = number >= 0 && size_t(number) < cards.size();
       BattlePage().cmp_ForDebug->DebugSetSelectedCard(isThere ? cards[size_t(number)] : nullptr);
     }},
    {battle, "DebugResetForce", [](int32_t) { Battle().director->GetActor({}).Forget(); }},
    {battle, "DebugChangePause", [](int32_t) { BattlePage().Get<ApplicationPause>()->onChange(false); }},
    {battle, "DebugPlayBattleStartDirection", [](int32_t) { Battle().StartTask(DoPlayBattleStart(&BattlePage())); }},
    {battle, "DebugPlayBossCautionDirection", [](int32_t) { Battle().StartTask(DoPlayBossCaution(&BattlePage())); }},
    {battle, "DebugChangeBackground", &ChangeBackground},
    {battle, "DebugSetVisibleMenuButton",
     [](int32_t number) { Show(BattlePage().cmp_Overlay->cmp_Configs, number != 0); }},
    {battle, "HidePartyStatus",
     [](int32_t) {
       InGameTop::HidePartyStatus(BattlePage().go_PartyStatus);
       InGameTop::HidePartyStatus(BattlePage().enemyStatus());
     }},
    {battle, "DebugAddOfferStatus", &AddOfferStatus},
    {battle, "DebugClear", [](int32_t) { Battle().StartTask(BattlePage().cmp_Offers->DoPlayEnd()); }},
    {battle, "DebugPlayMission", [](int32_t) { PlayMissions(); }},
    {battle, "DebugSetupCeoGauge", [](int32_t) { SetupCeoGauge(); }},
    {battle, "DebugToggleReverseStamp", [](int32_t) { ToggleReverseStamp(); }},
    {battle, "DebugPlayResult",
     [](int32_t number) { // the second four are those that stay
       InGameResultCutin& word = *BattlePage().cmp_Overlay->cmp_ResultCutin;
       // The two lowest bits are the type: 2 and 6 both show type 2, but only 6 stays. From 8 on
       // the types repeat, and all of them stay.
       word.Setup(InGameResultCutin::Type(number & 3), number > 3);
       Battle().StartTask(word.DoPlay());
     }},
    {battle, "DebugPlayOfferCutin",
     [](int32_t number) {
       Battle().StartTask(BattlePage().cmp_Overlay->DoPlayOfferCutin(BattleOfferMissionRarity(number)));
     }},
    {battle, "DebugPlayGetOrderTpFx", &PlayGetOrderTpFx},
    {battle, "DebugPlayAssistCutin",
     [](int32_t number) { Battle().StartTask(DoPlayAssistCutin(&BattlePage(), number)); }},
    {battle, "DebugPlayChatStamp", &PlayChatStamp},
    {battle, "DebugPlay", &PlayBasicFx},
    {"InGameBattleResult", "DebugRestart", [](int32_t) { Front<InGameBattleResultTop>().Restart(); }},
    {"QuestMultiRoom", "DebugLeaveOnStart", [](int32_t) { Front<QuestMultiRoom>().DebugLeaveOnStart(); }},
    {"HomeTop", "DebugOpenCurrentCharaMessage", [](int32_t) { OpenCurrentCharaMessage(); }},
    {"HomeTop", "isDebug_BadgeActive",
     [](int32_t number) {
       // The global context may have no page, or another one on top; then nothing happens.
       auto* menu = PageManager::instance()->globalContext->TopPage();
       if (auto* shown = menu ? menu->As<GlobalMenu>() : nullptr) shown->isDebug_BadgeActive = number != 0;
     }},
};

} // namespace

// The table lasts for the whole run, so the span and pointers to its rows stay valid.
std::span<const DeveloperRow> DeveloperRows() {
  return rows;
}
