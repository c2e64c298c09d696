#pragma once

#include <deque>
#include <string>
#include <vector>

#include "battle/state/InGameCardImageLoadData.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameAssetLoaders;
class InGameManager;

namespace engine {
class LayoutGroup;
}

// How skills of one sort are announced.
class InGameMultiLogCutinItem : public engine::Component {
 public:
  using Card = InGameCardImageLoadData;

  engine::Ref<engine::SceneObject> go_CharaBattle;
  engine::Ref<SplitAlphaImage> img_CharaBattleImage;
  engine::Ref<engine::SceneObject> go_CharaAssist;
  engine::Ref<SplitAlphaImage> img_CharaAssistImage;
  engine::Ref<TextEx> txt_Message;
  engine::Ref<engine::LayoutGroup> cmp_LayoutGroup;
  bool isTensionLayout = false;
  bool isFestivalLayout = false;

  // Cards without a picture aren't shown.
  void Play(const std::string& text, Card battle, Card assist, InGameAssetLoaders& loaders);
  bool isPlaying() const;

  COMPONENT_CLASS(InGameMultiLogCutinItem, Component)
};

// Announces the skills that cards use, one after the other.
class InGameMultiLogCutin : public engine::Component {
 public:
  struct CutinDesc {
    std::string logText;
    InGameCardImageLoadData battle;
    InGameCardImageLoadData assist;
    bool isTension = false;
    bool isFestival = false; // a passive skill of a festival
  };

  std::vector<engine::Ref<InGameMultiLogCutinItem>> cmp_Items;

  void Initialize(InGameManager& battle);
  void Push(CutinDesc cutin);
  bool isPlaying() const;

  void OnFrame() override;

  COMPONENT_CLASS(InGameMultiLogCutin, Component)

 private:
  bool IsPlayingItem() const;
  void Play(const CutinDesc& cutin); // nothing where no item is made for it

  engine::Ref<InGameManager> manager_;
  std::deque<CutinDesc> queue_;
};
