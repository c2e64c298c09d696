/*
 * Runs the course that the growth panels share, while subclasses make, change and send the
 * proposal. The card is taken in OnInitialize, and without an owned one no proposal is made or
 * sent. before_ stays empty until something has grown, and its presence decides whether "[BACK]"
 * hands anything over.
 */
#include "pages/characters/GrowthPage.h"

#include <map>

#include "cards/info/ICardInfo.h"
#include "cards/status/CloneCardStatus.h"
#include "game/items/ItemDetail.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

engine::Task<> GrowthPage::OnInitialize(PageEvent& ev) {
  const Growth with = ev.Take<Growth>();
  card_ = with.card;
  isItemToOpen_ = with.isItemOpen;
  if (!card_ || !card_->isHave()) return {}; // nothing to grow: only the way back works
  Propose();
  ShowProposal();
  return {};
}

void GrowthPage::OnPageStart() {
  // The flag is cleared as it is read, so a later start of the page doesn't open the details
  // again.
  if (!std::exchange(isItemToOpen_, false)) return;
  isItemDetailOpen_ = true;
  Open(ItemDetail::LeftForLookup());
}

engine::Task<> GrowthPage::OnReturn(PageEvent&) {
  const bool isFromItem = std::exchange(isItemDetailOpen_, false);
  // Back from an item's details, a subclass that can't keep the choice keeps its old proposal; a
  // new one would lose what the player chose.
  if (card_ && card_->isHave() && (!isFromItem || KeepsChoice())) {
    Propose();
    ShowProposal();
  }
  return {};
}

bool GrowthPage::OnEvent(PageEvent& ev) {
  static const std::map<std::string_view, Step> steps{
      {"Decrement", Step::Less}, {"Increment", Step::More}, {"Reset", Step::Least}, {"Max", Step::Most}};
  const bool isThere = card_ && card_->isHave();
  if (const auto step = steps.find(ev.name); step != steps.end()) {
    if (isThere && Change(step->second)) ShowProposal();
    return true;
  }
  if (ev.name == "LevelUp") {
    if (isThere) SendOnce();
    return true;
  }
  if (ev.name == "Cancel") ev.name = "[BACK]";
  if (ev.name == "[BACK]" && before_) ev.Give(before_);
  if (ev.name == "OpenItemDetail" || ev.name == "OpenMaterialItemDetail") isItemDetailOpen_ = true;
  return Page::OnEvent(ev);
}

void GrowthPage::SendOnce() {
  if (isSent_) return ShowBelt("card_grow_warning", 8); // it was refused
  // This comes before isSent_ is set, so the player can still change the proposal and try again.
  if (Refuses()) return;
  isSent_ = true;
  // A copy, because the card's own status is compared with it after a failure.
  const auto before = std::make_shared<CloneCardStatus>(*card_->status());
  const engine::Hold busy = HoldBusy();
  Send({this,
        [this, before, busy] {
          before_ = before;
          PostEvent("[BACK]", SuccessId());
        }},
       {this, [this, before, busy] {
          // Of several requests the first ones may have been granted.
          const ICardStatus& now = *card_->status();
          // If a first request raises exp from 100 to 250 and the next one fails, before_ is set
          // all the same, and the next "[BACK]" hands it over.
          const bool hasGrown = now.exp() != before->exp() || now.powerLv() != before->powerLv();
          if (hasGrown) before_ = before;
        }});
}

void GrowthPage::ShowMissing(bool isMissing, const std::string& text) {
  Show(txt_Message, !text.empty());
  SetText(txt_Message, text);
  Show(go_Disable, isMissing);
}

std::string GrowthPage::Joined(const std::vector<std::string>& parts) {
  std::string joined;
  for (const std::string& part : parts) joined += (joined.empty() ? "" : "／") + part;
  return joined;
}
