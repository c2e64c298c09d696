/*
 * Fills one set of titles and texts again for whichever tab is turned on. OnInitialize connects
 * the toggles and shows the first mode itself, without waiting for a change.
 */
#include "pages/recapture/RecaptureBattleModeDetail.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "ui/Widgets.h"
#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(RecaptureBattleModeDetail, txt_Title, tgl_Tabs, txt_InfoTitles, txt_Infos)

engine::Task<> RecaptureBattleModeDetail::OnInitialize(PageEvent& ev) {
  SetText(txt_Title, Words("recapture_battle_mode_detail", 0, RecaptureBattleManager::instance()->startMonth()));
  for (size_t i = 0; i < tgl_Tabs.size(); i++) {
    if (!tgl_Tabs[i]) continue;
    tabs_.push_back(tgl_Tabs[i]->onValueChanged.Connect({this, [this, i](bool isOn) {
                                                           // Changing tabs can report both the old and the new
                                                           // one; only the one turned on counts.
                                                           if (isOn) UpdateDisplay(int(i));
                                                         }}));
  }
  UpdateDisplay(0);
  return Page::OnInitialize(ev);
}

// A title and a text in turn, from 10 on for the first mode and from 20 on for the second.
void RecaptureBattleModeDetail::UpdateDisplay(int mode) {
  // For mode 1 the ids start at 20, so the third pair (i = 2) has its title at 24 and its text at
  // 25.
  for (int32_t i = 0, id = 10 * (mode + 1); i < int32_t(txt_InfoTitles.size()); i++, id += 2) {
    SetText(txt_InfoTitles[size_t(i)], Words("recapture_battle_mode_detail", id));
    if (size_t(i) < txt_Infos.size()) SetText(txt_Infos[size_t(i)], Words("recapture_battle_mode_detail", id + 1));
  }
}
