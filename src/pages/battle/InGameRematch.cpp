/*
 * Sets out what another battle costs and, on "[YES]", starts it or hands the choice to the result
 * page. OnInitialize reads the kind of battle once into workerType_, which picks the setup there
 * and the branch in OnEvent. Story restarts from here through StoryManager, while both coop kinds
 * go back to InGameBattleResult with an event. A Cost carries the numbers and turns them into the
 * texts for before and after.
 */
#include "pages/battle/InGameRematch.h"

#include <algorithm>

#include "battle/result/InGameBattleResultTopCommonCoop.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/TextTables.h"
#include "game/decks/DeckManager.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "records/data/Arena.h"
#include "shared/icons/FloodTicket.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameRematch, txt_Message, go_Cost1, txt_StaminaType, txt_StaminaBefore, txt_StaminaAfter, go_Cost2,
                 txt_Cost2Name, txt_Cost2NumBefore, txt_Cost2NumAfter, img_Cost2Icon)

namespace {

void BackToResult(const std::string& event, int32_t id) {
  PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "InGameBattleResult", event, id);
}

InGameRematch::Cost CoopStamina() {
  // Stamina is told as a number out of its maximum, and least 0 keeps the number afterwards from
  // falling below zero.
  return {.held = CoopManager::coopStaminaTotal(), .used = 1, .least = 0, .most = CoopManager::coopStaminaMax()};
}

} // namespace

std::string InGameRematch::Cost::After() const {
  // Without a least the result may turn negative, which PointText shows as a text of its own: 3
  // held and 5 used give -2. With least 0, 0 held and 1 used give 0.
  return PointText(std::max(held - used, least == none ? held - used : least));
}

std::string InGameRematch::Cost::PointText(int64_t point) const {
  return point < 0 ? Words("story_detail", 12) : Words("story_detail", most == none ? 15 : 16, point, most);
}

engine::Task<> InGameRematch::OnInitialize(PageEvent&) {
  Hide(go_Cost1);
  Hide(go_Cost2);
  // For None and other kinds without a setup both costs stay hidden, and "[YES]" is taken without
  // doing anything.
  workerType_ = InGameMediator::isValid() ? InGameMediator::manager()->workerType : WorkerType::None;
  if (workerType_ == WorkerType::Story) SetupStory();
  if (workerType_ == WorkerType::Coop) SetupCoop();
  if (workerType_ == WorkerType::EventFloodCoop) SetupFlood();
  return {};
}

void InGameRematch::SetupStory() {
  const InGameLogic::StoryRematchData data = InGameLogic::GetStoryRematchData();
  const std::string name = Words("ticketselect_useitem_name", data.staminaType);
  SetText(txt_Message, Words("ingame_rematch", 1, name, data.usePoint));
  ShowCost(name, {.held = data.holdPoint, .used = data.usePoint});
}

void InGameRematch::SetupCoop() {
  SetText(txt_Message, Words("freequest_boost_num", 3));
  ShowCost(Words("freequest_boost_num", 0), CoopStamina());
}

void InGameRematch::SetupFlood() {
  const auto coop = CoopManager::currentCoopInfo();
  if (!coop) return;
  SetText(txt_Message, Words("ingame_rematch_eventfloodcoop", 1));
  const CoopId id = CoopManager::ParseCoopId(coop->coopid);
  if (id.type == CoopType::EventFloodInfinity) return; // it takes nothing
  ShowCost(Words("freequest_boost_num", 0), CoopStamina());

  // The tickets are counted under id.large. No least is set, so too few of them show as the text
  // for a negative number.
  const Cost tickets{.held = UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, id.large),
                     .used = coop->use_ticket_num};
  Show(go_Cost2);
  SetText(txt_Cost2Name, Words("ingame_rematch_eventfloodcoop", 2));
  SetText(txt_Cost2NumBefore, tickets.Before());
  SetText(txt_Cost2NumAfter, tickets.After());
  ShowFloodTicket(img_Cost2Icon);
}

void InGameRematch::ShowCost(const std::string& name, const Cost& cost) {
  Show(go_Cost1);
  SetText(txt_StaminaType, name);
  SetText(txt_StaminaBefore, cost.Before());
  SetText(txt_StaminaAfter, cost.After());
}

bool InGameRematch::OnEvent(PageEvent& ev) {
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  if (workerType_ == WorkerType::Story) {
    RematchStory();
  } else if (workerType_ == WorkerType::Coop) {
    BackToResult("Next", 1);
  } else if (workerType_ == WorkerType::EventFloodCoop) {
    const auto type = CoopManager::ParseCoopId(CoopManager::coopId()).type;
    // Endless floods skip the stamina check, just as SetupFlood shows no cost for them. For other
    // floods a true answer sends "ToRematch" instead of "Next".
    const bool lacksStamina =
        type != CoopType::EventFloodInfinity && InGameBattleResultTopCommonCoop::NeedsOpenCoopBoostEmpty(true);
    BackToResult(lacksStamina ? "ToRematch" : "Next", 1);
  }
  return true;
}

// Ends the story and begins it anew, with the same deck.
void InGameRematch::RematchStory() {
  StoryManager& stories = *StoryManager::instance();
  // Read before EndStory, since the callbacks that use these values belong to the time after the
  // old story.
  const int32_t storyId = stories.storyId;
  const bool hasBattle = stories.storyHasBattle();
  const int32_t deckId = DeckManager::instance()->selectDeckID();
  // The hold lives in this callback, and start carries a copy of it, so the page stays busy across
  // both requests until the callbacks are gone.
  const auto started = [busy = HoldBusy()] { BackToResult("ToPlacement", 0); };
  const auto refused = [](int64_t, const std::string&) {
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("go_home_story", 1));
  };
  const auto start = [this, storyId, deckId, hasBattle, started, refused] {
    StoryManager::instance()->StartStory(storyId, deckId, hasBattle, {this, started}, refused);
  };
  stories.EndStory({this, start});
}
