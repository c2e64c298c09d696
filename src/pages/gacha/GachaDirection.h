#pragma once

#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "pages/gacha/GachaDirectionManager.h"
#include "sound/OneVoice.h"
#include "ui/navigation/Page.h"

class ItemIcon;

// Shows who comes. For a draw it is opened without arguments: the scene of GachaDirectionManager plays behind it, and
// this page shows letters, lines and profiles. Opened with a card's id, and with the reward that brought it, it shows
// that one alone. It goes back by itself. GachaDirectionProfile.cpp has lines and profiles.
class GachaDirection : public Page, public GachaDirectionManager::IUIListener {
 public:
  using Fade = GachaDirectionManager::Fade;
  using Detail = GachaDirectionManager::Detail;

  engine::Ref<engine::SceneObject> go_SkipButton;
  engine::Ref<engine::Graphic> grp_SkipFader;
  engine::Ref<engine::SceneObject> go_Tap;
  engine::Ref<engine::Graphic> grp_Fader;
  engine::Ref<engine::SceneObject> go_FirstCutSerif;
  engine::Ref<engine::Text> txt_FirstCutSerif;
  engine::Ref<engine::RectTransform> rt_FilesRoot;
  std::vector<engine::Ref<engine::RectTransform>> rt_Files; // by rarity, then that of festivals

  engine::Ref<engine::SceneObject> go_Serif;
  engine::Ref<RichText> txt_Serif;
  engine::Ref<ImageEx> img_SerifPMCLogo;

  engine::Ref<engine::SceneObject> go_Profile;
  engine::Ref<SplitAlphaRawImage> img_Profile;
  engine::Ref<SplitAlphaRawImage> img_ProfileSdw;
  engine::Ref<ImageEx> img_ProfilePMCLogo;
  engine::Ref<TweenGroup> twn_Profile;
  engine::Ref<engine::SceneObject> go_ProfileSR; // of the top rarity
  std::vector<engine::Ref<SplitAlphaRawImage>> img_ProfileSR;
  engine::Ref<TweenGroup> twn_ProfileSR;
  engine::Ref<engine::Animator> anm_ProfileSR;

  engine::Ref<engine::SceneObject> go_ProfileStatus;
  engine::Ref<engine::Text> txt_ProfileName;
  engine::Ref<engine::Text> txt_ProfileSecondName;
  engine::Ref<engine::Text> txt_ProfileActorName;
  engine::Ref<ImageEx> img_TypeLabel;
  engine::Ref<engine::Sprite> spr_Battle;
  engine::Ref<engine::Sprite> spr_Assist;
  std::vector<engine::Ref<engine::RectTransform>> rt_RarityIcons;
  engine::Ref<ImageEx> img_ElementIcon;
  engine::Ref<engine::SceneObject> go_LimitBraekIcon; // what came because the player had the card
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_LimitBraekNum;
  engine::Ref<engine::SceneObject> go_New;
  engine::Ref<ImageEx> img_Limited;

  engine::Ref<engine::Canvas> cvs_ProfileStatus;
  engine::Ref<engine::Canvas> cvs_Fader;
  engine::Ref<engine::Canvas> cvs_Skip;
  std::vector<engine::Ref<engine::RectTransform>> rt_screenAnchors; // left, middle, right, above, below

  std::vector<std::string> profileEffectNames; // three for each rarity
  std::string profileStarEffectName;
  float profileStarEffectSpan = 0.3f;
  std::string profileFesEffectName;
  Fade fade4, fade5, fadeSp, fadeSpEnd;
  float serifTime = 2;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  void StartBinderTap() override;
  engine::Graphic* GetFader() override { return grp_Fader.Get(); }
  engine::Graphic* GetSkipFader() override { return grp_SkipFader.Get(); }
  engine::SceneObject& GetEffectParent() override { return Object(); }
  engine::RectTransform* GetFilesRoot() override { return rt_FilesRoot.Get(); }
  const std::vector<engine::Ref<engine::RectTransform>>& GetFiles() override { return rt_Files; }
  engine::SceneObject* GetSkip() override { return go_SkipButton.Get(); }
  void SetShortcutTapWait() override { shortcutTapWait_ = true; }
  bool IsShortcutTapWait() override { return shortcutTapWait_; }
  void SetFirstCutSerif(const std::string& str) override;
  engine::Task<> StartSerif(Detail detail) override;
  bool IsWaitSerif() override;
  void EndSerif() override;
  engine::Task<> StartProfile(Detail detail) override;
  bool IsWaitProfile() override;
  void EndProfile() override;
  void EndDirection() override { PostEvent("[BACK]"); }

  COMPONENT_CLASS(GachaDirection, Page)

 private:
  using RarityIndex = gacah_direction_settings::RarityIndex;

  void LoadStage(const std::string& name);
  void SortWidgets();
  void HideAllBelow();
  void LoadEffects() const;
  engine::Task<> OpenDraw(gacah_direction_settings::GachaDirectionSettings draw);
  void LoadAhead(const Detail& detail);

  // One card alone
  engine::Task<> DoGetChara();
  engine::Task<> DoShowSerif();
  engine::Task<> DoFadeOut(Fade fade, bool is_instant = false);
  engine::Task<> DoFadeIn(Fade fade);

  // Lines and profiles
  void CreateProfileEffect(const std::string& name, int sort, engine::SceneObject* parent = nullptr);
  void CreateProfileEffect(RarityIndex rarity, size_t index, int sort, engine::SceneObject* parent = nullptr);
  void DeleteProfileEffects();
  engine::SceneObject* AnchorAt(size_t index) const;
  void LoadLogo(const engine::Ref<ImageEx>& image, const Detail& detail);
  engine::Task<> DoPlaySerifVoice(Detail detail);
  void StopVoice() { voice_.Stop(); }
  void ShowStatus(const Detail& detail);
  void ShowPicture(const Detail& detail);
  engine::Task<> DoStarEffect(int32_t count);

  engine::Ref<AssetLoader> loader_;
  bool isGetOnly_ = false; // one card, no draw
  bool hasStage_ = false;
  Detail detail_; // whose profile is shown
  bool tapWait_ = false;
  bool shortcutTapWait_ = false;
  OneVoice voice_;
  std::vector<engine::Ref<EffectCtrl>> effects_;
  engine::TaskHandle serif_, stars_;
  engine::Hold barsHidden_, background_, pagesBelow_; // for what stands behind the page
};
