#pragma once

#include "engine/ui/widgets/TrackWidget.h"

namespace engine {

// Chooses a number between two others.
class Slider : public TrackWidget {
 public:
  Ref<RectTransform> fillRect; // covers its parent up to the value

  float MinValue() const { return minValue_; }
  float MaxValue() const { return maxValue_; }
  void SetRange(float minValue, float maxValue);
  bool HasWholeNumbers() const { return wholeNumbers_; }
  void SetWholeNumbers(bool wholeNumbers);

  float Value() const { return value_; }
  virtual void SetValue(float value);
  // Its place between the two, 0 to 1.
  float NormalizedValue() const;

  void OnObjectEnabled() override;

  void Needs(TemplateNeeds& needs);

 protected:
  float HandlePlace() const override { return NormalizedValue(); }
  void MoveHandle(float place) override;
  void ShowValue() override;
  void Turn() override;
  RectTransform& Track() const override;

 private:
  float Fitting(float value) const;

  float minValue_ = 0;
  float maxValue_ = 1;
  bool wholeNumbers_ = false;
  float value_ = 0;

  COMPONENT_CLASS(Slider, TrackWidget)
};

} // namespace engine
