/*
 * Lists the voice lines that belong to a card in tabs and plays the one that is tapped.
 * OnInitialize takes the card from the event and builds the lines of the tabs, SelectTab picks a
 * tab, and UpdateList fills the view from it. Each element carries its line's index, which the
 * row's button sends back as the event id for PlayVoice.
 */
#include "pages/room/RoomCharacterVoicePlay.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "engine/ui/graphics/Text.h"
#include "pages/room/RoomCharacterCostumeSelect.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(RoomCharacterVoicePlay, lst_Voices, swt_Tabs, btn_Tabs, go_TabSecreat)
COMPONENT_FIELDS(RoomVoicePlayListItem, txt_Serif, btn_VoicePlay, go_Lock, txt_LockMessage)

namespace {

// Secrets are told by those who fight beside the player.
bool HasSecrets(const ICardInfo& card) {
  if (CardInfoEx::IsBattle(card)) return true;
  CardArray owned;
  // Any other card needs an owned one of the same character with the same voice costume.
  CardManager::instance()->GetHaveCharacterCardArray(card.data()->charaid, owned, true, false);
  return std::ranges::any_of(
      owned, [&](const auto& other) { return other->data()->voiceCostumeid == card.data()->voiceCostumeid; });
}

} // namespace

engine::Task<> RoomCharacterVoicePlay::OnInitialize(PageEvent& ev) {
  if (const auto card = ev.Take<ChosenCostume>().card) {
    Show(go_TabSecreat, HasSecrets(*card));
    voiceDataList_ = CharaVoices(card->data()->charaid, card->data()->voiceCostumeid).MakeTabs();
  }
  SelectTab(0);
  return {};
}

engine::Task<> RoomCharacterVoicePlay::OnFinalize(PageEvent&) {
  // Without this a line still playing could go on after the page is gone.
  voice_.Stop();
  return {};
}

bool RoomCharacterVoicePlay::OnEvent(PageEvent& ev) {
  if (ev.name == "Tab") SelectTab(ev.id);
  if (ev.name == "VoicePlay") PlayVoice(ev.id);
  return Page::OnEvent(ev);
}

void RoomCharacterVoicePlay::SelectTab(int32_t index) {
  // UpdateList and PlayVoice index with selectedTab_ and don't check it, so a number out of range
  // must be turned away before it is stored.
  if (size_t(index) >= voiceDataList_.size()) return;
  selectedTab_ = index;
  for (size_t i = 0; i < swt_Tabs.size(); i++) {
    if (swt_Tabs[i]) swt_Tabs[i]->SetOn(int32_t(i) == index);
  }
  for (size_t i = 0; i < btn_Tabs.size(); i++) {
    if (btn_Tabs[i]) btn_Tabs[i]->SetInteractable(int32_t(i) != index);
  }
  UpdateList();
}

void RoomCharacterVoicePlay::UpdateList() {
  DynamicElements& view = *lst_Voices;
  engine::Vector2 total{0}, place{0};
  view.ClearElements();
  const std::vector<CharaVoiceData>& lines = voiceDataList_[size_t(selectedTab_)];
  for (size_t i = 0; i < lines.size(); i++) {
    // Each element gets its own copy of the line, so it doesn't point into voiceDataList_.
    view.AddElementPositionMove(0, total, place, int(i), std::make_shared<CharaVoiceData>(lines[i]), engine::AxisY);
  }
  view.ApplyElements(total);
  view.ResetScroll();
}

void RoomCharacterVoicePlay::PlayVoice(int32_t index) {
  const std::vector<CharaVoiceData>& lines = voiceDataList_[size_t(selectedTab_)];
  // The row disables the button of a locked line as well; this test holds for whatever sent the
  // event.
  if (size_t(index) >= lines.size() || lines[size_t(index)].isLock) return;
  SoundManagerEx::instance()->PlayVoiceChara(lines[size_t(index)].voic_id, SoundManagerEx::None, voice_.Next());
}

void RoomVoicePlayListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto line = element.obj.GetShared<CharaVoiceData>();
  if (!line) return;
  SetText(txt_Serif, line->serif);
  SetText(txt_LockMessage, line->lockMessage);
  Show(go_Lock, line->isLock);
  btn_VoicePlay->clickEventID = element.id;
  btn_VoicePlay->SetInteractable(!line->isLock);
}
