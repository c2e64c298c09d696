/*
 * Fills one person's row for the guild's lists. The public setups differ in where the user and the
 * post come from and meet in SetupUser, which sets the layout first and then the person's data; a
 * row with nobody in it needs SetupLayout alone. The mode's number doubles as an index, for the
 * group of sub-buttons and for the buttons that are given the row's number.
 */
#include "pages/guild/CommonGuildMemberInfo.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/draw/Sprite.h"
#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/UserTitleIcon.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

DESCRIPTION_OF(CommonGuildMemberInfo::UpdateButtonInfo, isUpdate, updateButtons)
COMPONENT_FIELDS(CommonGuildMemberInfo, img_CharacterIcon, txt_PlayerLevel, txt_Name, txt_Power, txt_PlayTime,
                 img_MemberLabel, memberPostLabel, cmp_Layouts, cmp_SubButtons, go_DisableJoinAcceptBase,
                 updateButtonInfos, btn_Base, lnk_UserTitle)

void CommonGuildMemberInfo::SetupGuildMember(Mode mode, int32_t index, const proto::GuildMemberInfo& member) {
  SetupUser(mode, index, member.guild_user, member.post_type);
}

void CommonGuildMemberInfo::SetupGuildLeader(Mode mode, int32_t index, const proto::GuildGetInfo& guild) {
  SetupUser(mode, index, guild.leader, GuildPostType::Leader);
}

void CommonGuildMemberInfo::SetupScoutUser(Mode mode, int32_t index, const proto::GuildUserInfo& user) {
  SetupUser(mode, index, user, GuildPostType::None);
}

void CommonGuildMemberInfo::SetupUser(Mode mode, int32_t index, const proto::GuildUserInfo& user, GuildPostType post) {
  SetupLayout(mode, index);
  const cache::BattleUserCache& battler = user.battle_user.buser;
  const auto& decks = battler.player.decks;
  SetWritten(txt_Name, user.battle_user.name);
  SetNumber(txt_PlayerLevel, battler.rank);
  // Only the first deck counts; without decks the power is 0.
  SetNumber(txt_Power, decks.empty() ? 0 : BattleDeckCacheEx::Total(decks[0]));
  SetText(txt_PlayTime, PlayTimeText(user.last_home_time));
  SetPost(post);
  SetUserTitle(battler.select_user_titles);
  ShowPlayerFace(img_CharacterIcon, user.profile_cardid);
}

void CommonGuildMemberInfo::SetupLayout(Mode mode, int32_t index) {
  const auto number = int32_t(mode);
  cmp_SubButtons->SetCurrentIndex(number);
  // The comparison gives 1 for the place that is still empty and 0 for the other modes.
  cmp_Layouts->SetCurrentIndex(mode == Mode::SubLeaderAddBase);
  Show(go_DisableJoinAcceptBase,
       GuildManager::isValid() && GuildManager::instance()->IsGuildProhibit(GuildProhibitType::Join));
  btn_Base->clickEventID = index;
  // A mode without an entry, or with isUpdate off, leaves its buttons' numbers alone; btn_Base has
  // its number by then. MemberListBase is 1 and so takes the second entry.
  if (number < 0 || size_t(number) >= updateButtonInfos.size() || !updateButtonInfos[size_t(number)].isUpdate) return;
  for (const auto& button : updateButtonInfos[size_t(number)].updateButtons) {
    if (button) button->clickEventID = index;
  }
}

std::string CommonGuildMemberInfo::PlayTimeText(int64_t lastHomeTime) {
  constexpr int32_t mostDays = 10;
  const engine::TimeSpan passed = SvTime::Now() - UnixTime::FromUnixTime(lastHomeTime);
  // Whole days, cut off: 30 hours are 1 day, while 5 and a half hours are 0 days and told as 5
  // hours. 25 days are told as 10, and a time ahead of the server's clock as 0 hours.
  const auto days = int32_t(passed.TotalDays());
  if (days < 1) return Words("follow_play_time", 1, std::max(int32_t(passed.TotalHours()), 0));
  return Words("follow_play_time", 0, std::min(days, mostDays));
}

void CommonGuildMemberInfo::SetPost(GuildPostType post) {
  const auto number = size_t(post);
  // The post's number picks the sprite. A post beyond the list, or one with an empty entry, hides
  // the label.
  const bool hasLabel = post != GuildPostType::None && number < memberPostLabel.size() && memberPostLabel[number];
  Show(img_MemberLabel, hasLabel);
  if (hasLabel) SetSprite(img_MemberLabel, memberPostLabel[number]);
}

void CommonGuildMemberInfo::SetUserTitle(const cache::SelectUserTitleCacheList& titles) {
  const auto& chosen = titles.select_user_title_list;
  // Goes by the icons, not by the titles: surplus titles are dropped, and an id of 0 leaves a gap
  // at its place without moving the later ones up.
  for (size_t i = 0; i < lnk_UserTitle.size(); i++) {
    const auto& icon = lnk_UserTitle[i];
    const bool hasTitle = i < chosen.size() && chosen[i].select_user_title_id != 0;
    Show(icon, hasTitle);
    if (!icon || !hasTitle) continue;
    icon->Setup(chosen[i].select_user_title_id, chosen[i].select_user_title_param);
    icon->Load({});
  }
}
