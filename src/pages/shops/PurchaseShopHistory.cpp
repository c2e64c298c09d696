/*
 * Fetches the history of gems and shows it in two lists, one per tab. OnPretreat sends the
 * request, and its answer leaves finished lines of text in obtainList_ and useList_. OnInitialize
 * builds both lists from them, so it must come after the answer; from then on ChangeDisplay only
 * switches what is visible, with no new request.
 */
#include "pages/shops/PurchaseShopHistory.h"

#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/PurchaseShopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Shops.h"
#include "ui/Widgets.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(PurchaseShopHistory, tgl_tabs, go_Contents, scr_ObtainList, scr_UseList, go_PresentNoneMessage)
COMPONENT_FIELDS(PurchaseShopHistoryListItem, txt_Text)

namespace {

std::vector<std::string> TextsOf(const std::vector<proto::PayPointHistoryInfo>& history) {
  std::vector<std::string> texts;
  for (const proto::PayPointHistoryInfo& entry : history) {
    const engine::DateTime time = UnixTime::FromUnixTime(entry.history_time);
    texts.push_back(Words("purchase_history", 1, time.Year(), time.Month(), time.Day(), entry.name));
  }
  return texts;
}

} // namespace

// The page waits for the answer.
engine::Task<> PurchaseShopHistory::OnPretreat(PageEvent&) {
  SocialsvProtoGen::Send(proto::GetPayPointHistorySendData(),
                         {this,
                          [this](const std::shared_ptr<proto::GetPayPointHistoryReceiveData>& reply) {
                            obtainList_ = TextsOf(reply->deposit_historys);
                            useList_ = TextsOf(reply->payment_historys);
                            // The same answer can bring the limits by age. An empty list leaves
                            // the known ones in place rather than wiping them.
                            if (!reply->cesalimits.empty()) {
                              PurchaseShopManager::instance()->SetCesaLimits(reply->cesalimits);
                            }
                          }},
                         ShowRefusal());
  return {};
}

engine::Task<> PurchaseShopHistory::OnInitialize(PageEvent&) {
  for (const auto& [list, texts] : {std::pair(scr_ObtainList, &obtainList_), {scr_UseList, &useList_}}) {
    // The row callback copies a pointer to the page's member, not the pair, which is gone once the
    // loop ends.
    FillList<PurchaseShopHistoryListItem>(list, int(texts->size()), this, [texts](auto& row, int index) {
      SetText(row.txt_Text, texts->at(size_t(index)));
    });
  }
  ChangeDisplay(Display::Use);
  return {};
}

void PurchaseShopHistory::ChangeDisplay(Display display) {
  // Display doubles as the index: Use is 1, so the second tab and the second content are on and
  // the others off.
  const auto shown = size_t(display);
  for (size_t i = 0; i < tgl_tabs.size(); i++) {
    if (tgl_tabs[i]) tgl_tabs[i]->SetOn(i == shown);
  }
  for (size_t i = 0; i < go_Contents.size(); i++) Show(go_Contents[i], i == shown);
  // The message goes by the list on show, so one tab can have it while the other doesn't.
  Show(go_PresentNoneMessage, display == Display::Use ? useList_.empty() : obtainList_.empty());
}

bool PurchaseShopHistory::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  // The tab's event carries a Display value as its id, 0 or 1.
  ChangeDisplay(Display(ev.id));
  return true;
}
