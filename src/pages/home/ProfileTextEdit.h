#pragma once

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// What the player writes about themselves. The button works once it is long enough; what is too long is cut.
class ProfileTextEditBase : public engine::Component {
 public:
  int32_t min = 0; // it must be longer; lengths count 16-bit units
  engine::Ref<InputFieldEx> cmp_InputField;
  engine::Ref<ButtonEx> btn_ChangeButton;
  engine::Ref<engine::SceneObject> go_DisableObj; // covers it

  virtual void Initialize() = 0;
  int32_t GetCharacterLimit() const;
  std::string Written() const;

  COMPONENT_CLASS(ProfileTextEditBase, Component)

 protected:
  void Begin(const std::string& text);
  bool IsComplete() const;

 private:
  void OnEndEdit();
  void OnValueChanged();

  engine::Connection typing_, ended_;
};

class ProfileNameEdit : public ProfileTextEditBase {
 public:
  void Initialize() override;

  COMPONENT(ProfileNameEdit, ProfileTextEditBase)
};

class ProfileCommentEdit : public ProfileTextEditBase {
 public:
  engine::Ref<engine::Text> txt_LimitText;

  void Initialize() override;

  COMPONENT_CLASS(ProfileCommentEdit, ProfileTextEditBase)
};
