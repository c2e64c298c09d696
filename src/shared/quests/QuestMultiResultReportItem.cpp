/*
 * Fills one row of a battle report from the whole list of members, since the badges depend on how
 * this member compares with the others. The set of users already asked comes from the page, and
 * together with the member's own state it decides whether the guild button appears.
 */
#include "shared/quests/QuestMultiResultReportItem.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/session/GameManager.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(QuestMultiResultReportItem, isExistHistoryInfo, go_AttackPt, txt_AttackPt, go_AttackPt2, txt_AttackPt2,
                 txt_OfferPt, go_AttackBadge, go_OfferBadge, btn_GuildButton, cmp_ScoutSwitcher)

bool QuestMultiResultReportItem::IsLeading() {
  return GuildManager::Leads(GuildManager::guildPost());
}

void QuestMultiResultReportItem::Show(const std::vector<proto::CoopHistoryMemberInfo>& members, size_t place,
                                      const std::set<int32_t>& scouted) {
  const proto::CoopHistoryMemberInfo& member = members[place];
  // Inside this class the name Show means the method, so the widget helper of the same name has to
  // be called with a leading "::" below.
  if (auto* view = Object().GetBelow<QuestMultPlayerInfoListItemView>(true))
    view->SetPlayer(CoopMember::Of(member.member));
  ::Show(go_AttackPt, !isExistHistoryInfo);
  ::Show(go_AttackPt2, isExistHistoryInfo);
  SetNumber(txt_AttackPt, member.attack_ctb);
  SetNumber(txt_AttackPt2, member.attack_damage);
  SetNumber(txt_OfferPt, member.offer_ctb);
  // Equal bests each get the badge, and nobody gets one for 0: with 40, 40 and 10 two rows show
  // it, with 0, 0 and 0 none. The maximum needs a list that isn't empty, which holds because this
  // member is in it.
  const auto isBest = [&](int32_t proto::CoopHistoryMemberInfo::*points) {
    return member.*points > 0 && member.*points >= std::ranges::max(members, {}, points).*points;
  };
  ::Show(go_AttackBadge, isBest(&proto::CoopHistoryMemberInfo::attack_ctb));
  ::Show(go_OfferBadge, isBest(&proto::CoopHistoryMemberInfo::offer_ctb));
  const int32_t userid = member.member.userid;
  const bool canJoin =
      member.member.scout_state == UserGuildScoutState::Possible && !scouted.contains(userid) && !GameManager::isCBT();
  ::Show(btn_GuildButton, canJoin);
  // The page reads the id of its "ToRecommend" event as a user id, so the button carries this
  // member's.
  btn_GuildButton->clickEventID = userid;
  cmp_ScoutSwitcher->SetOn(IsLeading());
}
