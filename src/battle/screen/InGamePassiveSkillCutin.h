#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "battle/screen/InGameLinkResources.h"
#include "battle/state/InGameCardImageLoadData.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameAssetLoaders;
class InGameManager;

// A passive skill that a banner announces.
struct InGamePassiveSkill {
  std::string skillName;
  bool isFestival = false;
  InGameCardImageLoadData main;
  InGameCardImageLoadData sub; // its assist card
};

// A banner.
class InGamePassiveSkillCutinItemBase : public engine::Component {
 public:
  virtual void Initialize(int32_t /*side*/) {}
  virtual void Play(const InGamePassiveSkill& /*skill*/, InGameAssetLoaders& /*loaders*/) {}
  bool isPlaying() const;

  COMPONENT(InGamePassiveSkillCutinItemBase, Component)

 protected:
  void PlayMotion(const engine::Ref<engine::SceneObject>& object, const std::string& name);

 private:
  engine::Ref<TweenGroup> motion_;
};

// One that has a look for each side.
class InGamePassiveSkillCutinItem : public InGamePassiveSkillCutinItemBase {
 public:
  std::vector<engine::Ref<TextEx>> txt_SkillName;
  std::vector<engine::Ref<engine::SceneObject>> cmp_base;
  std::vector<engine::Ref<SplitAlphaImage>> img_CharaImage;
  engine::Ref<engine::SceneObject> go_Anime; // has the motions "Player1" and "Enemy1"
  engine::Ref<engine::SceneObject> t_Title;

  void Initialize(int32_t side) override;
  void Play(const InGamePassiveSkill& skill, InGameAssetLoaders& loaders) override;

  COMPONENT_CLASS(InGamePassiveSkillCutinItem, InGamePassiveSkillCutinItemBase)

 private:
  size_t side_ = 0;
};

// One that shows the assist card as well, and has another look for the skills of festivals.
class InGamePassiveSkillCutinItem2 : public InGamePassiveSkillCutinItemBase {
 public:
  using DisplayParam = InGameLinkResources::DisplayParam;

  engine::Ref<TextEx> txt_SkillName;
  engine::Ref<SplitAlphaImage> img_CharaImage;
  engine::Ref<SplitAlphaImage> img_AssistImage;
  engine::Ref<engine::SceneObject> go_AssistRoot;
  engine::Ref<engine::SceneObject> go_Anime; // has the motion "Anim"
  engine::Ref<SplitAlphaImage> img_Bg;
  engine::Ref<engine::SceneObject> t_Base;

  void Initialize(int32_t side) override;
  void Play(const InGamePassiveSkill& skill, InGameAssetLoaders& loaders) override;

  COMPONENT_CLASS(InGamePassiveSkillCutinItem2, InGamePassiveSkillCutinItemBase)

 private:
  void ApplyDisplay(const DisplayParam& look);

  std::optional<DisplayParam> displayDefault_; // as designed
};

// Announces the passive skills of a side while the battle goes on. Those that find no free banner wait for one.
class InGamePassiveSkillCutin : public engine::Component {
 public:
  int32_t side = 0; // the own one, 1 the other
  std::vector<engine::Ref<InGamePassiveSkillCutinItemBase>> cmp_Items;

  void Initialize(InGameManager& battle);
  void Push(InGamePassiveSkill skill);

  void OnFrame() override;

  COMPONENT(InGamePassiveSkillCutin, Component, side, cmp_Items)

 private:
  bool TryPlay(const InGamePassiveSkill& skill);

  engine::Ref<InGameManager> manager_;
  std::deque<InGamePassiveSkill> queue_;
};
