#pragma once

#include <array>
#include <memory>

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InputArea;
class PageBase;

namespace engine {
struct PointerEventData;
} // namespace engine

// Lets a page whose whole ground can be dragged have buttons and lists on it: a drag that begins on one of them goes
// over to the page's input area once it has moved far enough in a way that the list doesn't scroll.
class FullScreenDrag : public engine::Component {
 public:
  class IListener : public engine::Polymorphic {
   public:
    virtual bool CheckObserveTargetButton(ButtonEx& button, engine::PointerEventData* pointer) = 0;
    virtual bool CheckButtonClickWhileDragging(ButtonEx& button) = 0;
  };

  // With disableRaycasts, all that reacts to nothing lets touches through to the input area.
  static void Setup(PageBase& page, bool enableVertical, bool enableHorizontal, InputArea& inputArea,
                    bool disableRaycasts, engine::Ref<IListener> listener = nullptr);
  static void Cleanup(PageBase& page);

  void ClearObservation();

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnLateFrame() override;

  COMPONENT_CLASS(FullScreenDrag, Component)

 private:
  bool OnButtonDown(ButtonEx& button, engine::PointerEventData* pointer);
  bool OnButtonClick(ButtonEx& button, engine::PointerEventData* pointer);
  void OnListDown(DynamicList& list, engine::PointerEventData& pointer);
  bool IsOnPage(const engine::Graphic* graphic) const;
  void Observe(engine::PointerEventData& pointer, engine::SceneObject& pressed);
  bool IsHandedOver() const;
  void HandOver();

  std::array<engine::Connection, 4> hooks_; // at buttons and lists
  engine::Ref<PageBase> page_;
  engine::Ref<InputArea> inputArea_;
  engine::Ref<IListener> listener_;
  bool enableVertical_ = false; // vertical lists may lose a drag to the side
  bool enableHorizontal_ = false;
  std::shared_ptr<engine::PointerEventData> observed_; // the press that is being watched
  engine::Ref<engine::SceneObject> pressed_;           // the list around what was pressed, else that itself
};
