/*
 * Draws a player's title in two passes. Setup splits the id into category, rarity, step and group,
 * resets what the former title left, and fills in words, plate, frame, badges, colours and place.
 * Load then finds the picture and decides which label is visible. It reads titleId_ and whether
 * go_PositionText is active, both left by Setup, so the order matters and both calls need the same
 * id. Rank and banner pictures are loaded apart from the icon's own picture.
 */
#include "shared/icons/UserTitleIcon.h"

#include "assets/load/AssetLoadManager.h"
#include "assets/load/SingleAssetLoader.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "data/tables/UserTables.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Format.h"
#include "engine/text/Replace.h"
#include "game/home/UserTitleId.h"
#include "game/rewards/EnumGenEx.h"
#include "game/session/GameManager.h"
#include "settings/FeatureSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/MultiShift.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(UserTitleIcon, img_BG, img_Icon, go_CharaIconBase, img_CharaIcon, img_GuildBattleIcon, txt_Label8,
                 txt_Label10, txt_Label12, cmp_Label8, cmp_Label10, cmp_Label12, go_Disable, go_IconNew,
                 swt_RarityFrame, go_RarityFrame, go_Badge, go_BadgeBase, txt_RankingLabel, cmp_RankingLabel,
                 go_TournamentImage, img_TournamentImage, go_PositionText, cmp_PositionText, txt_RankText, cmp_RankText,
                 go_LowRank, img_RankIcon, img_RankingRank, rankingRankTexture, rankingTexture, bgTexture, bgTexturePMC,
                 bgTextureEvent, bgTextureEventRanking, outLineColor, outLinePMCColor, convertPMCTitleLogoID,
                 convertPMCTitleRanking, txt_TournamentTitle, go_TopRank, txt_TopRank, isUpdateLabelOnly)

using TitleCategory = UserTitleCategory;

// What one title says, taken apart.
struct UserTitleIcon::Title {
  // A reference to the row found in Setup, so a Title must not be kept beyond that call.
  const UserTitleRow& row;
  int32_t param = 0; // the place
  std::string words;
  TitleCategory category{};
  int32_t rarity = 0;
  int32_t step = 0;
  int32_t group = 0;
  bool isConverted = false;
};

namespace {

const std::string& NoTitle() {
  return Words("usertitle_default_name", 1);
}

const UISettings& Limits() {
  return OutGameSettings::Current().uiSettings;
}

void SetSpriteOf(const engine::Ref<SplitAlphaImage>& image, const std::vector<engine::Ref<engine::Sprite>>& sprites,
                 int32_t index) {
  // An index out of range changes nothing. Rarity 0 arrives here as -1, for example, and the image
  // keeps its present sprite.
  if (index >= 0 && size_t(index) < sprites.size()) SetSprite(image, sprites[size_t(index)]);
}

bool IsActive(const engine::Ref<engine::SceneObject>& object) {
  // Asks for the object's own flag, not that of its parents, so the answer holds even while the
  // whole icon is hidden. A missing object counts as inactive.
  return object && object->IsActiveSelf();
}

bool IsThere(const AssetPath& path) {
  AsciiString bundle;
  path.ToAssetBundleName(bundle);
  // The manager is checked first, so before it exists every picture counts as not there.
  return AssetLoadManager::isValid() && AssetLoadManager::instance()->CheckBundleExist(bundle);
}

} // namespace

bool UserTitleIcon::IsDrawBadge(TitleCategory category, int32_t badge_index) {
  using enum UserTitleCategory;
  // Step 0 means no badges, and the four categories named here have none at any step.
  return category != None && category != Other && category != EventRanking && category != EventBanner &&
         badge_index > 0;
}

bool UserTitleIcon::IsConvertEventRankingTitle(int32_t user_titleid) {
  // Both must hold: the id is one of those to convert, and the feature is on. Setup and Load both
  // ask here, so they agree on the look.
  return UserTitleId::IsConvertEventRankingTitle(user_titleid) && FeatureEx::IsFix(Feature::Type::ConvertPMCEventTitle);
}

bool UserTitleIcon::disable() const {
  return IsActive(go_Disable);
}

void UserTitleIcon::SetDisable(bool is_disabled) {
  Show(go_Disable, is_disabled);
}

bool UserTitleIcon::isNew() const {
  return IsActive(go_IconNew);
}

void UserTitleIcon::SetIsNew(bool is_new) {
  Show(go_IconNew, is_new);
}

// Its look

void UserTitleIcon::SetLabels(const std::string& words) {
  // All three get the words, because only Load decides which of them is shown.
  for (const auto& label : {txt_Label12, txt_Label10, txt_Label8}) SetText(label, words);
}

void UserTitleIcon::SetTitleText(const std::string& title) {
  SetLabels(title);
  // Fills the ranking label as well, so the words appear whichever label is visible at the time.
  SetText(txt_RankingLabel, title);
}

void UserTitleIcon::Setup(int32_t id, int32_t param) {
  // Stored even if no row is found, as Load without an id uses it.
  titleId_ = id;
  const bool isClosedTest = GameManager::isCBT();
  // Runs before the row is looked up, so an unknown id doesn't keep the marks of the former title.
  ClearFormer(isClosedTest);
  const auto row = UserTitleContainer::Find(id);
  if (!row) return SetTitleText(NoTitle());
  const bool isConverted = IsConvertEventRankingTitle(id);
  // Every [PARAM] in the row's text becomes the number: "Top [PARAM]" with 7 reads "Top 7". A
  // converted title counts as EventRanking whatever its id says.
  Title title{.row = *row,
              .param = param,
              .words = engine::Replace(row->title, "[PARAM]", std::to_string(param)),
              .category = isConverted ? TitleCategory::EventRanking : UserTitleId::Category(id),
              .rarity = int32_t(UserTitleId::RarityType(id)),
              .step = UserTitleId::Idx(id),
              .group = UserTitleId::Group(id),
              .isConverted = isConverted};
  if (isConverted && !isClosedTest) {
    // Replaces the row's own words. The remainder numbers the groups from 0 again: group 5003
    // passes 3.
    title.words = Words("usertitle_convert_pmc_title", 1, title.group % 5000);
  }
  SetLabels(title.words);
  if (isClosedTest) {
    // With isUpdateLabelOnly set, the words change but plate, colours and place stay as they are.
    if (!isUpdateLabelOnly) ShowClosedTest(title);
  } else {
    ShowFrame(title.category, title.rarity, title.step);
    ShowKind(title);
  }
}

// An icon is used for one title after another, and has a sample of its own.
void UserTitleIcon::ClearFormer(bool isClosedTest) {
  SetDisable(false);
  SetIsNew(false);
  for (const auto& part : {go_TopRank, go_TournamentImage}) Show(part, false);
  Show(img_RankingRank, false);
  Show(txt_TournamentTitle, false);
  // The closed test keeps the plate, frame, colours and place from before; ShowClosedTest sets
  // those it needs.
  if (isClosedTest) return;
  // The later steps may leave the plate alone, for instance when a rarity has no sprite, so the
  // usual one is put back first.
  if (bgTexture) SetSprite(img_BG, bgTexture);
  for (const auto& part : {go_LowRank, go_PositionText}) Show(part, false);
  Show(img_RankIcon, false);
  Show(txt_RankText, false);
  // Rarity 0 and step 0 take away the frame and every badge.
  ShowFrame(TitleCategory::None, 0, 0);
  // The first colour is the fallback for titles whose rarity has none.
  SetColors(outLineColor, 0);
}

void UserTitleIcon::ShowFrame(TitleCategory category, int32_t rarity, int32_t step) {
  const bool hasFrame = rarity >= 2 && category != TitleCategory::EventBanner;
  Show(go_RarityFrame, hasFrame);
  // Frames begin at rarity 2, which is index 0; rarity 4 is index 2.
  if (hasFrame) swt_RarityFrame->SetCurrentIndex(rarity - 2);
  Show(go_BadgeBase, IsDrawBadge(category, step));
  // Step 2 shows the badges at 0 and 1 and hides the rest.
  for (size_t i = 0; i < go_Badge.size(); i++) Show(go_Badge[i], int32_t(i) < step);
}

void UserTitleIcon::ShowKind(const Title& title) {
  // Stays -1 unless a character's organization has a plate of its own, which then also decides the
  // colours below.
  int32_t organization = -1;
  switch (title.category) {
    case TitleCategory::CharaBenefit:
      organization = ShowOrganization(title.group);
      Show(txt_RankText, false);
      Show(img_RankIcon, false);
      SetText(txt_TournamentTitle, title.words);
      break;
    case TitleCategory::EventGuildBattleLeague:
      ShowLeague(title);
      break;
    case TitleCategory::EventRanking:
      ShowEventRanking(title);
      break;
    case TitleCategory::EventBanner:
      SetSpriteOf(img_BG, bgTextureEventRanking, title.rarity - 1);
      Show(txt_RankText, false);
      Show(img_RankIcon, false);
      Show(go_TournamentImage);
      SetText(txt_RankingLabel, title.words);
      break;
    default:
      ShowPlace(title);
  }
  // Rarity 0 gives -1, which as a size_t is beyond any list, so SetColors leaves the first colour
  // from ClearFormer in place.
  organization >= 0 ? SetColors(outLinePMCColor, size_t(organization))
                    : SetColors(outLineColor, size_t(title.rarity - 1));
}

void UserTitleIcon::ShowClosedTest(const Title& title) {
  // Returns before the colours are set, so a league title keeps those it had. Any other category,
  // converted ones included, is drawn by ShowPlace.
  if (title.category == TitleCategory::EventGuildBattleLeague) return ShowLeague(title);
  SetColors(outLineColor, size_t(title.rarity - 1));
  ShowPlace(title);
}

// The plate of the character's organization; gives its place in the table, -1 for the usual plate.
int32_t UserTitleIcon::ShowOrganization(int32_t charaId) {
  const auto chara = CharaContainer::Find(charaId);
  const auto organizations = CharaOrganizationContainer::instance();
  if (!chara || !organizations) return -1;
  // The table is read in order up to the character's own organization or the independent group,
  // whichever comes first. Own organization in the third row, with at least three plates, gives 2.
  // One listed after the independent group is never reached and gives -1.
  for (size_t i = 0; i < organizations->items.size(); i++) {
    const int32_t key = organizations->items[i].key;
    const bool isAlone = key == Limits().pmcIndependentGroupID, isOwn = key == chara->organizationid1;
    if (isOwn && !isAlone && i < bgTexturePMC.size()) {
      SetSprite(img_BG, bgTexturePMC[i]);
      return int32_t(i);
    }
    // Also reached for an own organization that has no plate in bgTexturePMC.
    if (isOwn || isAlone) return -1;
  }
  return -1;
}

void UserTitleIcon::ShowLeague(const Title& title) {
  SetSpriteOf(img_BG, bgTextureEvent, title.rarity - 1);
  Show(txt_RankText, false);
  Show(go_TournamentImage);
  SetText(txt_TournamentTitle, title.words);
  // Places from 1 to the limit have a picture. Any other, 0 included, is written as a number in
  // txt_TopRank, and the position text is hidden.
  const bool hasPicture = title.param >= 1 && title.param <= Limits().usertitleTournamentRankingImageMax;
  Show(go_PositionText, hasPicture);
  Show(img_RankIcon, hasPicture);
  Show(go_TopRank, !hasPicture);
  hasPicture ? LoadRankSprite(title.param) : SetNumber(txt_TopRank, title.param);
}

void UserTitleIcon::ShowEventRanking(const Title& title) {
  SetText(txt_RankingLabel, title.words);
  SetSpriteOf(img_BG, bgTextureEventRanking, title.rarity - 1);
  Show(go_TournamentImage);
  if (title.row.pmc_rank >= 1 || title.isConverted) {
    Show(img_RankingRank);
    // A converted title uses its rarity as the index directly, while pmc_rank counts from 1 and is
    // moved down by one.
    SetSpriteOf(img_RankingRank, rankingRankTexture, title.isConverted ? title.rarity : title.row.pmc_rank - 1);
  }
  // A converted title at step 0 shows the fixed place from convertPMCTitleRanking instead of its
  // parameter.
  const int32_t place = title.isConverted && title.step == 0 ? convertPMCTitleRanking : title.param;
  const bool hasPicture = place >= 1 && place <= Limits().usertitleEventRankingImageMax;
  // Picture and number exclude each other. With limits of 10 and 100, say, place 3 shows the
  // sprite at 2, place 50 is written out, and place 101 shows neither.
  const bool hasNumber = !hasPicture && place >= 1 && place <= Limits().usertitleEventRankingDisplayMax;
  Show(img_RankIcon, hasPicture);
  Show(txt_RankText, hasNumber);
  Show(go_PositionText, hasNumber);
  Show(go_LowRank, hasNumber);
  if (hasPicture) SetSpriteOf(img_RankIcon, rankingTexture, place - 1);
  if (hasNumber) SetNumber(txt_RankText, place);
}

// Of the other rankings, and of what isn't one.
void UserTitleIcon::ShowPlace(const Title& title) {
  const bool isRanking = EnumGenEx::IsRankingEvent(title.category);
  if (isRanking) {
    SetSpriteOf(img_BG, bgTextureEvent, title.rarity - 1);
  } else if (bgTexture) {
    // Needed in the closed test, where ClearFormer returns before it resets the plate.
    SetSprite(img_BG, bgTexture);
  }
  const bool isShown = isRanking && title.param >= 1 && title.param <= Limits().usertitleRankingDisplayMax;
  const bool hasPicture = isShown && title.param <= Limits().usertitleRankingImageMax;
  // Stays on beside a picture as well as a number, unlike in ShowEventRanking. Load takes this
  // object as the sign that a place is shown.
  Show(go_PositionText, isShown);
  Show(img_RankIcon, hasPicture);
  Show(txt_RankText, isShown && !hasPicture);
  if (hasPicture) LoadRankSprite(title.param);
  if (isShown && !hasPicture) SetNumber(txt_RankText, title.param);
}

void UserTitleIcon::SetColors(const std::vector<engine::Color>& colors, size_t index) {
  // Callers pass rarity - 1 unchecked and rely on this test: too high an index, or a negative one
  // turned into a huge size_t, leaves the colours alone.
  if (index >= colors.size()) return;
  for (const auto& label : {cmp_Label12, cmp_Label10, cmp_Label8, cmp_RankingLabel, cmp_RankText, cmp_PositionText})
    label->SetBaseColor(engine::Color32(colors[index]));
}

// Its pictures. The icon's own loader holds nothing but the last icon.

void UserTitleIcon::LoadRankSprite(int32_t place) {
  ShowPicture(img_RankIcon, LoadSupportUtility::GetUserTitleRankAssetPath(place));
}

void UserTitleIcon::LoadBannerSprite(const AssetPath& path, const Done& on_complete) {
  // The same banner is not requested again when an icon is set up anew with it.
  if (loadBannerPath_ == path) return on_complete();
  loadBannerPath_ = path;
  ShowPicture(img_TournamentImage, path, on_complete);
}

void UserTitleIcon::Load(int32_t title_id, const Done& on_complete) {
  const bool isConverted = IsConvertEventRankingTitle(titleId_);
  const TitleCategory category = isConverted ? TitleCategory::EventRanking : UserTitleId::Category(title_id);
  const auto row = UserTitleContainer::Find(title_id);
  const bool isRankingLook = category == TitleCategory::EventRanking || category == TitleCategory::EventBanner;
  const bool hasOwnIcon = row && row->iconid > 0;
  // A banner without conversion implies hasOwnIcon and so a row, which is why row->iconid can be
  // read below without a test.
  const bool isBanner = isConverted || (hasOwnIcon && isRankingLook);
  const bool isFace = !isBanner && (hasOwnIcon || category == TitleCategory::CharaBenefit);
  AssetPath path;
  if (isBanner) {
    path = LoadSupportUtility::GetEventTopBigBannerAssetPath(isConverted ? convertPMCTitleLogoID : row->iconid);
  } else if (hasOwnIcon) {
    path = LoadSupportUtility::GetFaceImageAssetPath(row->iconid);
  } else if (category != TitleCategory::CharaBenefit) {
    // One picture serves a thousand ids: 12034 / 1000 is 12, which gives usertitle_icon_0012.
    path = AssetPath(engine::Format("xor/one/usertitle/usertitle_icon_{0:D4}", title_id / 1000));
  } else if (const auto chara = CharaContainer::Find(UserTitleId::Group(title_id))) {
    path = LoadSupportUtility::GetFaceImageAssetPath(chara->imageid);
  }
  const bool isThere = !path.isEmpty() && IsThere(path);
  const bool hasPlace = IsActive(go_PositionText);
  // Tells whether a picture takes room beside the words. A title with its own icon or a converted
  // one doesn't count as such while a place is shown.
  const bool isBeside = isThere && !((hasOwnIcon || isConverted) && hasPlace);

  Show(img_Icon, false);
  Show(go_CharaIconBase, isFace);
  const bool isGuildRanking = category == TitleCategory::EventGuildBattleRanking;
  const bool isLeague = category == TitleCategory::EventGuildBattleLeague;
  // Guild rankings go by the place and use label 8 or 12; the other plain titles go by the picture
  // and use 10 or 12. League and event ranking looks show none of the three, as their words are in
  // txt_TournamentTitle or txt_RankingLabel.
  const bool isShort = isGuildRanking ? hasPlace : isBeside;
  Show(img_GuildBattleIcon, isGuildRanking);
  Show(txt_RankingLabel, isRankingLook);
  Show(txt_Label8, isGuildRanking && isShort);
  Show(txt_Label10, !isGuildRanking && !isLeague && !isRankingLook && isShort);
  Show(txt_Label12, !isLeague && !isRankingLook && !isShort);
  // A banner is drawn in img_TournamentImage, so the icon's own picture has to go then too.
  if (!isThere || isBanner) {
    ForgetIconImage(); // that of the former title
    ShowIconImage(false);
  }
  if (!isThere) return;
  isBanner ? LoadBannerSprite(path, on_complete) : LoadIconImage(path, on_complete);
}
