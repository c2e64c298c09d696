#include "pages/battle/InGameRematch.h"

#include "battle/state/InGameLogic.h"
#include "data/tables/TextTables.h"
#include "game/decks/DeckManager.h"
#include "game/story/StoryManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameRematch, txt_Message, go_Cost1, txt_StaminaType, txt_StaminaBefore, txt_StaminaAfter, go_Cost2)

engine::Task<> InGameRematch::OnInitialize(PageEvent& ev) {
  const InGameLogic::StoryRematchData data = InGameLogic::GetStoryRematchData();
  const std::string name = Words("ticketselect_useitem_name", data.staminaType);
  SetText(txt_Message, Words("ingame_rematch", 1, name, data.usePoint));
  SetText(txt_StaminaType, name);
  SetText(txt_StaminaBefore, ToPointString(data.holdPoint));
  SetText(txt_StaminaAfter, ToPointString(int64_t(data.holdPoint) - data.usePoint));
  Hide(go_Cost2);
  return Page::OnInitialize(ev);
}

std::string InGameRematch::ToPointString(int64_t point) {
  return point < 0 ? Words("story_detail", 12) : Words("story_detail", 15, point);
}

bool InGameRematch::OnEvent(PageEvent& ev) {
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  Rematch();
  return true;
}

// Ends the story and begins it anew. The result, from which this page was opened, sees to the battle.
void InGameRematch::Rematch() {
  const int32_t storyId = StoryManager::instance()->storyId;
  const bool hasBattle = StoryManager::instance()->storyHasBattle();
  const int32_t deckId = DeckManager::instance()->selectDeckID;
  const auto started = [busy = HoldBusy()] {
    PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "InGameBattleResult", "ToPlacement");
  };
  const auto refused = [](int64_t, const std::string&) {
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("go_home_story", 1));
  };
  const auto start = [this, storyId, deckId, hasBattle, started, refused] {
    StoryManager::instance()->StartStory(storyId, deckId, hasBattle, {this, started}, refused);
  };
  StoryManager::instance()->EndStory({this, start});
}
