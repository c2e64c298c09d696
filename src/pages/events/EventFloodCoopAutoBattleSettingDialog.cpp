/*
 * Adds tickets to the dialog that sets how often a quest is repeated. The base dialog keeps the
 * count; this one limits it to what the held tickets pay for, and shows the tickets before and
 * after. Tickets and price are read anew at each call, so no copy has to be kept in step.
 */
#include "pages/events/EventFloodCoopAutoBattleSettingDialog.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "shared/icons/FloodTicket.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(EventFloodCoopAutoBattleSettingDialog::ChallengeNumChangeButton, button, desable)
COMPONENT_FIELDS(EventFloodCoopAutoBattleSettingDialog, cmp_challengeNumChangeButtons, img_TicketIcon, BeforeTicketNum,
                 AfterTicketNum, go_RewardBoost)

namespace {

int32_t HeldTickets() {
  return int32_t(UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, Floods().eventTopId()));
}

int32_t NeededTickets() {
  const auto coop = CoopManager::currentCoopInfo();
  return coop ? coop->use_ticket_num : 0;
}

} // namespace

engine::Task<> EventFloodCoopAutoBattleSettingDialog::OnInitialize(PageEvent& ev) {
  co_await QuestMultAutoBattleSettingDialog::OnInitialize(ev);
  SetText(txt_Message, Words("event_flood_coop_auto_battle_setting", 0));
  const auto coop = CoopManager::currentCoopInfo();
  // Without a current quest, or in an endless one, this stays hidden.
  Show(go_RewardBoost, coop && CoopManager::ParseCoopId(coop->coopid).type != CoopType::EventFloodInfinity);
  ShowFloodTicket(img_TicketIcon);
}

// What takes no tickets can't be repeated.
int32_t EventFloodCoopAutoBattleSettingDialog::PlaysMax() const {
  const int32_t needed = NeededTickets();
  // The first check also prevents a division by zero. With 7 tickets held and 3 needed, 7 / 3
  // gives 2 plays, which the base's own limit may still lower.
  return needed < 1 ? 0 : std::min(HeldTickets() / needed, QuestMultAutoBattleSettingDialog::PlaysMax());
}

void EventFloodCoopAutoBattleSettingDialog::UpdateDisplay() {
  QuestMultAutoBattleSettingDialog::UpdateDisplay();
  const int32_t held = HeldTickets(), after = held - NeededTickets() * count().count();
  SetNumber(BeforeTicketNum, held);
  SetText(AfterTicketNum, after < 0 ? Words("story_detail", 12) : std::to_string(after));
  for (size_t type = 0; type < cmp_challengeNumChangeButtons.size(); type++) {
    const ChallengeNumChangeButton& button = cmp_challengeNumChangeButtons[type];
    // The vector follows the enum's order: 0 and 2 raise the count, 1 and 3 lower it.
    const bool isUsable = type == Max || type == Plus ? count().CanRaise() : count().CanLower();
    SetUsable(button.button, button.desable, isUsable);
  }
}
