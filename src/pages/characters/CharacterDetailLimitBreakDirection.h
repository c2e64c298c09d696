#pragma once

#include <memory>
#include <vector>

#include "sound/OneVoice.h"
#include "ui/navigation/Page.h"

class ICardInfo;

// The limit of a card was broken: its picture comes in, its stars light up, the newest with a voice. A rare card whose
// limits are all broken speaks first. It is opened with the card, plays by itself and closes itself.
class CharacterDetailLimitBreakDirection : public Page {
 public:
  engine::Ref<engine::SceneObject> go_Profile; // common cards slide in
  engine::Ref<SplitAlphaRawImage> img_Profile;
  engine::Ref<SplitAlphaRawImage> img_ProfileSdw;
  engine::Ref<SplitAlphaImage> img_ProfilePMCLogo;
  engine::Ref<TweenGroup> twn_Profile;
  engine::Ref<engine::SceneObject> go_SRProfile; // rare ones stand there
  engine::Ref<SplitAlphaRawImage> img_SRProfile;
  engine::Ref<TweenGroup> twn_SRProfile;          // with its last limit it comes to life
  engine::Ref<engine::SceneObject> go_SRMaxSerif; // and speak at last
  engine::Ref<RichText> txt_SRMaxSerif;
  engine::Ref<SplitAlphaImage> img_SRMaxSerifPMCLogo;
  engine::Ref<engine::SceneObject> go_LimitBreakScreen;
  std::vector<engine::Ref<ImageEx>> img_LimitBreakRarityIcons;
  engine::Ref<TweenGroup> twn_LimitBreakScreen;
  float stayTime = 1; // how long the new star is seen

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Done; }

  COMPONENT_CLASS(CharacterDetailLimitBreakDirection, Page)

 private:
  void LoadPictures();
  void ShowStars();
  engine::Task<> PlayDirection();
  engine::Task<> DoSRMaxDirection();
  engine::Task<> DoPicture();
  engine::Task<> DoNewStar();
  bool IsPlayingVoice() const { return voice_.IsPlayingOrLoadingAny(); }

  std::shared_ptr<ICardInfo> cardInfo_;
  engine::Hold barsHidden_;
  engine::Hold cover_; // over its end, until it has closed
  OneVoice voice_;
};
