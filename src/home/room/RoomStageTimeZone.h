#pragma once

#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Texture.h"

// Gives the stage of the room a look for each time of day. So far only what character models take from it.
class RoomStageTimeZone : public ComponentSingleton<RoomStageTimeZone> {
 public:
  struct Data {
    engine::Ref<engine::Texture> charaMatcapTex; // light on characters

    DESCRIBE(Data, charaMatcapTex)
  };
  struct Settings {
    std::vector<Data> datas; // the times of day

    DESCRIBE(Settings, datas)
  };
  Settings settings;
  int nowTimeZoneIndex = 0;

  engine::Texture* GetNowMatcapTex() const {
    const auto index = static_cast<size_t>(nowTimeZoneIndex);
    return index < settings.datas.size() ? settings.datas[index].charaMatcapTex.Get() : nullptr;
  }

  COMPONENT(RoomStageTimeZone, ComponentSingleton<RoomStageTimeZone>, settings)
};
