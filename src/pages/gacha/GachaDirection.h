#pragma once

#include <memory>
#include <vector>

#include "sound/SoundHandler.h"
#include "ui/navigation/Page.h"

class ICardInfo;
class ImageEx;
class SplitAlphaRawImage;

namespace engine {
class Text;
}

// Somebody new has come: the card says its line, then tells its name; each tap goes on, the last one goes back. It is
// opened with the card's id. For the result of a draw it is opened without one, and goes back at once.
class GachaDirection : public Page {
 public:
  engine::Ref<engine::SceneObject> go_Serif;
  engine::Ref<engine::Text> txt_Serif;
  engine::Ref<engine::SceneObject> go_ProfileSR;
  engine::Ref<SplitAlphaRawImage> img_ProfileSR;
  engine::Ref<engine::SceneObject> go_ProfileStatus;
  engine::Ref<engine::Text> txt_ProfileName;
  engine::Ref<engine::Text> txt_ProfileSecondName;
  engine::Ref<engine::Text> txt_ProfileActorName;
  engine::Ref<ImageEx> img_ElementIcon;
  engine::Ref<ImageEx> img_TypeLabel;
  std::vector<engine::Ref<engine::SceneObject>> rt_RarityIcons; // as many as its rarity
  engine::Ref<engine::SceneObject> go_Tap;
  engine::Ref<engine::SceneObject> go_SkipButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(GachaDirection, Page)

 private:
  void ShowProfile();
  engine::Task<> DoGetChara();

  std::shared_ptr<ICardInfo> card_;
  bool isTapped_ = false;
  SoundHandler voiceHandler_;
};
