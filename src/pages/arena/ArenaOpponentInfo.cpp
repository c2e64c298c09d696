/*
 * Keeps the opponent panel of an arena in step with ArenaManager. The list, the overlay and the
 * matching button each have their own update, which reads the manager afresh; none of them calls
 * another, so a change that touches several parts needs several calls. During a battle the overlay
 * update also has ArenaDuel draw both fighters.
 */
#include "pages/arena/ArenaOpponentInfo.h"

#include "core/objects/TemplateLinker.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/home/UserManager.h"
#include "pages/arena/ArenaOpponentRows.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ArenaOpponentInfo, btn_MatchingBtn, lst_OpponentList, swt_Overlay, swt_Schedule, img_Rankings,
                 txt_Ranks, txt_VSNames, lnk_PlayerNickNames, lnk_EnemyNickNames, rankingLabels)

void ArenaOpponentInfo::UpdateOpponentList() {
  const ArenaManager& arena = *ArenaManager::instance();
  // Without season data the list is emptied, even if the manager still holds opponents.
  const bool isThere = arena.targetUserListData && !arena.isNotSeasonData();
  ShowUsers(lst_OpponentList, isThere ? arena.targetUserListData->users : ArenaUsers());
}

void ArenaOpponentInfo::UpdateOverlay() {
  const ArenaManager& arena = *ArenaManager::instance();
  const bool isResting = arena.isOver() || arena.isSummary() || arena.isNotSeasonData();
  // The order of the tests decides: a battle still in play is shown even if the season is already
  // over, and the target list remains only when neither applies. The enum value is the index in
  // the switcher, so BattleInfo picks index 1 and the two must keep the same order.
  const auto type = ArenaManager::isPlay() ? ScreenInfoType::BattleInfo
                    : isResting            ? ScreenInfoType::ScheduleInfo
                                           : ScreenInfoType::TargetList;
  swt_Overlay->SetCurrentIndex(int(type));
  // Set whatever the overlay shows. Only isOver leads to Aggregating; a summary and a lack of
  // season data both lead to Outside.
  swt_Schedule->SetCurrentIndex(int(arena.isOver() ? ScheduleType::Aggregating : ScheduleType::Outside));
  // Everything below concerns the two fighters and is left as it was outside a battle.
  if (type != ScreenInfoType::BattleInfo) return;
  // ArenaDuel only refers to these fields, so it is made and used within one statement.
  ArenaDuel{img_Rankings, txt_Ranks, txt_VSNames, rankingLabels}.Show();
  ShowTitles(lnk_PlayerNickNames, OwnTitles());
  // If the opponent is not on record, an empty list of titles is shown in their place.
  const auto fought = arena.arenaBattleUserData;
  ShowTitles(lnk_EnemyNickNames,
             fought ? fought->user.battle_user.select_user_titles : cache::SelectUserTitleCacheList());
}

void ArenaOpponentInfo::UpdateMatchingButton() {
  SetUsable(btn_MatchingBtn, ArenaManager::instance()->isCanMatching());
}

void ArenaDuel::Show() const {
  // A plate and its rank text are drawn only as a pair, while the name stands alone: with two
  // plates but one rank text, side 1 still gets its name.
  const auto show = [this](size_t side, int32_t rank, const std::string& name) {
    if (side < std::min(plates.size(), ranks.size())) {
      ArenaRankPlate{plates[side], ranks[side]}.Show(rank, rankingLabels);
    }
    if (side < names.size()) SetWritten(names[side], name);
  };
  // A missing record gives rank 0 for either side, and a missing opponent an empty name as well,
  // so both sides are written on every call.
  const auto record = ArenaManager::userArenaInfo();
  show(0, record ? record->arena_last_rank : 0, UserManager::instance()->username());
  const auto fought = ArenaManager::instance()->arenaBattleUserData;
  show(1, fought ? ArenaRankPlate::RankOf(fought->user) : 0, fought ? fought->user.name : "");
}
