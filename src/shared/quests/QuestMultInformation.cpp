/*
 * Asks before a co-op battle without stamina, and remembers for the day if the player wants no
 * more questions. Callers can ask CanSkip first. OnInitialize puts its texts into the event and
 * leaves the rest to CommonDialog; the tick is stored as soon as it changes.
 */
#include "shared/quests/QuestMultInformation.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "ui/Widgets.h"
#include "ui/navigation/SystemDialogs.h"

COMPONENT_FIELDS(QuestMultInformation, go_On)

namespace {

// Two keys keep the choices apart, so silencing one kind of quest leaves the other asking.
std::string_view KeyOf(bool isEventFloodCoop) {
  return isEventFloodCoop ? QuestMultInformation::EVENT_FLOOD_COOP_SKIP_KEY : QuestMultInformation::SKIP_KEY;
}

} // namespace

bool QuestMultInformation::CanSkip(bool isEventFloodCoop) {
  return PlayerPrefsWrapper::GetCheckDaily(KeyOf(isEventFloodCoop));
}

void QuestMultInformation::SetCanSkip(bool canSkip, bool isEventFloodCoop) {
  PlayerPrefsWrapper::SetCheckDaily(KeyOf(isEventFloodCoop), canSkip);
}

engine::Task<> QuestMultInformation::OnInitialize(PageEvent& ev) {
  constexpr int32_t texts = 4; // the message, then the buttons
  isEventFloodCoop_ = ev.Take<CoopBoostEmpty>().isFlood;
  // The strings must be complete and in this order before CommonDialog is initialized with the
  // event.
  ev.strings.Clear();
  for (int32_t i = 0; i < texts; i++) {
    ev.strings.Add(Words(isEventFloodCoop_ ? "quest_multi_info2" : "quest_multi_info", i));
  }
  Hide(go_On);
  return CommonDialog::OnInitialize(ev);
}

bool QuestMultInformation::OnEvent(PageEvent& ev) {
  if (ev.name == "OnCheck") {
    Show(go_On, !go_On->IsActiveSelf());
    // Reads the tick after it was switched, so the new state is stored, whichever button closes
    // the dialog.
    SetCanSkip(go_On->IsActiveSelf(), isEventFloodCoop_);
  }
  return CommonDialog::OnEvent(ev);
}
