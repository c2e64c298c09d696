/*
 * Draws one mission as a row: its text, the time that remains, a single button, the progress and
 * the rewards. The state of the mission decides the button. A cleared one gets the look for
 * receiving through ShowGet, others the look for going there through ShowGo, and both set label
 * and click event in SetButton. The event carries the mission's id, so that the page can tell
 * which row was touched.
 */
#include "pages/missions/MissionListItem.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/MissionTables.h"
#include "data/tables/TextTables.h"
#include "data/time/TimeSpanEx.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/guild/GuildManager.h"
#include "records/player/User.h"
#include "shared/dialogs/CommonListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(MissionListItem, txt_Mission, txt_Remain, btn_GetBtn, cmp_Buttons, go_DisableGoButton,
                 go_DisableGetButton, buttonLabels, sld_Gauge, txt_Rate, lst_RewardList)

namespace {

enum Look : size_t { ToGo, ToGet };

// What the guild has reached together counts only for its members.
bool IsOfOtherGuild(const proto::UserMissionInfo& mission, const MissionRow& row) {
  // Holds only up to Open: a mission past that state keeps its own number, even when the player is
  // in no guild.
  return mission.state <= MissionState::Open && MissionContainerEx::IsExistEventFloodCoopGuildMission(row) &&
         !GuildManager::isGuildJoined();
}

} // namespace

void ShowProgress(const proto::UserMissionInfo& mission, int64_t num, const engine::Ref<engine::Slider>& gauge,
                  const engine::Ref<engine::Text>& text) {
  // A num_max of 0 hides both bar and numbers, which also keeps the division below from dividing
  // by zero.
  const bool isCounted = mission.num_max > 0 && mission.state != MissionState::None;
  Show(gauge, isCounted);
  Show(text, isCounted);
  if (!isCounted) return;
  // Divided as double, since whole numbers would give 0 until the end: 30 of 120 gives 0.25.
  if (gauge) gauge->SetValue(float(double(num) / double(mission.num_max)));
  SetText(text, engine::Format("{0,3}/{1,3}", num, mission.num_max));
}

void MissionListItem::Show(const MissionManager::Mission& shown) {
  const proto::UserMissionInfo& mission = *shown;
  const auto row = MissionContainer::Find(mission.missionid);
  SetText(txt_Mission, row ? row->desc : "");
  engine::TimeSpan remain;
  const bool ends = UserMissionInfoEx::RemainReal(mission, remain);
  // The whole box is switched, not just the text, so no empty frame stays for a mission without an
  // end.
  txt_Remain->Object().Parent()->SetActive(ends);
  SetText(txt_Remain, TimeSpanEx::RemainText(remain));

  btn_GetBtn->clickEventID = mission.missionid;
  Hide(go_DisableGoButton);
  Hide(go_DisableGetButton);
  if (mission.state == MissionState::Clear) {
    ShowGet(mission);
  } else {
    // Only an open mission has a way to go; other states pass an empty destination.
    ShowGo(mission.state == MissionState::Open ? MissionManager::GetDestination(row) : MissionManager::Destination());
  }
  ShowProgress(mission, row && IsOfOtherGuild(mission, *row) ? 0 : mission.num, sld_Gauge, txt_Rate);
  constexpr size_t seen = 2;
  CommonListRewardIconItem::Fill(lst_RewardList, mission.rewards, seen);
}

void MissionListItem::ShowGo(const MissionManager::Destination& to) {
  const bool hasWay = !to.page.empty();
  // Without a page the label is empty, and SetButton hides the button for that.
  SetButton(ToGo, hasWay ? Words("mission", 1) : "", hasWay ? "Exec" : "");
  ::Show(go_DisableGoButton, !to.isOpen);
}

void MissionListItem::ShowGet(const proto::UserMissionInfo& mission) {
  using State = MissionManager::StackOverState;
  const State state = MissionManager::GetStackOverState(&mission);
  const bool isOver = state == State::Over, lacksGuild = state == State::GuildNotJoin;
  // The button stays touchable under its overlay: the two warnings lead to MissionTop::TellWhyNot.
  SetButton(ToGet, Words("mission", 2), lacksGuild ? "GuildNotJoinWarning" : isOver ? "StackOver" : "Get");
  ::Show(go_DisableGetButton, isOver || lacksGuild || !MissionManager::IsReceivableUserGuildExpPoint(&mission));
}

void MissionListItem::SetButton(size_t look, const std::string& label, const std::string& event) {
  cmp_Buttons->SetCurrentIndex(int(look));
  if (look < buttonLabels.size()) SetText(buttonLabels[look], label);
  btn_GetBtn->clickEventName = event;
  ::Show(btn_GetBtn, !label.empty());
}
