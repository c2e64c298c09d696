#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"

// Something that is switched only when it changes, since rows are refilled while they scroll. What it is at first is
// unknown: designers may have left a sample there.
template <class T>
class Known {
 public:
  T Get() const { return value_.value_or(T()); }
  // True when it is news.
  bool Set(const T& value) {
    if (value_ == value) return false;
    value_ = value;
    return true;
  }
  void Forget() { value_.reset(); }

 private:
  std::optional<T> value_;
};

// One layer of an icon: a picture, a number, a mark. Disabled it is hidden and loads nothing; an enabled one can be
// hidden for a while.
class IconPartsBase : public engine::Component {
 public:
  bool isVisble() const { return isVisble_; }
  bool isEnabled() const { return isEnabled_; }

  virtual void SetEnable(bool enable);
  virtual void SetEmpty() = 0;
  virtual void SetVisble(bool visible);
  virtual void OnCancelLoad() {}

  static void ShowObject(const engine::Ref<engine::SceneObject>& object, bool isShow) {
    if (object) object->SetActive(isShow);
  }
  template <class Widget>
  static void ShowObject(const engine::Ref<Widget>& widget, bool isShow) {
    if (widget) widget->Object().SetActive(isShow);
  }

  COMPONENT(IconPartsBase, Component)

 private:
  bool isVisble_ = false;
  bool isEnabled_ = false;
};
