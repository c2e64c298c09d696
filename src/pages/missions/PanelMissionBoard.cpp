/*
 * Draws the panel missions of an event and answers questions about their progress. FindCurrent
 * picks the panel to begin with, ShowTabs fills the tabs with their counts, and Draw shows one
 * panel, leaving its overall state to DrawState. The first two ask MissionManager for the
 * missions, while Draw gets them from its caller, along with the ids that were just received.
 * FindCompletion tells the mission page when the reward for the whole panel can be requested.
 */
#include "pages/missions/PanelMissionBoard.h"

#include <algorithm>

#include "core/collections/ItemAt.h"
#include "data/tables/MissionTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "pages/missions/PanelMissionItem.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ToggleEx.h"

DESCRIPTION_OF(PanelMissionBoard, go_PanelMissionTop, go_PanelMissionTabRoot, tgl_PanelMissionTabs,
               txt_PanelMissionTabTexts, txt_PanelMissionNums, go_PanelMissionTabOnly, txt_OnlyPanelMissionTabText,
               txt_OnlyPanelMissionNum, cmp_PanelMissionItems, img_PanelMissionBG, img_PanelMissionBanner,
               go_PanelMissionUnopenedImage, txt_PanelMissionUnopenedText, go_PanelMissionRewardTop,
               cmp_PanelMissionRewardCompleteIcon, txt_PanelMissionRewardCompleteText, btn_PanelMissionGetItemsBtn,
               go_PanelMissionGetItemsBtnOverlay)

void ShowCountOnBadge(const engine::Ref<engine::Text>& text, int32_t count) {
  if (!text) return;
  text->SetText(MissionManager::GetClearCountText(count));
  // The parent is switched, not the text, so that the whole badge vanishes at a count of 0.
  text->Object().Parent()->SetActive(count > 0);
}

bool PanelMissionBoard::IsCompletion(const proto::UserMissionInfo& mission) {
  const auto row = MissionContainer::Find(mission.missionid);
  // The table decides, not the place in the list. A mission without a row is no completion.
  return row && row->completeCountType1 == CompleteCountType::EventPanelMissionClear;
}

// Gives the id of the completion once it is cleared and all others are received, otherwise 0.
// Received, Received and a completion at Clear give its id; with one of the others still at Clear,
// the result is 0.
int32_t PanelMissionBoard::FindCompletion(const Missions& missions) {
  const auto last = std::ranges::find_if(missions, [](const auto& mission) { return IsCompletion(*mission); });
  if (last == missions.end() || (*last)->state != MissionState::Clear) return 0;
  const bool isLeft = std::ranges::all_of(
      missions, [&](const auto& mission) { return mission == *last || mission->state == MissionState::Received; });
  return isLeft ? (*last)->missionid : 0;
}

size_t PanelMissionBoard::FindCurrent(int32_t topId, const std::vector<MissionCategory>& panels) {
  const auto current = std::ranges::find_if(panels, [topId](MissionCategory panel) {
    return std::ranges::any_of(MissionManager::instance()->GetShowMissionInfos(topId, panel), [](const auto& mission) {
      return mission->state == MissionState::Open || mission->state == MissionState::Clear;
    });
  });
  // If no panel has an open or cleared mission, the last one is taken: for three finished panels
  // the search ends at 3, and the smaller of 3 and 2 is 2. The list must not be empty, as its last
  // index would be -1.
  return size_t(std::min(current - panels.begin(), std::ssize(panels) - 1));
}

void PanelMissionBoard::ShowTabs(int32_t topId, const std::vector<MissionCategory>& panels) {
  const auto countOf = [topId](MissionCategory panel) {
    return MissionManager::instance()->GetClearCount(topId, panel);
  };
  const bool isOnly = panels.size() == 1;
  Show(go_PanelMissionTabOnly, isOnly);
  Show(go_PanelMissionTabRoot, !isOnly);
  if (isOnly) {
    SetText(txt_OnlyPanelMissionTabText, Words("panel_mission", 3, 1));
    ShowCountOnBadge(txt_OnlyPanelMissionNum, countOf(panels[0]));
  }
  for (size_t i = 0; i < tgl_PanelMissionTabs.size(); i++) {
    // A single panel has its own heading, so all toggles are hidden then. Otherwise those beyond
    // the number of panels are.
    Show(tgl_PanelMissionTabs[i], !isOnly && i < panels.size());
    if (i >= panels.size()) continue;
    // The texts count panels from 1, the toggles from 0.
    SetText(ItemAt(txt_PanelMissionTabTexts, i), Words("panel_mission", 3, int32_t(i) + 1));
    ShowCountOnBadge(ItemAt(txt_PanelMissionNums, i), countOf(panels[i]));
  }
}

void PanelMissionBoard::Draw(int32_t topId, MissionCategory panel, const Missions& missions,
                             const std::set<int32_t>& cleared) {
  Hide(img_PanelMissionBanner);
  DrawState(panel, missions);
  Show(btn_PanelMissionGetItemsBtn, !missions.empty());
  Show(img_PanelMissionBG, !missions.empty());
  const auto top = MissionManager::GetEventTopCacheInfoToTopID(topId);
  const bool isRunning = top && ScheduleSimpleEx::Available(top->main_schedule);
  for (size_t i = 0; i < cmp_PanelMissionItems.size(); i++) {
    // Every item is set, also those without a mission, so that nothing of the panel drawn before
    // remains. With nine items and seven missions the last two get null.
    const auto mission = i < missions.size() ? missions[i] : nullptr;
    cmp_PanelMissionItems[i]->Set(mission, mission && cleared.contains(mission->missionid), isRunning);
  }
  // Comes after the items, which have to be emptied even when there are no missions.
  if (missions.empty()) return;
  for (const auto& mission : missions) {
    if (IsCompletion(*mission) && !mission->rewards.empty() && cmp_PanelMissionRewardCompleteIcon) {
      cmp_PanelMissionRewardCompleteIcon->SetRewardIcon(mission->rewards.front());
    }
  }
  const int32_t picture = MissionManager::GetPanelMissionBG(topId, MissionManagerEx::GetPanelMissionPage(panel));
  ShowPicture(img_PanelMissionBG, LoadSupportUtility::GetPanelBGAssetPath(picture));
}

// The first mission that isn't received tells whether the panel has begun.
void PanelMissionBoard::DrawState(MissionCategory panel, const Missions& missions) {
  const int32_t page = MissionManagerEx::GetPanelMissionPage(panel);
  const auto next =
      std::ranges::find_if(missions, [](const auto& mission) { return mission->state != MissionState::Received; });
  // With no missions the search also stops at the end, so emptiness is tested separately;
  // otherwise an empty panel would count as complete.
  const bool isComplete = !missions.empty() && next == missions.end();
  // Received, None means unopened; Received, Open means under way. In both cases the reward stays
  // in sight.
  const bool isUnopened = next != missions.end() && (*next)->state == MissionState::None;
  Show(go_PanelMissionRewardTop, !missions.empty() && !isComplete);
  Show(txt_PanelMissionRewardCompleteText, isComplete);
  // Pages count from 0. For page 2 this text gets 3, the panel's own number, while the one for an
  // unopened panel gets 2, the number of the panel before it.
  SetText(txt_PanelMissionRewardCompleteText, Words("panel_mission", 1, page + 1));
  Show(go_PanelMissionUnopenedImage, isUnopened);
  SetText(txt_PanelMissionUnopenedText, Words("panel_mission", 2, page));
}
