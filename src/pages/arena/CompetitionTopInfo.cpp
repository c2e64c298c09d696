/*
 * Fills the top of a competition page from two sources: the event, which is null for training, and
 * the competition's own record of score and enemies. ShowEvent has to run before ShowCompetition,
 * because ShowLogo asks go_Day whether an event is on show, and ShowEvent also hides the logo. The
 * enemies are copied into enemies_, and GetEnemyInfo hands them out by index.
 */
#include "pages/arena/CompetitionTopInfo.h"

#include <set>

#include "assets/load/AssetLoader.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/CompetitionUtility.h"
#include "game/events/CharacterBonusManager.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "records/data/Arena.h"
#include "records/player/Events.h"
#include "shared/icons/CompetitionIcons.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(CompetitionTopInfo, txt_Title, cmp_Title, txt_Schedule, img_MoneyIcon, txt_Money, img_Rank,
                 txt_highScore, img_PMCLogo, lst_EnemyList, go_SelectCondButton, go_EndEventInfo, go_Day, go_SubButtons,
                 go_CharaBonus, go_MissionInfo, btn_Mission, go_MissionBadgeNum, txt_MissionBadgeNum)

AssetLoader& CompetitionTopInfo::Loader() const {
  return Object().GetOrAdd<AssetLoader>();
}

void CompetitionTopInfo::ShowEvent(const Event& event) {
  for (const auto& part : {go_Day, go_SubButtons, go_MissionInfo}) Show(part, event != nullptr);
  cmp_Title->SetOn(!event);
  SetText(txt_Title, event ? event->name : "トレーニング");
  LoadSupportUtility::LoadMoneySprite(Loader(), *img_MoneyIcon, RewardType::MoneyCompetition);
  SetNumber(txt_Money, UserManager::instance()->GetMoney(RewardType::MoneyCompetition));
  Hide(img_PMCLogo);
  Show(go_CharaBonus, CharacterBonusManager::instance()->IsBonus());
  // Training has no schedule to run out, so it counts as open. Exactly one of the two parts below
  // is shown.
  const bool isOpen = !event || ScheduleSimpleEx::Available(event->main_schedule);
  Show(go_SelectCondButton, isOpen);
  Show(go_EndEventInfo, !isOpen);
  // The lines below read the event directly, so training has to leave here.
  if (!event) return;
  SetText(txt_Schedule, ScheduleSimpleEx::GetTermString(event->main_schedule, false));
  ShowMissions(event->event_topid);
}

void CompetitionTopInfo::ShowMissions(int32_t event_topid) {
  const MissionManager& missions = *MissionManager::instance();
  const MissionCategory tab = missions.GetToEventMissionCategory(event_topid, {.checkExistence = true});
  btn_Mission->clickEventID = MissionManager::MakePageEventID(event_topid, tab);
  const int32_t count = missions.GetEventClearCount(event_topid);
  Show(go_MissionBadgeNum, count > 0);
  SetText(txt_MissionBadgeNum, MissionManager::GetClearCountText(count));
}

void CompetitionTopInfo::ShowCompetition(const proto::CompetitionInfo& competition) {
  SetNumber(txt_highScore, competition.high_score);
  CompetitionUtility::LoadRankImage(Loader(), *img_Rank,
                                    CompetitionUtility::GetScoreRank(competition.high_score, competition.score_ranks));
  // Refilled before ShowLogo and the list, since both work from enemies_. Each entry is a copy of
  // its own and does not depend on how long competition lives.
  enemies_.clear();
  for (const auto& enemy : competition.detail.enemies) enemies_.push_back(std::make_shared<proto::EnemyInfo>(enemy));
  ShowLogo();
  constexpr int32_t seen = 3;
  // 3 enemies leave the list fixed, 4 let it scroll sideways.
  lst_EnemyList->horizontal = int32_t(enemies_.size()) > seen;
  lst_EnemyList->ClearElements();
  engine::Vector2 place, total;
  // With 3 enemies i runs 2, 1, 0: they are added in reverse, yet each keeps its index into
  // enemies_. With none the loop does not run.
  for (auto i = int32_t(enemies_.size()); i-- > 0;) { // the last one stands in front
    lst_EnemyList->AddElementPositionMove(0, total, place, i, engine::Ref<ILisner>(this), 0);
  }
  lst_EnemyList->ApplyElements(total);
}

EnemyIcon::Enemy CompetitionTopInfo::GetEnemyInfo(int32_t index) {
  // The cast turns a negative index into a huge one, so one comparison catches both ends; -1 gives
  // null just as an index past the last does.
  return size_t(index) < enemies_.size() ? enemies_[size_t(index)] : nullptr;
}

void CompetitionTopInfo::ShowLogo() {
  std::set<int32_t> organizations;
  for (const EnemyIcon::Enemy& enemy : enemies_) {
    const auto card = BattleCardContainer::Find(enemy->battle_cardid);
    const auto chara = card ? CharaContainer::Find(card->charaid) : nullptr;
    // An enemy whose card or character is not in the tables has no say in the logo.
    if (chara) organizations.insert(chara->organizationid1);
  }
  // The size is tested first, as an empty set has no first element to read. Organisations 3 and 3
  // give a logo, 3 and 5 give none, nor does 0 alone.
  const bool isOne = organizations.size() == 1 && *organizations.begin() > 0;
  LoadSupportUtility::ShowNothing(img_PMCLogo.Get()); // that of the opponent before
  if (!go_Day->IsActiveSelf() || !isOne) return;
  // Organisation 3 gives 3 * 1000 + 1 = 3001.
  ShowPicture(img_PMCLogo, LoadSupportUtility::GetPMCLogoAssetPath(*organizations.begin() * 1000 + 1));
}
