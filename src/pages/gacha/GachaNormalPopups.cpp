/*
 * Asks before a treasure draw, sends it and lists what it brought. On "Exec" the confirmation
 * takes the selected gacha and way to pay from GachaManager and sends the draw; success closes it
 * and tells GachaTop to show the result. The result page then reads GachaManager's result, so that
 * must be in place before it opens, and gives drawing back at its end.
 */
#include "pages/gacha/GachaNormalPopups.h"

#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "game/rewards/RewardManager.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(GachaNormalResultPopup, lst_Items)
COMPONENT_FIELDS(GachaNormalResultItem, cmp_Icon, txt_Name)

namespace {

// From two pieces on RewardView makes the name; one piece or none goes by the plain reward name.
std::string NameOf(const cache::RewardCommon& reward) {
  return reward.num > 1 ? RewardView::GetName(reward) : RewardManager::instance()->GetRewardName(reward);
}

} // namespace

bool GachaNormalConfirmationPopup::OnEvent(PageEvent& ev) {
  if (ev.name != "Exec") return Page::OnEvent(ev);
  Exec();
  return true;
}

void GachaNormalConfirmationPopup::Exec() {
  GachaManager& gachas = Gachas();
  const GachaPay::Info way = gachas.payInfo();
  // Without a chosen gacha or a valid way nothing is sent, and the popup stays open.
  if (!gachas.selectGachaInfo || !way.isValid) return;
  gachas.SendExecuteGacha2(
      gachas.selectGachaInfo->gacha_base.gachaid, way.type, way.id, gachas.playIndex, way.count,
      {this,
       [this](auto) {
         PostEvent("[BACK]");
         // GachaTop may be gone when the answer comes, hence the check.
         PageBase* top = PageManager::instance()->mainContext->FindPage("GachaTop");
         if (top) top->PostEvent("ToNormalResult");
       }},
      {this, [this](int64_t code, const std::string& text) {
         // GachaTop::OnReturn reads this and asks the server for the list again.
         Gachas().reloadRequest = true;
         CommonWarningCallbackWithMaintenanceToHome(code, text, {this, [this] { PostEvent("[BACK]"); }});
       }});
}

engine::Task<> GachaNormalResultPopup::OnInitialize(PageEvent&) {
  const auto result = Gachas().result;
  // No result gives no rows, so the filler never reaches into a missing one.
  FillList<GachaNormalResultItem>(lst_Items, result ? int(result->rewards.size()) : 0, this,
                                  [result](GachaNormalResultItem& row, int index) {
                                    const cache::RewardCommon& reward = result->rewards[size_t(index)];
                                    SetText(row.txt_Name, NameOf(reward));
                                    if (!row.cmp_Icon) return;
                                    RewardView::ShowIcon(*row.cmp_Icon, reward);
                                    IconDetails::SetTouch(*row.cmp_Icon, "", index, "OpenItemSimpleDetail");
                                  });
  return {};
}

engine::Task<> GachaNormalResultPopup::OnFinalize(PageEvent&) {
  Gachas().drawing.GiveBack();
  return {};
}
