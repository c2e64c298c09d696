#pragma once

#include <optional>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/tasks/Task.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/lists/ListGrid.h"
#include "ui/navigation/PageEvent.h"
#include "ui/widgets/ScrollRectEx.h"

// A list of any length, of which only the rows exist that are seen: what scrolls out of view is bound to what comes in.
// It can loop, stop at whole cells, and go to one. FillList fills it.
class DynamicList : public ScrollRectEx,
                    public engine::IPointerDownHandler,
                    public engine::IPointerUpHandler,
                    public PageEvent::IReceiver {
 public:
  using Direction = ListDirection;
  enum class SnapType : int32_t {
    Center,  // once it is slow, to the nearest cell
    Forward, // once it is slow, to the next one on its way
    Cell,    // at once
  };
  // Which cells it has. What designers leave out, its owner sets before it is initialised.
  struct DynamicListSettings {
    engine::Ref<engine::SceneObject> itemTemplate; // with a DynamicListItemBase on it or below it
    int32_t itemCount = 0;
    int32_t fixedCount = 0; // of these, that always stand first: with them alone the list says that it is empty
    Direction direction = Direction::LeftToRight;
    int32_t constraintCount = 0; // cells across the direction; 0 for no limit
    bool fillsWidth = false;     // as many columns as have room share it; the template is as narrow as they get
    bool useInstantiateManager = false;
    float instantiateWeight = -1;
    bool initializeOnStart = false;
    bool useCustomItemSize = false; // in place of the template's
    engine::Vector2 customSize{0, 0};
    bool isRepositionWhenInitialize = true;

    void SetCustomItemSize(float x, float y) {
      customSize = {x, y};
      useCustomItemSize = true;
    }
    DESCRIBED_IN_SOURCE(DynamicListSettings)
  };

  static inline engine::Signal<void(DynamicList& list, engine::PointerEventData& pointer)> onPointerDown;
  static inline engine::Signal<void(DynamicList& list, engine::PointerEventData& pointer)> onPointerUp;
  // How dense the screen's pixels are; speeds are measured by it.
  static void SetScreenRate(float rate) { squaredScreenRate_ = rate * rate; }

  DynamicListSettings settings;
  float focusTime = 0.1f;
  bool isSnap = true;
  SnapType snapType = SnapType::Center;
  float scrollStopThreshold = 10000; // a squared speed
  float snapTime = 0.25f;
  float scrollDirectionRatio = 0.5f;
  bool isLoop = false;
  engine::Callback<void()> OnInitialized;
  engine::Callback<void()> OnStop;
  engine::Callback<void(DynamicListItemBase& item, int index, int x, int y)> OnCreateItemCallback;

  // Builds it from the settings, also again. Its rows are there at once, or over some frames.
  void Initialize();
  void Rebuild(); // the same, but the player stays where they are, as far as it still reaches
  bool isBuilding() const { return requestCount_ > 0; } // rows are still to come
  void DestroyList();
  void Reposition() { UpdateShowItem(true); }
  void ResetScroll();

  // Brings a cell to the start or to the far end of the view. While the list is being built, the wish waits.
  void FocusIndex(int index, bool isImmediate);
  void FocusIndexTail(int index, bool isImmediate);
  void SuspendFocus();

  int GetShowCenterIndex(float adjustX = 0, float adjustY = 0, bool isClamp = true) const;
  int GetContentItemIndex(const engine::Vector2& point) const;
  engine::Vector2 GetContentItemPosition(int index, bool isLimitListSize) const;
  int GetLoopCount() const; // how often it has come round
  const std::vector<engine::Ref<DynamicListItemBase>>& GetItemList() const { return itemList_; }
  const ListGrid& listInfo() const { return grid_; }
  bool isMove() const { return isDragging_ || velocity != engine::Vector2(0) || focus_.has_value(); }

  // Binds the rows again, all of them or those that are seen: their data has changed.
  void UpdateAllItem(bool forceUpdateHideItem = false);

  void StartDrag(bool isDetachFocus);
  void EndDrag();

  void Needs(engine::TemplateNeeds& needs); // the page that has the list names the class of its rows
  void OnReceive(PageEvent& ev) override;
  void OnCreated() override;
  void OnFirstFrame() override;
  void OnLateFrame() override;
  void OnAppPaused(bool paused) override;
  void OnTeardown() override;
  void OnInitializePotentialDrag(engine::PointerEventData& pointer) override;
  void OnBeginDrag(engine::PointerEventData& pointer) override;
  void OnEndDrag(engine::PointerEventData& pointer) override;
  void OnPointerDown(engine::PointerEventData& pointer) override;
  void OnPointerUp(engine::PointerEventData& pointer) override;

 protected:
  void ScrollBy(engine::Axis axis, float notches) override;
  void OnViewResized() override {} // FitView does more

 private:
  // A column or row of cells, and whether it is in view.
  struct VisibleInfo {
    bool isVisible = false;
    int loopCount = 0;
  };
  struct FocusInfo {
    int index = 0;
    float time = 0;
    float endTime = 0;
    engine::Vector2 startPos{0};
    engine::Vector2 targetPos{0};
    engine::MovementType oldMovementType = engine::MovementType::Elastic;
    bool isSuspend = false;
  };
  // Where it shall go once it is built.
  struct FocusWish {
    int index = 0;
    bool isTail = false;
  };

  // The cell that its owner or player has brought to the start of the view, or to its far end, also where the view's
  // size lets it stand elsewhere.
  struct Stand {
    int index = 0;
    engine::Vector2 beyond{0}; // how far the view begins behind the cell
    bool isTail = false;
    engine::Vector2 place{0}; // of the content: it was moved when it stands elsewhere
  };

  engine::Task<> WaitRequestInitialize();
  void FitColumns();
  void InitializeList();
  void FitView();
  Stand FindStand() const;
  engine::Vector2 FitViewport(const engine::Vector2& cellSize);
  engine::Vector2 RoomOfHidingBars() const;
  void CreateListItem();
  void CreateItem(int item);
  void CreateItemInitialize(engine::SceneObject* instance, int item);
  void KeepScroll();

  void UpdateShowItem(bool isScrollInit);
  void OnScrolled();
  bool ShowLines(engine::Axis axis);
  void MoveListItem(engine::Axis axis, int line);
  void Bind(DynamicListItemBase& item, const ListCell& cell, int index);
  void ShowItems();

  engine::Vector2 GetViewSize() const; // with the room of its bars
  engine::Vector2 ContentPlace() const;
  void SetContentPlace(const engine::Vector2& place);
  void BeginFocus(int index, const engine::Vector2& target, float seconds);
  void AdvanceFocus();
  void ForgetFocus(); // as EndFocus, but nobody hears of it
  void EndFocus();
  void GoTo(int index, bool isTail, bool isImmediate);
  engine::Vector2 TailPlaceOf(int index) const;
  void CheckSnap();
  engine::Vector2 PushForward(engine::Vector2 place) const;
  void TellStop();

  static inline float squaredScreenRate_ = 1;

  ListGrid grid_;
  engine::Vector2 fittedTo_{0}; // the size that it was built for
  engine::Vector2 scrollableSize_{0};
  std::vector<engine::Ref<DynamicListItemBase>> itemList_;
  std::vector<VisibleInfo> lines_[2]; // columns, rows
  std::optional<FocusInfo> focus_;
  std::optional<Stand> stand_;
  bool isDragging_ = false;
  int requestCount_ = 0;                           // rows still to arrive
  engine::Ref<engine::SceneObject> requestMaster_; // they are asked for in its name
  engine::TaskHandle waitRequest_;
  engine::Vector2 lastSnapPoint_{0};
  engine::Vector2 shownPlace_{0}; // of the content, when its rows were last looked at
  bool isInitializeUpdate_ = false;
  bool startsOver_ = false; // once it is built, it stands at its start, or where its owner wants it
  FocusWish initializeFocus_;
  engine::Ref<PageEvent::IReceiver> receiver_;
  engine::Connection scrolled_;

  COMPONENT_CLASS(DynamicList, ScrollRectEx)
};
ENUM_NAMES(DynamicList::SnapType, Center, Forward, Cell)
