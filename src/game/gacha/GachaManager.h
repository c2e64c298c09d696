#pragma once

#include <memory>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "records/data/Gacha.h"
#include "records/methods/Gacha.h"

// What the server offers to draw, and what it told last of one gacha.
class GachaManager : public ComponentSingleton<GachaManager> {
 public:
  std::vector<std::shared_ptr<proto::GachaInfo>> gachaInfos;      // those that are listed
  std::shared_ptr<const proto::GetGachaDetailReceiveData> detail; // null before it was asked for

  COMPONENT(GachaManager, ComponentSingleton<GachaManager>)
};
