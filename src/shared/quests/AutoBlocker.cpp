#include "shared/quests/AutoBlocker.h"

#include "data/tables/TextTables.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/AutoManager.h"
#include "shared/quests/CoopRoomPage.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(AutoBlocker, txt_Count)
COMPONENT_FIELDS(AutoCoopCancel, txt_Count)

namespace {

// The play that goes on now, and all of them.
std::string CountWords(int32_t text) {
  const auto& data = AutoManager::instance()->autoData;
  return data ? Words("auto", text, data->num, data->max) : "";
}

} // namespace

AutoBlocker* AutoBlocker::Opened() {
  const auto pages = PageManager::instance();
  return pages && pages->autoContext ? pages->autoContext->FindPage<AutoBlocker>() : nullptr;
}

void AutoBlocker::Raise(const engine::Ref<engine::Component>& menu) {
  AutoBlocker* blocker = Opened();
  if (!blocker || !menu || !blocker->hierarchyData) return;
  auto& canvas = menu->Object().GetOrAdd<engine::Canvas>();
  menu->Object().GetOrAdd<engine::GraphicRaycaster>();
  canvas.SetOverrideSorting(true);
  canvas.sortingOrder = blocker->hierarchyData->canvasItem.SortingOrder() + 1;
  blocker->raised_.push_back(&menu->Object());
}

void AutoBlocker::LowerAll() {
  if (AutoBlocker* blocker = Opened()) blocker->Lower();
}

void AutoBlocker::Lower() {
  for (const auto& menu : std::exchange(raised_, {})) {
    if (auto* canvas = menu ? menu->Get<engine::Canvas>() : nullptr) canvas->SetOverrideSorting(false);
  }
}

void AutoBlocker::OnTeardown() {
  Lower();
  Page::OnTeardown();
}

void AutoBlocker::OnFrame() {
  const auto& data = AutoManager::instance()->autoData;
  if (!data || shown_ == std::pair(data->num, data->max)) return;
  shown_ = {data->num, data->max};
  SetText(txt_Count, CountWords(1));
}

bool AutoBlocker::OnEvent(PageEvent& ev) {
  if (ev.name != "BLOCKER") return Page::OnEvent(ev);
  const PageContextBase& pages = *PageManager::instance()->mainContext;
  const auto* room = pages.FindPage<CoopRoomPage>();
  const bool isSettingOut = pages.isChanging || (room && room->IsStarting());
  AutoManager& automatic = *AutoManager::instance();
  if (isSettingOut || automatic.isPause()) return true; // while it pauses the player is asked already
  // Once it is over the page below tells so; where none does, a touch is enough.
  automatic.isPlay() ? AskToStop() : automatic.CheckConditionAndResultMessage({});
  return true;
}

void AutoBlocker::AskToStop() {
  AutoManager& automatic = *AutoManager::instance();
  const PageEvent::Var ev = PageEvent::Make();
  ev->strings.Add(CountWords(11));
  automatic.Pause(true);
  PageManager::instance()->systemContext->Change("AutoCoopCancel", ev.obj(),
                                                 {&automatic, [&automatic](PageEvent& answer) {
                                                    const bool isYes = answer.name == "[YES]" || answer.name == "[OK]";
                                                    isYes ? automatic.Clear() : void(automatic.Pause(false));
                                                  }});
}

engine::Task<> AutoCoopCancel::OnInitialize(PageEvent& ev) {
  SetText(txt_Message, Words("auto", 30));
  SetText(txt_Count, CountWords(1));
  return CommonMessage::OnInitialize(ev);
}
