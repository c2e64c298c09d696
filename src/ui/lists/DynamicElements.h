#pragma once

#include <compare>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/math/Interpolators.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/math/Rect.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/PageEvent.h"
#include "ui/widgets/ScrollRectEx.h"

class TextEx;

// A scroll view of elements of different sizes and kinds, each at a place of its own; only those that are seen exist.
// Its owner lays them out, and the classes of the elements show what belongs to them:
//
//   lst_Rewards->ClearElements();
//   Vector2 place, total;
//   for (const Reward& reward : rewards) lst_Rewards->AddElementPositionMove(0, total, place, reward.id);
//   lst_Rewards->ApplyElements(total);
//
// Places count from the upper left corner of the content, to the right and down. Rows that are as wide as the view stay
// so when it changes; whoever lays out by its width does that anew.
class DynamicElements : public ScrollRectEx,
                        public engine::IPointerDownHandler,
                        public engine::IPointerUpHandler,
                        public PageEvent::IReceiver {
 public:
  using Element = DynamicElement;
  // An instance is seen once for each time that a looping view has come round.
  struct Place {
    int round = 0;
    int index = 0;
    auto operator<=>(const Place&) const = default;
  };

  // Owners may take over what the view or the class of an element does.
  struct IElementInstance {
    virtual DynamicElementBase* GetDynamicElementInstance(DynamicElements& view, int modelIndex) = 0;
    virtual void ReleaseDynamicElementInstance(DynamicElements& view, int modelIndex, DynamicElementBase& instance) = 0;
  };
  struct IElementRefresh {
    virtual void RefreshDynamicElement(DynamicElements& view, int elementIndex, DynamicElementBase& instance,
                                       Element& element) = 0;
  };
  struct IElementRelease {
    virtual void ReleaseDynamicElement(DynamicElements& view, int elementIndex, DynamicElementBase& instance) = 0;
  };
  struct IElementSnapCheck { // told when the view has come to rest at another place
    virtual void SnapCheckDynamicElements(DynamicElements& view) = 0;
  };

  static inline float scrollStopThreshold = 100; // slower than that, a view is at rest
  static inline float screenRate = 1;            // how dense the screen's pixels are
  static inline bool isDefaultCacheWithDisabled = false;

  std::vector<engine::Ref<DynamicElementBase>> elementModels;
  bool isLoop = false;
  bool isCacheWithDisabled = isDefaultCacheWithDisabled; // idle instances are hidden, not only out of sight
  engine::Ref<IElementInstance> elementInstanceListener;
  engine::Ref<IElementRefresh> elementRefreshListener;
  engine::Ref<IElementRelease> elementReleaseListener;
  engine::Ref<IElementSnapCheck> elementSnapCheckListener;
  std::vector<Element> elements;
  engine::Signal<void()> onRowsFitted; // they have another width: who measures texts for them lays them out anew

  // Laying out. The total size grows with each element, and the place moves on by its size: to the right for axis 0,
  // down for 1, and as the view scrolls for -1. They answer the element's index.
  void ClearElements();
  int AddElement(int modelIndex, engine::Vector2& totalSize, const engine::Vector2& pos, int id = 0,
                 engine::Value obj = {}, engine::Vector2 size = {0, 0});
  int AddElementPositionMove(int modelIndex, engine::Vector2& totalSize, engine::Vector2& pos, int id = 0,
                             engine::Value obj = {}, int moveAxis = -1);
  // As much higher, or wider for the stretch axis 0, as the text needs more room than that of the template.
  int AddElementStretchTextPositionMove(int modelIndex, engine::Vector2& totalSize, engine::Vector2& pos,
                                        TextEx& modelText, const std::string& instanceText, int id = 0,
                                        engine::Value obj = {}, int moveAxis = -1, int stretchAxis = 1);
  static void AddRectSize(engine::Vector2& pos, int axis, const engine::Rect& rect) { pos[axis] += rect.Size()[axis]; }
  static void IncludeRectSize(engine::Vector2& totalSize, const engine::Rect& rect);
  // Shows what was laid out; without a total size it reaches as far as the elements.
  void ApplyElements(const engine::Vector2& totalSize = {0, 0});

  // Glides to where an element is seen, or to a place. Touching the view ends it.
  void SetFocus(int elementIndex = 0, float time = 0.25f, const engine::Vector2& offsetRatio = {0, 0});
  void SetFocus(const engine::Rect& rect, float time = 0.25f, const engine::Vector2& offsetRatio = {0, 0});
  void SetFocus(const engine::Vector2& pos, float time);
  void EndFocus();
  bool isFocusing() const { return focus_.has_value(); }
  void ResetScroll(); // at once

  const std::map<Place, engine::Ref<DynamicElementBase>>& elementInstances() const { return instances_; }
  engine::Vector2 viewportSize() const;
  engine::Vector2 elementViewPosition() const;
  engine::Rect elementViewRect() const;
  engine::Vector2 GetModelElementSize(int modelIndex) const; // 0 for a missing one
  engine::Vector2 GetCenterPosition(int modelIndex, int axis) const;

  void RefreshAllInstance();
  void UpdateImmediate() { OnLateFrame(); }
  void SetViewDirty() { needUpdateView_ = true; }
  void InactivateElementModels();

  void StartDrag(bool isDetachFocus);
  void EndDrag() { isDragging_ = IsDragging(); } // by another finger

  void OnReceive(PageEvent& ev) override;
  void OnCreated() override;
  void OnLateFrame() override;
  void OnInitializePotentialDrag(engine::PointerEventData& pointer) override;
  void OnBeginDrag(engine::PointerEventData& pointer) override;
  void OnEndDrag(engine::PointerEventData& pointer) override;
  void OnPointerDown(engine::PointerEventData&) override { StartDrag(true); }
  void OnPointerUp(engine::PointerEventData&) override { EndDrag(); }

 protected:
  virtual DynamicElementBase* GetInstance(int modelIndex);
  virtual void ReleaseInstance(int elementIndex, DynamicElementBase& instance);
  virtual void RefreshInstance(int elementIndex, DynamicElementBase& instance);
  virtual void UpdateView();
  void OnViewResized() override;

 private:
  using Instances = std::map<Place, engine::Ref<DynamicElementBase>>;
  // The first element in sight, which stays there in a view of another size.
  struct Stand {
    int index = -1;
    engine::Vector2 beyond{0}; // how far the view begins behind its corner
    engine::Vector2 position{0};
  };

  DynamicElementBase* ModelOf(int modelIndex) const;
  void MoveOn(engine::Vector2& pos, int moveAxis) const;
  float ViewWidth() const;
  void FitRows();
  void SortElements();
  void FindSeen(const engine::Rect& part, int round, Instances& found) const;
  Instances FindSeen() const;
  engine::Vector2 OffsetOf(const Place& place) const;
  void ShowElement(const Place& place, Instances& left);
  engine::Vector2 ScrollLimit() const;
  void SetViewPosition(const engine::Vector2& position);
  void CheckSnap();
  void AdvanceFocus();
  void ComeRound();
  void NoteStand();

  engine::Vector2 contentSize_{0}; // of one round
  std::optional<engine::Axis> loopAxis_;
  engine::Axis mainAxis_{};
  std::vector<int> rowModels_; // those that fill the width of the view
  float fittedWidth_ = 0;      // of the view, for which they are
  // By where they begin on the main axis; and how far each one and those before it reach.
  std::vector<int> order_;
  std::vector<float> reach_;

  Instances instances_;
  std::map<int, std::vector<engine::Ref<DynamicElementBase>>> idle_; // by template
  engine::MovementType initMovementType_ = engine::MovementType::Elastic;
  std::optional<Vector2Interpolator> focus_;
  std::optional<engine::Vector2> lastCheckSnapPos_;
  Stand stand_;
  bool isDragging_ = false;
  bool needUpdateView_ = false;
  bool isUpdating_ = false;
  engine::Ref<PageEvent::IReceiver> receiver_;
  engine::Connection scrolled_;

  COMPONENT_CLASS(DynamicElements, ScrollRectEx)
};
