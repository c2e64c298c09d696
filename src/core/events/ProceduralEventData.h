#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

// What designers let happen at moments of a motion or a timeline: effects, sounds, movements. Events lie in groups,
// each in the order of its times. They name their effects and sounds, which the data lists as objects.
class ProceduralEventData : public engine::Asset {
 public:
  // Times that mean the very start and the very end, whenever that is.
  static constexpr float firstFrameTime = std::numeric_limits<float>::lowest();
  static constexpr float lastFrameTime = std::numeric_limits<float>::max();

  struct ObjectData {
    std::string name;
    engine::Ref<engine::Object> obj;

    DESCRIBE(ObjectData, name, obj)
  };

  // In which list of an event a parameter stands: truth values and enumerations count as whole numbers, and an object
  // is named by a text.
  enum class SaveType { none = -1, intType, floatType, stringType, objectType };
  template <class T>
  static constexpr SaveType GetSaveType();

  struct EventInfo {
    std::string name;  // the kind of event
    float time = 0;    // seconds from the start
    int32_t loop = -1; // in which run of a looping motion, from 0 on; -1 for all
    std::vector<int32_t> intParams;
    std::vector<float> floatParams;
    std::vector<std::string> stringParams;
    int32_t tagFlag = 0;
    int32_t enumValue = -1; // of the name, once Initialize has run; -1 for a kind that there isn't

    void Initialize();
    // Parameters that the other lacks stay as they are here.
    void Copy(const EventInfo& from);

    bool IsValidParam(SaveType type, int index) const;
    template <class T>
    bool IsValidParam(int index) const {
      return IsValidParam(GetSaveType<T>(), index);
    }

    // Parameters by index; the default where there is none.
    int32_t GetIntParamSafe(int index, int32_t missing = 0) const;
    float GetFloatParamSafe(int index, float missing = 0) const;
    std::string GetStringParamSafe(int index, std::string_view missing = {}) const;
    bool GetBoolParamSafe(int index, bool missing = false) const { return GetIntParamSafe(index, missing) != 0; }
    template <class Enum>
    Enum GetEnumParamSafe(int index, Enum missing = {}) const {
      return static_cast<Enum>(GetIntParamSafe(index, static_cast<int32_t>(missing)));
    }
    // From event data or from a processor that has some.
    template <class Objects>
    engine::Object* GetObjectParamSafe(int index, const Objects& objects) const {
      return IsValidParam(SaveType::objectType, index) ? objects.GetObject(stringParams[index]) : nullptr;
    }

    DESCRIBE(EventInfo, name, time, loop, intParams, floatParams, stringParams, tagFlag)
  };

  struct ProceduralInfo {
    std::string name; // of what the events belong to
    std::vector<EventInfo> eventInfos;

    void Initialize() {}

    DESCRIBE(ProceduralInfo, name, eventInfos)
  };

  std::vector<ObjectData> objectDatas;

  // Finds the kinds of all events. Whoever uses the data calls it first; again costs nothing but time.
  virtual void Initialize() {}

  // The first of that name; null when there is none.
  engine::Object* GetObject(std::string_view name) const;

  DESCRIBE(ProceduralEventData, objectDatas)

 protected:
  template <class Info>
  static void InitializeProceduralInfos(std::vector<Info>& infos) {
    for (Info& info : infos) {
      info.Initialize();
      for (EventInfo& event : info.eventInfos) event.Initialize();
    }
  }
};

template <class T>
constexpr ProceduralEventData::SaveType ProceduralEventData::GetSaveType() {
  if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    return SaveType::intType;
  } else if constexpr (std::is_same_v<T, float>) {
    return SaveType::floatType;
  } else if constexpr (std::is_same_v<T, std::string>) {
    return SaveType::stringType;
  } else if constexpr (std::is_base_of_v<engine::Object, T>) {
    return SaveType::objectType;
  } else {
    return SaveType::none;
  }
}
