/*
 * Lists the past draws held by GachaManager and opens the rewards of the one that is picked. A
 * row's button carries its index, which OnEvent uses to find the same draw again through Draws().
 * ShowRewards then turns that draw's rewards into the common form and hands them to the popup for
 * one or for several.
 */
#include "pages/gacha/GachaHistory.h"

#include "data/tables/TextTables.h"
#include "data/time/DateTimeText.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GachaHistory, lst_Items, go_HistoryNoneMessage, txt_Info)
COMPONENT_FIELDS(GachaHistoryItem, btn_Button, txt_Name, txt_DateTime)

namespace {

const std::vector<proto::GachaHistoryInfo>& Draws() {
  // Lives on after the call, so a reference can be returned even when there is no history.
  static const std::vector<proto::GachaHistoryInfo> none;
  const auto history = GachaManager::instance()->history;
  return history ? history->histories : none;
}

} // namespace

engine::Task<> GachaHistory::OnInitialize(PageEvent&) {
  FillList<GachaHistoryItem>(lst_Items, int(Draws().size()), this,
                             [](GachaHistoryItem& row, int index) { row.ShowDraw(Draws().at(size_t(index))); });
  Show(go_HistoryNoneMessage, Draws().empty());
  SetText(txt_Info, Words("gacha_history_list", 1));
  return {};
}

bool GachaHistory::OnEvent(PageEvent& ev) {
  if (ev.name != "Reward") return Page::OnEvent(ev);
  // A negative id turns into a huge number in the cast and fails the same check as one past the
  // end.
  if (size_t(ev.id) < Draws().size()) ShowRewards(size_t(ev.id));
  return true;
}

void GachaHistory::ShowRewards(size_t index) {
  const proto::GachaHistoryInfo& draw = Draws()[index];
  GotRewards got;
  for (const cache::UserGachaHistory_Reward& drawn : draw.rewards) {
    // Left out before counting, so a draw with one real reward and one empty entry opens the popup
    // for a single one.
    if (drawn.type == RewardType::None) continue;
    const bool isCard = drawn.type == RewardType::BattleCard || drawn.type == RewardType::AssistCard;
    got.rewards.push_back({.type = drawn.type,
                           .id = drawn.id,
                           .num = isCard ? 0 : drawn.num, // a card is told without its number
                           .param1 = drawn.param_1st,
                           .param2 = drawn.param_2nd,
                           .param3 = drawn.param_3rd});
  }
  const PageEvent::Var ev = PageEvent::Make();
  ev->strings.Add(Words("gacha_history", 2));
  ev->objects.Add(draw.name);
  // Counted before the list is moved into the event.
  const bool isOne = got.rewards.size() == 1;
  ev->Give(std::move(got));
  PageManager::instance()->mainContext->Change(isOne ? "GachaHistoryItemGet" : "GachaHistoryItemsGet", ev.obj());
}

void GachaHistoryItem::ShowDraw(const proto::GachaHistoryInfo& draw) {
  btn_Button->clickEventID = nowIndex;
  SetText(txt_Name, draw.name);
  engine::DateTime time;
  if (!TryParseDateTime(draw.history_time, time)) return;
  SetText(txt_DateTime, SvTime::ToLocalTime(time).ToText(Words("gacha_history", 1)));
}
