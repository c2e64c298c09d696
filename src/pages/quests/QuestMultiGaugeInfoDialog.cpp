/*
 * Fills the notice about co-op stamina and takes the player onwards on [YES]. An open flood event
 * decides the button's words and where it leads; it is looked up again at the press, so the target
 * follows the state at that time. The check mark is kept by CoopManager or in the global options,
 * as IsDaily tells.
 */
#include "pages/quests/QuestMultiGaugeInfoDialog.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/quests/CoopManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"
#include "shared/quests/QuestMultiChallengeNum.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestMultiGaugeInfoDialog, questChallengeNum, go_CheckOn, txt_Message, txt_OK, btn_OK)

namespace {

bool IsDaily() {
  return FeatureEx::IsFix(Feature::Type::CoopStaminaGetDailyCheck);
}

bool IsSilenced() {
  // The option says whether to notify, the opposite of silenced, hence the negation here and in
  // OnEvent. The daily flag is taken as it is.
  return IsDaily() ? CoopManager::GetCheckDailyCoopStaminaGet()
                   : !GlobalSettings::Current().option.systemNoticeCoopStamina;
}

} // namespace

engine::Task<> QuestMultiGaugeInfoDialog::OnInitialize(PageEvent&) {
  constexpr int32_t toFlood = 14, toCoop = 9;
  const bool isFull = CoopManager::coopStaminaTotal() >= CoopManager::coopStaminaMax();
  const bool hasFlood = bool(EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache());
  Show(go_CheckOn, IsSilenced());
  SetText(txt_Message, Words("freequest_pointnotice", isFull ? 2 : 1));
  SetText(txt_OK, Words("shop_goto", hasFlood ? toFlood : toCoop));
  ZunUIUtility::ShowButtonDisable(btn_OK.Get(), hasFlood && TutorialManager::IsContentLock(TutorialType::Event));
  return {};
}

bool QuestMultiGaugeInfoDialog::OnEvent(PageEvent& ev) {
  if (ev.name == "OnCheck") {
    const bool isSilenced = !IsSilenced();
    auto& option = GlobalSettings::instance()->option;
    if (IsDaily()) {
      CoopManager::SetCheckDailyCoopStaminaGet(isSilenced);
    } else {
      option.systemNoticeCoopStamina = !isSilenced;
      GlobalSettings::instance()->SaveOption();
    }
    Show(go_CheckOn, isSilenced);
    return true;
  }
  // When GoThere refuses, Page doesn't get to see [YES]; otherwise it handles the event as well.
  if (ev.name == "[YES]" && !GoThere()) return true;
  return Page::OnEvent(ev);
}

bool QuestMultiGaugeInfoDialog::GoThere() {
  PageContextBase& context = *PageManager::instance()->mainContext;
  const PageEvent::Var ev = PageEvent::Make();
  if (const auto flood = EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache()) {
    // Checked before anything changes, so a locked event leaves the page context as it was.
    if (TutorialManager::instance()->CheckContentLock(TutorialType::Event, true)) return false;
    ev->wayBack = {"HomeTop", "QuestSelectTop"};
    ev->id = flood->event_topid;
    context.Change("EventFloodCoopTop", ev.obj());
    return true;
  }
  constexpr std::string_view name = "ToSelectCampaignMulti";
  PageBase* quests = context.FindPage("QuestSelectTop");
  if (!quests) ev->wayBack = {"HomeTop"};
  // On top already, the quest page gets the event directly. Below another page, or not there at
  // all, it is changed to, and the same name travels in the event.
  if (quests && quests == context.TopPage()) {
    quests->PostEvent(name);
  } else {
    ev->name = name;
    context.Change("QuestSelectTop", ev.obj());
  }
  return true;
}
