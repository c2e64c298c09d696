#pragma once

#include <string>

#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

struct SystemLogData;
namespace engine {
class LinearLayoutGroup;
} // namespace engine

// What an entry says; where it tells of a skill, with the skill's description.
std::string SystemLogText(const SystemLogData& entry);

// Somebody speaks.
class OfficeWorkSystemLogCharacterTextItem : public DynamicElementBase {
 public:
  engine::Ref<TextEx> txt_Message;
  engine::Ref<TextEx> txt_MessageTemplate; // measures the others
  engine::Ref<engine::RectTransform> rt_TextArea;
  engine::Ref<engine::LinearLayoutGroup> cmp_TextArea; // its padding is that of the bubble
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(OfficeWorkSystemLogCharacterTextItem, DynamicElementBase)
};

// The game tells what happens.
class OfficeWorkSystemLogSystemMessageItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Time;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(OfficeWorkSystemLogSystemMessageItem, DynamicElementBase)
};

// More is to come: a mark blinks.
class OfficeWorkSystemLogWaitItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::SceneObject> go_NextMessage;
  float waitSecound = 3;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(OfficeWorkSystemLogWaitItem, DynamicElementBase)

 private:
  engine::Task<> Blink();

  engine::TaskHandle blinking_;
};
