#pragma once

#include "engine/ui/widgets/TrackWidget.h"

namespace engine {

// Tells which part of something large is seen, and moves it. The handle is as long as that part,
// but never too short to be seen and held.
class Scrollbar : public TrackWidget {
 public:
  // 0 to 1: from the start to the end.
  float Value() const { return value_; }
  virtual void SetValue(float value);
  // The share that is seen, 0 to 1.
  float Size() const { return size_; }
  void SetSize(float size);

  void Needs(TemplateNeeds& needs);

 protected:
  float HandlePlace() const override;
  void MoveHandle(float place) override;
  void ShowValue() override;

 private:
  float HandleShare() const; // of the track

  float value_ = 0;
  float size_ = 0.2f;

  COMPONENT_CLASS(Scrollbar, TrackWidget)
};

} // namespace engine
