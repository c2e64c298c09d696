/*
 * Shows the player's own profile, mostly from what UserManager holds. Opening the page fills the
 * profile, the record and the card's picture. On a return, the name of the page that was left
 * decides which part is read and drawn again, so the rest isn't loaded twice. Events copy the
 * invite ID or turn between profile and record through UserProfileChanger.
 */
#include "pages/home/UserProfileTop.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/device/Device.h"
#include "game/guild/GuildManager.h"
#include "game/home/UserManager.h"
#include "pages/home/ProfileSecret.h"
#include "pages/home/UserProfileChanger.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(UserProfile, swt_UserSex)
COMPONENT_FIELDS(UserProfileTop, cmp_PlayerProfile, cmp_UserSecret, cmp_PlayerProfileChanger, cmp_ScreenGroup,
                 img_CharaCardImage)

namespace {

// Those that are selected, in their places.
std::array<int32_t, 2> Two(const std::vector<int32_t>& titles) {
  // Starts with zeros, so a single title 7 gives 7 and 0. A longer list is cut to its first two.
  std::array<int32_t, 2> two{};
  std::copy_n(titles.begin(), std::min(titles.size(), two.size()), two.begin());
  return two;
}

} // namespace

void UserProfile::SetupUserProfile() {
  const UserManager& user = *UserManager::instance();
  const auto guild = DiffResultDataManagerGen::Current().user_guild();
  // Some of this may not be there: without a status the level is 0, and the guild's record is read
  // only once isGuildJoined has said yes.
  InitBaseProfile({.name = user.username(),
                   .level = user.status ? user.status->rank : 0,
                   .titleId = Two(user.userTitleList()),
                   .titleParam = Two(user.userTitleParamList()),
                   .guildName = GuildManager::isGuildJoined() ? guild->cache_guild_name : Words("profile_info", 0),
                   .comment = ProfileData::CommentOf(user.userComment()),
                   .cardId = user.userProfileCardId(),
                   .userId = user.playerID()});
  UpdateUserSex();
}

void UserProfile::UpdateUserSex() {
  const auto& user = UserManager::instance()->userinfo;
  // Without userinfo the switcher stays as it is. Its first state is for Male, the second for any
  // other value.
  if (user) swt_UserSex->SetCurrentIndex(user->sex == Sex::Male ? 0 : 1);
}

// The page

engine::Task<> UserProfileTop::OnInitialize(PageEvent&) {
  cmp_PlayerProfile->SetupUserProfile();
  cmp_UserSecret->Setup();
  UpdateCharaImage();
  return {};
}

void UserProfileTop::OnPageStart() {
  // The header may be absent, and then there is no tutorial to set.
  if (Header* header = Header::Instance()) header->SetSubTutorial(HeaderSubTutorial::Room_Profile);
}

engine::Task<> UserProfileTop::OnReturn(PageEvent& ev) {
  const UserManager& user = *UserManager::instance();
  ProfileInfo& info = *cmp_PlayerProfile->cmp_ProfileInfo;
  // A page that isn't named in this chain leaves the profile as it was. One that changes something
  // shown here needs its own branch.
  if (ev.page == "ProfileUserNameEdit") {
    info.UpdateName(user.username());
  } else if (ev.page == "ProfileUserCommentEdit") {
    info.UpdateComment(ProfileData::CommentOf(user.userComment()));
  } else if (ev.page == "ProfileIconInventory") {
    UpdateCharaImage();
  } else if (ev.page == "ProfileUserTitle") {
    info.UpdateTitleIcon(Two(user.userTitleList()), Two(user.userTitleParamList()));
  } else if (ev.page == "ProfileAppearance") {
    cmp_PlayerProfile->UpdateUserSex();
  }
  return {};
}

void UserProfileTop::UpdateCharaImage() {
  constexpr int32_t allLimits = 6;
  const int32_t cardId = ProfileFavCard::CardOrFirst(UserManager::instance()->userProfileCardId());
  std::shared_ptr<ICardInfo> card;
  // A card that can't be found leaves the picture as it is.
  if (!CardManager::instance()->GetCard(cardId, card)) return;
  // Made at the first picture and kept for the later ones.
  if (!loader_) loader_ = &Object().Add<AssetLoader>();
  // Both conditions are needed: a card of rarity R with a limitBreak of 5 gives false, with 6 it
  // gives true. Below R it is false at any limitBreak.
  const bool isChanged = card->data()->rarity >= Rarity::R && card->status()->limitBreak() == allLimits;
  LoadSupportUtility::LoadCardCutinWithAlpha(*loader_, *img_CharaCardImage, card->data()->imageid, isChanged, true);
}

bool UserProfileTop::OnEvent(PageEvent& ev) {
  if (ev.name == "OnIDCopyButton") {
    engine::Device::Current().SetClipboard(PlayerPrefsWrapper::GetInviteID("-"));
    // Ends here, so Page doesn't get this event, while the next one goes on to it.
    return false;
  }
  if (ev.name == "OnChangeProfileInfo") {
    // The event's id is the number of the enum: 0 for Profile, 1 for Secret.
    cmp_PlayerProfileChanger->ChangeProfileInfo(UserProfileChanger::ProfileType(ev.id), *cmp_ScreenGroup);
  }
  return Page::OnEvent(ev);
}
