/*
 * Runs the options menu of a battle and the question whether to leave it. While the page is open
 * it holds a pause on a turn-based battle; switches write straight into the global settings and
 * are saved at each change. The give-up button and its dialog draw their words from one text key,
 * chosen by the kind of battle, and the answer is posted as an event to the battle's page, which
 * acts on it.
 */
#include "battle/screen/InGameOption.h"

#include "battle/screen/InGameMessage.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "settings/GlobalSettings.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(InGameOption, tgl_Direction, tgl_Auto, tgl_Speed, txt_Button1, btn_GiveupButton, img_BattleSkipButton)

namespace {

void Select(const engine::Ref<SwitcherGroup>& group, int32_t index) {
  if (group) group->SetActiveSwitcherIndex(index);
}

// Battles of several players go on.
engine::Hold PauseTurns() {
  InGameManager* battle = InGameMediator::manager();
  // An empty hold pauses nothing, so callers can keep it and give it back without asking which
  // kind of battle it is.
  return battle && battle->isTurn() ? battle->HoldPause() : engine::Hold();
}

} // namespace

engine::Task<> InGameOption::OnInitialize(PageEvent&) {
  pause_ = PauseTurns();
  const auto& option = GlobalSettings::Current().option;
  Select(tgl_Direction, int32_t(option.ingameDirectionSkipType));
  // Switch 0 means on and 1 means off, for auto and speed alike; OnEvent reads them back the same
  // way.
  Select(tgl_Auto, option.ingameInheritAutoMode ? 0 : 1);
  Select(tgl_Speed, option.ingameInheritSpeedMode ? 0 : 1);
  SetupGiveUpButton();
  return {};
}

engine::Task<> InGameOption::OnFinalize(PageEvent&) {
  pause_.GiveBack();
  return {};
}

bool InGameOption::OnEvent(PageEvent& ev) {
  auto& option = GlobalSettings::instance()->option;
  if (ev.name == "Direction") {
    Select(tgl_Direction, ev.id);
    option.ingameDirectionSkipType = InGameDirectionSkipType(ev.id);
  } else if (ev.name == "Auto") {
    Select(tgl_Auto, ev.id);
    option.ingameInheritAutoMode = ev.id == 0;
  } else if (ev.name == "Speed") {
    Select(tgl_Speed, ev.id);
    option.ingameInheritSpeedMode = ev.id == 0;
  } else if (ev.name == "GiveUp") {
    // The page already holds the pause, so the dialog needn't take one of its own.
    if (InGameManager* battle = InGameMediator::manager()) OpenGiveUpDialog(*battle, false);
  } else {
    // Events of other names go to the base class and leave before the save.
    return Page::OnEvent(ev);
  }
  GlobalSettings::instance()->SaveOption(); // the client may be closed in the middle of the battle
  return true;
}

void InGameOption::SetupGiveUpButton() {
  InGameManager* battle = InGameMediator::manager();
  if (!battle) return;
  const bool isNpcDeck = InGameExtension::IsNpcDeck();
  // An empty text leaves the button with the label that it has.
  if (const std::string label = Words(GetGiveUpStringKey(*battle, isNpcDeck), 0); !label.empty()) {
    SetText(txt_Button1, label);
  }
  if (isNpcDeck) SetSprite(btn_GiveupButton->Get<engine::Image>(), img_BattleSkipButton);
}

// The order of the checks matters: an NPC deck wins over a replay, and a replay over real time, so
// a replayed real-time battle gets the replay's words. The worker type counts only when none of
// these applies.
std::string InGameOption::GetGiveUpStringKey(const InGameManager& battle, bool isNpcDeck) {
  if (isNpcDeck) return "ingame_skip";
  if (battle.isReplay()) return "ingame_replay_retire";
  if (battle.isRealTime()) {
    InGamePlayer* self = battle.entities->self();
    return self && self->isDead() ? "ingame_leave_multi" : "ingame_retire_multi";
  }
  switch (battle.workerType) {
    case WorkerType::EventBoss:
      return "ingame_retire_event_boss";
    case WorkerType::RecaptureBattle:
      return "ingame_recapturebattle_retire";
    default:
      return "ingame_retire";
  }
}

void InGameOption::OpenGiveUpDialog(InGameManager& battle, bool canChangePause) {
  const InGamePlayerGame* game = battle.playerGame.get();
  // Once a request to give up or skip is out, the question isn't asked again.
  if (!game || game->isRequestGiveUpOrSkip) return;
  const bool isNpcDeck = InGameExtension::IsNpcDeck();
  const std::string key = GetGiveUpStringKey(battle, isNpcDeck);
  // The hold moves into the callback and so lasts until the answer, whichever it is. It must be
  // mutable, as giving the hold back changes it. The page is looked up at that time, because it
  // may have gone while the dialog was open.
  const auto answered = [isNpcDeck, pause = canChangePause ? PauseTurns() : engine::Hold()](PageEvent& answer) mutable {
    PageBase* page = PageManager::instance()->mainContext->FindPage("InGameTop");
    if (answer.name == "[YES]" && page) page->PostEvent(isNpcDeck ? "Skip" : "GiveUp");
    pause.GiveBack();
  };
  const PageEvent::Var question = PageEvent::Make();
  // Text 0 of the key is the button's label, so the dialog starts at 1.
  for (const int32_t line : {1, 2, 3}) question->strings.Add(Words(key, line));
  question->objects.Add(InGameMessage::Finished(&battle, answered));
  PageManager::instance()->mainContext->Change("InGameYesNo", question.obj());
}
