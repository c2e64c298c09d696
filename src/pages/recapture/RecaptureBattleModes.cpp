/*
 * Four pages lead through the modes of the event, and each puts the start month into its title.
 * The detail page switches its texts and towns with the tabs and remembers the current mode in
 * mode_. The confirm page offers different buttons to those who lead the guild, and steps back
 * when the guild's data call for a full update. The setting page adds the schedule.
 */
#include "pages/recapture/RecaptureBattleModes.h"

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/player/Events.h"
#include "ui/Widgets.h"
#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(RecaptureBattleModeDetail, txt_Title, tgl_Tabs, txt_InfoTitles, txt_Infos, go_Towns)
COMPONENT_FIELDS(RecaptureBattleModeConfirm, txt_Title, go_Buttons)
COMPONENT_FIELDS(RecaptureBattleModeSetting, txt_Title, txt_Schedule)
COMPONENT_FIELDS(RecaptureBattleModeSettingConfirm, txt_Title)

engine::Task<> RecaptureBattleModeDetail::OnInitialize(PageEvent&) {
  SetText(txt_Title, Words("recapture_battle_mode_detail", 0, Recapture().startMonth()));
  for (size_t i = 0; i < tgl_Tabs.size(); i++) {
    if (!tgl_Tabs[i]) continue;
    // Turning the current tab off calls UpdateDisplay with the mode that is already shown, which
    // switches the toggle on again.
    tabs_.push_back(tgl_Tabs[i]->onValueChanged.Connect(
        {this, [this, i](bool isOn) { UpdateDisplay(isOn ? i : mode_); }})); // one of them is always on
  }
  UpdateDisplay(0);
  return {};
}

// A title and a text in turn, from 10 on for the first mode and from 20 on for the second.
void RecaptureBattleModeDetail::UpdateDisplay(size_t mode) {
  // Stored before the toggles are touched, because a handler that is told false reads mode_ to
  // know which mode to keep.
  mode_ = mode;
  for (size_t i = 0; i < tgl_Tabs.size(); i++) {
    if (tgl_Tabs[i]) tgl_Tabs[i]->SetIsOn(i == mode);
  }
  for (size_t i = 0; i < go_Towns.size(); i++) Show(go_Towns[i], i == mode);
  // Mode 0 begins at id 10 and mode 1 at 20, so the second pair of mode 1 (i = 1) is 22 for the
  // title and 23 for the text.
  for (int32_t i = 0, id = 10 * (int32_t(mode) + 1); i < int32_t(txt_InfoTitles.size()); i++, id += 2) {
    SetText(txt_InfoTitles[size_t(i)], Words("recapture_battle_mode_detail", id));
    if (size_t(i) < txt_Infos.size()) SetText(txt_Infos[size_t(i)], Words("recapture_battle_mode_detail", id + 1));
  }
}

engine::Task<> RecaptureBattleModeConfirm::OnInitialize(PageEvent&) {
  SetText(txt_Title, Words("recapture_battle_mode_confirm", 0, Recapture().startMonth()));
  const bool isLeading = GuildManager::Leads(GuildManager::guildPost());
  // A leader sees only the first button; for everyone else the first is hidden and all the others
  // are shown.
  for (size_t i = 0; i < go_Buttons.size(); i++) Show(go_Buttons[i], (i == 0) == isLeading);
  return {};
}

// The guild has changed meanwhile.
engine::Task<> RecaptureBattleModeConfirm::OnReturn(PageEvent&) {
  // The flag is only read here and stays set.
  if (Guilds().topUpdateFlag == GuildManager::TopUpdateFlag::All) PostEvent("[BACK]");
  return {};
}

engine::Task<> RecaptureBattleModeSetting::OnInitialize(PageEvent&) {
  SetText(txt_Title, Words("recapture_battle_mode_setting", 0, Recapture().startMonth()));
  // Without a running event in the cache the schedule keeps the text it had.
  if (const auto& event = Recapture().recaptureBattleCache) {
    SetText(txt_Schedule, Words("event_deadline", 8, ScheduleSimpleEx::GetTermString(event->main_schedule, true)));
  }
  return {};
}

engine::Task<> RecaptureBattleModeSettingConfirm::OnInitialize(PageEvent&) {
  SetText(txt_Title, Words("recapture_battle_mode_settingconfirm", 0, Recapture().startMonth()));
  return {};
}
