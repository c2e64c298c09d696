/*
 * Shows the places of a co-op room, each with a member or with a waiting text. CoopMember::Of
 * flattens the server's record into what a place needs, and SetPlayer shows it. A userid of 0
 * means nobody, so SetEmpty simply passes a default member. While a place is free, QuestMultiEmpty
 * animates its text frame by frame.
 */
#include "shared/quests/QuestMultPlayerInfoListItem.h"

#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "records/data/Arena.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/UserTitleIcon.h"
#include "shared/quests/StampBalloon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestMultiEmpty, txt_Matching, img_BackgroundImages, matchingText, matchingTextPeriodNum,
                 matchingTextUpdateInterval)
COMPONENT_FIELDS(QuestMultPlayerInfoListItemView, go_Base, player_name, lv, power, img_PlayerIcon, cmp_StampBalloonPool,
                 cmp_UserTitleIcon, cmp_QuestMultiEmpty, btn_UserProfile)

CoopMember CoopMember::Of(const proto::CoopMemberInfo& info) {
  CoopMember member{.userid = info.userid,
                    .name = info.user.name,
                    .rank = info.user.rank,
                    .power = info.deck_power,
                    .profileCardId = info.user.profile_cardid,
                    .titles = {}};
  for (const auto& title : info.user.select_user_titles.select_user_title_list) {
    member.titles.emplace_back(title.select_user_title_id, title.select_user_title_param);
  }
  return member;
}

void QuestMultiEmpty::SetBackgroundColor(BackgroundColor color) {
  // The images must be in the order of BackgroundColor, as the index decides which one is shown.
  for (size_t i = 0; i < img_BackgroundImages.size(); i++) Show(img_BackgroundImages[i], i == size_t(color));
}

void QuestMultiEmpty::OnFrame() {
  elapsed_ += engine::Clock::Current().FrameTime();
  // Runs from 0 to matchingTextPeriodNum and starts again. With 3 points and 0.3 seconds, one
  // second gives 3 % 4 = 3 points, and 1.3 seconds give 4 % 4 = 0. An interval of 0 or less shows
  // no points and avoids the division.
  const int32_t points =
      matchingTextUpdateInterval > 0 ? int32_t(elapsed_ / matchingTextUpdateInterval) % (matchingTextPeriodNum + 1) : 0;
  // The text is set only when the number changes. points_ starts at -1, so the first frame writes
  // it even with 0 points.
  if (std::exchange(points_, points) == points) return;
  std::string text = matchingText;
  for (int32_t i = 0; i < points; i++) text += "･";
  SetText(txt_Matching, text);
}

void QuestMultPlayerInfoListItemView::SetPlayer(const CoopMember& member) {
  // An update for the same member keeps a running stamp and the face; only a change of member
  // clears them.
  if (userid_ != member.userid) {
    if (cmp_StampBalloonPool) cmp_StampBalloonPool->Stop();
    Hide(img_PlayerIcon); // until the new face is there
  }
  // Stored before the return below, so that a place that was left reports 0 and the next member
  // counts as new.
  userid_ = member.userid;
  const bool isThere = userid_ != 0;
  Show(go_Base, isThere);
  Show(cmp_QuestMultiEmpty, !isThere);
  SetActiveUserProfileButton(isThere);
  if (!isThere) return;
  // The tap carries the userid, which tells the page whose profile is meant.
  if (btn_UserProfile) btn_UserProfile->clickEventID = userid_;
  SetWritten(player_name, member.name);
  SetNumber(lv, member.rank);
  SetNumber(power, member.power);
  ShowCompanionFace(img_PlayerIcon, member.profileCardId);
  // Goes through the icons, not the titles: icons left over are hidden, and titles beyond the last
  // icon aren't shown.
  for (size_t i = 0; i < cmp_UserTitleIcon.size(); i++) {
    const auto& icon = cmp_UserTitleIcon[i];
    // An icon without a title gets the pair 0, 0, and a title of 0 hides it.
    const auto [title, number] = i < member.titles.size() ? member.titles[i] : std::pair(0, 0);
    Show(icon, title != 0);
    if (!icon || title == 0) continue;
    icon->Setup(title, number);
    icon->Load({});
  }
}

void QuestMultPlayerInfoListItemView::PlayStamp(int32_t stampId) {
  if (cmp_StampBalloonPool) cmp_StampBalloonPool->Play(stampId);
}

void QuestMultPlayerInfoListItemView::SetActiveUserProfileButton(bool isActive) {
  Show(btn_UserProfile, isActive);
}
