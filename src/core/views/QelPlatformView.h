#pragma once

#include "engine/objects/Component.h"
#include "engine/views/NativeView.h"

// The base of components that show a view of the device above the game's screen. The place of their object tells where,
// in units of a design that is fitted into the middle of the screen: x goes right from its left edge, y up from its
// upper one.
class QelPlatformView : public engine::Component {
 public:
  static inline std::vector<QelPlatformView*> sViewList; // all that are initialised

  int32_t manualWidth = 0; // of the design; 0 for the screen's own
  int32_t manualHeight = 0;
  int32_t depth = 0; // higher ones are in front

  // In pixels, from the upper left of the screen.
  float screenX = 0, screenY = 0, screenW = 0, screenH = 0;
  bool isInit = false;

  bool visibility() const { return visibility_; }
  virtual void SetVisibility(bool isVisible);
  virtual void SetDepth(int32_t newDepth);
  virtual void SetPosition(float x, float y);
  virtual void SetScreenPosition(float x, float y);
  virtual void SetSize(float w, float h);
  virtual void SetScreenSize(float w, float h);
  virtual void SetMargins(float left, float top, float right, float bottom);
  virtual void MoveToFront();
  void OnTeardown() override;

 protected:
  // False when it was initialised before.
  virtual bool InitCommonParam(int32_t designWidth, int32_t designHeight, bool show);
  virtual engine::NativeView* View() const = 0; // null before its initialisation

 private:
  static void Restack();
  float Scale() const; // pixels a unit of the design

  bool visibility_ = false;

  COMPONENT(QelPlatformView, Component, manualWidth, manualHeight, depth)
};
