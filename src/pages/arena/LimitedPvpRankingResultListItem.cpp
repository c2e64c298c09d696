/*
 * Fills a standings row from either of two server records. Both `Setup` overloads turn their
 * record into a `Row`, and `ShowRow` alone touches the widgets, so a change of look there holds
 * for both. `Row` refers to the record's titles without copying them and must not outlive the
 * call.
 */
#include "pages/arena/LimitedPvpRankingResultListItem.h"

#include "core/objects/TemplateLinker.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "pages/arena/LimitedPvpLook.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(LimitedPvpRankingResultListItem, img_Base, baseSprite, img_UserIcon, txt_UserName, txt_UserLv,
                 lnk_NickName, txt_UserTotalScore, img_Rank, rankSprite)

void LimitedPvpRankingResultListItem::Setup(const proto::EventLimitedPvpBattleUser& user) {
  const cache::BattleUserCache& battler = user.b.battle_user;
  ShowRow({.isPlayer = battler.userid == UserManager::instance()->userID(),
           .name = user.b.name,
           .rank = battler.rank,
           .profileCardId = battler.profile_cardid,
           .titles = battler.select_user_titles,
           .score = user.total_score,
           .place = user.rank_number});
}

void LimitedPvpRankingResultListItem::Setup(const proto::EventLimitedPvpResultRankingSimple& user,
                                            bool is_not_set_user_base) {
  // This record knows its user by invite id, which is compared with `playerID()`; the other
  // overload compares `userid` with `userID()`. The two kinds of id must not be mixed, or the
  // player's row isn't recognised.
  ShowRow({.isPlayer = !is_not_set_user_base && user.user.user_inviteid == UserManager::instance()->playerID(),
           .name = user.user.name,
           .rank = user.user.rank,
           .profileCardId = user.user.profile_cardid,
           .titles = user.user.select_user_titles,
           .score = user.score,
           .place = user.rank_number});
}

void LimitedPvpRankingResultListItem::ShowRow(const Row& row) {
  // The bool is the index: false takes sprite 0, true sprite 1. If the list is too short, the
  // image keeps its sprite.
  if (size_t(row.isPlayer) < baseSprite.size()) SetSprite(img_Base, baseSprite[size_t(row.isPlayer)]);
  SetWritten(txt_UserName, row.name);
  SetNumber(txt_UserLv, row.rank);
  ShowPlayerFace(img_UserIcon, row.profileCardId);
  ShowTitles(lnk_NickName, row.titles);
  SetText(txt_UserTotalScore, LimitedPvpLook::ScoreText(row.score));
  // Places count from 1, the index passed on from 0: place 3 passes 2.
  LimitedPvpLook::ShowPlace(img_Rank, rankSprite, row.place - 1);
}
