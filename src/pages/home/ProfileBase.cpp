/*
 * Draws the first page of a profile from one ProfileData, whoever it belongs to. InitBaseProfile
 * hands the written part to ProfileInfo and the card to ProfileFavCard, then writes the user id
 * itself. The Update methods set single parts, so a changed name, comment or title can be shown
 * without filling in the rest again.
 */
#include "pages/home/ProfileBase.h"

#include "data/player/ServerConstants.h"
#include "data/tables/CardId.h"
#include "data/tables/TextTables.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/ServerConst.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/UserTitleIcon.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(ProfileInfo, txt_Name, txt_Level, txt_GuildName, go_GuildInfo, txt_Comment, cmp_UserTitleIcon)
COMPONENT_FIELDS(ProfileFavCard, cmp_CharaIcon)
COMPONENT_FIELDS(ProfileBase, cmp_ProfileInfo, cmp_ProfileFavCard, txt_UserID, userIdCountColor)

std::string ProfileData::CommentOf(const std::string& comment) {
  // A comment of nothing but blanks counts as none and is replaced by text 7.
  return IsBlank(comment) ? Words("profile_info", 7) : comment;
}

// What is written

void ProfileInfo::SetupUI(const ProfileData& profile) {
  UpdateName(profile.name);
  SetNumber(txt_Level, profile.level);
  SetWritten(txt_GuildName, profile.guildName);
  // Hidden if either holds: the game runs as a CBT, or the tutorial still locks the guild.
  Show(go_GuildInfo, !GameManager::isCBT() && !TutorialManager::IsContentLock(TutorialType::Guild));
  UpdateComment(profile.comment);
  UpdateTitleIcon(profile.titleId, profile.titleParam);
}

void ProfileInfo::UpdateName(const std::string& name) {
  SetWritten(txt_Name, name);
}

void ProfileInfo::UpdateComment(const std::string& comment) {
  SetWritten(txt_Comment, comment);
}

void ProfileInfo::UpdateTitleIcon(const std::array<int32_t, 2>& titleId, const std::array<int32_t, 2>& titleParam) {
  // Bounded by both sizes: at most two titles, and fewer if the layout has fewer icons. Empty
  // places among the icons are skipped.
  for (size_t i = 0; i < std::min(titleId.size(), cmp_UserTitleIcon.size()); i++) {
    if (!cmp_UserTitleIcon[i]) continue;
    cmp_UserTitleIcon[i]->Setup(titleId[i], titleParam[i]); // tells that there is none
    cmp_UserTitleIcon[i]->Load({});
  }
}

// The card

int32_t ProfileFavCard::CardOrFirst(int32_t cardId) {
  const auto* constants = ServerConstants();
  // Only 0 is replaced. If the constants aren't there, it stays 0.
  return cardId == 0 && constants ? constants->create_user_have_battle_cardid1 : cardId;
}

void ProfileFavCard::SetupUI(int32_t cardId, int32_t limitBreakCount) {
  const int32_t shown = CardOrFirst(cardId);
  // Judged by the card that is shown, not by the one asked for, since 0 has been replaced by then.
  const RewardType type = CardId::IsAssist(shown) ? RewardType::AssistCard : RewardType::BattleCard;
  if (cmp_CharaIcon) cmp_CharaIcon->LoadImage(shown, type, limitBreakCount, {}); // the own profile has it elsewhere
}

void ProfileBase::InitBaseProfile(const ProfileData& profile) {
  // An id such as 12345 is four digits short of this width; userIdCountColor is meant for the
  // zeros in front.
  constexpr int32_t digits = 9;
  cmp_ProfileInfo->SetupUI(profile);
  cmp_ProfileFavCard->SetupUI(profile.cardId, profile.limitBreakCount);
  SetText(txt_UserID, ZunUIUtility::CreateNumText(profile.userId, digits, userIdCountColor));
}
