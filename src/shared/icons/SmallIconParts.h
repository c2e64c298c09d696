/*
 * Declares layers that an icon is built from, each a component over IconPartsBase or IconParts. An
 * owner can call SetEmpty on all of them alike, but only IconPartsStatus and IconPartsStamp do
 * something there; the others keep what they show. Visibility that is switched often is remembered
 * in Known fields, which the setters consult before they touch an image.
 */
#pragma once

#include <string>

#include "shared/icons/IconParts.h"
#include "ui/WidgetClasses.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

// The simple layers of icons.

class IconPartsBackImage : public IconPartsBase {
 public:
  engine::Ref<SplitAlphaImage> img_Back;
  void SetEmpty() override {}

  COMPONENT_CLASS(IconPartsBackImage, IconPartsBase)
};

// It always stays hidden.
class IconPartsElementBackImage : public IconPartsBase {
 public:
  engine::Ref<SplitAlphaImage> img_Back;
  void SetEmpty() override {}
  // Ignores the argument, so code that shows all parts of an icon in a loop can't bring this one
  // up.
  void SetVisble(bool /*visible*/) override { IconPartsBase::SetVisble(false); }

  COMPONENT_CLASS(IconPartsElementBackImage, IconPartsBase)
};

// Tells that the icon is chosen, or already in use.
class IconPartsSelectFrame : public IconPartsBase {
 public:
  engine::Ref<TextEx> txt_Label;
  engine::Ref<SplitAlphaImage> img_Blocker; // a shade over the icon
  engine::Ref<SplitAlphaImage> img_Frame;
  engine::Ref<SplitAlphaImage> img_SelectFrame;
  engine::Ref<SplitAlphaImage> img_SetingFrame;

  void SetEmpty() override {}
  void SetValue(const std::string& text);
  // This and the three setters below keep no state and pass every call on to ShowObject. The
  // label's words are set apart from them, by SetValue.
  void SetBlockerActive(bool isActive) { ShowObject(img_Blocker, isActive); }
  void SetLabelActive(bool isActive) { ShowObject(txt_Label, isActive); }
  void SetSelectFrameActive(bool isActive) { ShowObject(img_SelectFrame, isActive); }
  void SetSetingFrameActive(bool isActive) { ShowObject(img_SetingFrame, isActive); }

  COMPONENT_CLASS(IconPartsSelectFrame, IconPartsBase)

 private:
  // The words last given to SetValue. Text written straight to txt_Label would leave this out of
  // step.
  Known<std::string> value_;
};

// Two marks, lock and equipment, that are switched independently. SetEmpty takes both away.
class IconPartsStatus : public IconPartsBase {
 public:
  engine::Ref<SplitAlphaImage> img_Lock;
  engine::Ref<SplitAlphaImage> img_Equipment;

  void SetEmpty() override;
  void SetVisbleLock(bool isShow);
  void SetVisbleEquipment(bool isShow);
  // Answers from the remembered state, not from the image, so the image should be switched through
  // SetVisbleLock alone. The same holds for the equipment mark.
  bool isVisbleLock() const { return visbleLock_.Get(); }
  bool isVisbleEquipment() const { return visbleEquipment_.Get(); }

  COMPONENT_CLASS(IconPartsStatus, IconPartsBase)

 private:
  Known<bool> visbleLock_;
  Known<bool> visbleEquipment_;
};

class IconPartsRemove : public IconPartsBase {
 public:
  engine::Ref<ButtonEx> btn_Button;

  void SetEmpty() override {}
  void SetClickEvent(const std::string& eventName, int32_t clickId);

  COMPONENT_CLASS(IconPartsRemove, IconPartsBase)
};

// Makes the whole icon react to touches. One that nobody gave an event lets them through to what lies behind it.
class IconPartsLongDownButton : public IconPartsBase, public engine::IRaycastFilter {
 public:
  engine::Ref<LongDownableButton> btn_LongDownableButton;

  LongDownableButton* button() const { return btn_LongDownableButton.Get(); }
  void SetEmpty() override {}
  bool IsRaycastLocationValid(const engine::Vector2&, engine::Camera*) override;

  COMPONENT_CLASS(IconPartsLongDownButton, IconPartsBase)
};

// Has no fields of its own, so it uses COMPONENT and needs no COMPONENT_FIELDS entry in the source
// file.
class IconPartsRuneLock : public IconPartsBase {
 public:
  void SetEmpty() override {}

  COMPONENT(IconPartsRuneLock, IconPartsBase)
};

// Shares its base with IconPartsStamp but declares no image, and emptying it changes nothing.
class IconPartsRuneType : public IconParts {
 public:
  void SetEmpty() override {}

  COMPONENT(IconPartsRuneType, IconParts)
};

class IconPartsRunePattern : public IconParts {
 public:
  void SetEmpty() override {}

  COMPONENT(IconPartsRunePattern, IconParts)
};

class IconPartsStamp : public IconParts {
 public:
  engine::Ref<SplitAlphaRawImage> img_Stamp;

  // Drops the picture but leaves visbleStamp_ as it was; hiding the stamp takes a call to
  // SetVisbleStamp.
  void SetEmpty() override { ClearIconImage(); }
  void SetVisbleStamp(bool isShow);
  void LoadStampIconImage(const AssetPath& path, const Done& onComplete = nullptr);

  COMPONENT_CLASS(IconPartsStamp, IconParts)

 private:
  Known<bool> visbleStamp_;
};
