#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "shared/icons/IconBase.h"
#include "ui/WidgetClasses.h"

enum class UserTitleCategory : int32_t;
struct UserTitleRow;

// A title of a player on its plate: how rare it is, its words, a face or banner, and the place in a ranking that it was
// given for. Setup first, then Load.
class UserTitleIcon : public IconBase {
 public:
  engine::Ref<SplitAlphaImage> img_BG;
  engine::Ref<SplitAlphaImage> img_Icon;
  engine::Ref<engine::SceneObject> go_CharaIconBase; // around a face
  engine::Ref<SplitAlphaImage> img_CharaIcon;
  engine::Ref<SplitAlphaImage> img_GuildBattleIcon;
  // The title, with more or less room beside it.
  engine::Ref<TextEx> txt_Label8;
  engine::Ref<TextEx> txt_Label10;
  engine::Ref<TextEx> txt_Label12;
  engine::Ref<MultiShift> cmp_Label8;
  engine::Ref<MultiShift> cmp_Label10;
  engine::Ref<MultiShift> cmp_Label12;
  engine::Ref<engine::SceneObject> go_Disable;
  engine::Ref<engine::SceneObject> go_IconNew;
  engine::Ref<Switcher> swt_RarityFrame;
  engine::Ref<engine::SceneObject> go_RarityFrame;
  std::vector<engine::Ref<engine::SceneObject>> go_Badge; // one for each step
  engine::Ref<engine::SceneObject> go_BadgeBase;
  engine::Ref<TextEx> txt_RankingLabel;
  engine::Ref<MultiShift> cmp_RankingLabel;
  engine::Ref<engine::SceneObject> go_TournamentImage;
  engine::Ref<SplitAlphaImage> img_TournamentImage;
  // The place
  engine::Ref<engine::SceneObject> go_PositionText;
  engine::Ref<MultiShift> cmp_PositionText;
  engine::Ref<TextEx> txt_RankText;
  engine::Ref<MultiShift> cmp_RankText;
  engine::Ref<engine::SceneObject> go_LowRank;
  engine::Ref<SplitAlphaImage> img_RankIcon;
  engine::Ref<SplitAlphaImage> img_RankingRank;
  // What is beyond their ends leaves the plate as it is.
  std::vector<engine::Ref<engine::Sprite>> rankingRankTexture;
  std::vector<engine::Ref<engine::Sprite>> rankingTexture;
  engine::Ref<engine::Sprite> bgTexture;
  std::vector<engine::Ref<engine::Sprite>> bgTexturePMC; // by the place of the character's organization in its table
  std::vector<engine::Ref<engine::Sprite>> bgTextureEvent;
  std::vector<engine::Ref<engine::Sprite>> bgTextureEventRanking;
  std::vector<engine::Color> outLineColor;
  std::vector<engine::Color> outLinePMCColor;
  int32_t convertPMCTitleLogoID = 5001;
  int32_t convertPMCTitleRanking = 1;
  engine::Ref<TextEx> txt_TournamentTitle;
  engine::Ref<engine::SceneObject> go_TopRank;
  engine::Ref<TextEx> txt_TopRank;
  bool isUpdateLabelOnly = true; // in the closed test

  // The parameter is the number in its words, and the place.
  void Setup(int32_t id, int32_t param);
  using IconBase::Load;
  void Load(const Done& on_complete) { Load(titleId_, on_complete); }
  void Load(int32_t title_id, const Done& on_complete);
  void SetTitleText(const std::string& title); // where there is no title

  bool disable() const;
  void SetDisable(bool is_disabled);
  bool isNew() const;
  void SetIsNew(bool is_new);

  static bool IsDrawBadge(UserTitleCategory category, int32_t badge_index);
  static bool IsConvertEventRankingTitle(int32_t user_titleid);

  COMPONENT_CLASS(UserTitleIcon, IconBase)

 private:
  struct Title;

  void SetLabels(const std::string& words);
  void ClearFormer(bool isClosedTest);
  void ShowFrame(UserTitleCategory category, int32_t rarity, int32_t step);
  void ShowKind(const Title& title);
  void ShowClosedTest(const Title& title);
  int32_t ShowOrganization(int32_t charaId);
  void ShowLeague(const Title& title);
  void ShowEventRanking(const Title& title);
  void ShowPlace(const Title& title);
  void SetColors(const std::vector<engine::Color>& colors, size_t index);
  void LoadRankSprite(int32_t place);
  void LoadBannerSprite(const AssetPath& path, const Done& on_complete);

  int32_t titleId_ = 0;
  AssetPath loadBannerPath_;
};
