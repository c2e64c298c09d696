#pragma once

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"
#include "shared/icons/IconTypes.h"

class Icon;

// Shows one kind of rewards with the icon beside it.
class RewardIconBase : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  IconPartsFlag UseIconFlags = 0;   // the layers that it needs
  IconPartsFlag EmptyIconFlags = 0; // those of an icon without content

  virtual void SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) = 0;
  virtual void SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) = 0;
  virtual void SetRewardIcon(const cache::RewardMinimal& reward, const Done& on_loadIcon) = 0;

  // A chosen icon stays marked as chosen.
  void ShowEmptyIcon();

  Icon& icon() const;

  COMPONENT(RewardIconBase, Component, UseIconFlags, EmptyIconFlags)

 protected:
  static int32_t First(const std::vector<int32_t>& values) { return values.empty() ? 0 : values.front(); }
};
