#pragma once

#include <memory>
#include <vector>

#include "core/objects/EventSender.h"
#include "engine/base/Signal.h"
#include "engine/ui/EventHandlers.h"
#include "engine/ui/PointerEventData.h"

// Makes gestures of the touches on its rectangle: presses, drags, long presses, flicks and pinches with two fingers.
// Each frame it updates every touch, then tells what happened, always in the order of the senders below.
class InputArea : public engine::UiComponent, public engine::IPointerDownHandler, public engine::IPointerUpHandler {
 public:
  // What a touch is doing, as bits.
  enum class Conditions : uint32_t {
    None = 0,
    Clear = 1, // ended by somebody else than the player
    End = 2,   // this is its last frame
    GroupOwner = 4,
    GroupSub = 8,
    Down = 16,
    Up = 32, // released in this frame
    Drag = 64,
    Long = 128,
    Flick = 256,
    Pinch = 512,
    IsMoving = 1024, // in this frame
    DownBegin = 2048,
    DragBegin = 4096,
    LongBegin = 8192,
    PinchBegin = 16384,
    MainTouch = 32768, // of all that do it at the same time, the first one
    MainDrag = 65536,
    MainLong = 131072,
    MainPinch = 262144,
    OffOnFrameEndFlags = IsMoving | DownBegin | DragBegin | LongBegin | PinchBegin,
    OffOnUpFlags = Down | Drag | Long | Pinch | MainTouch | MainDrag | MainLong | MainPinch,
  };
  friend constexpr Conditions operator|(Conditions a, Conditions b) { return Conditions(uint32_t(a) | uint32_t(b)); }
  friend constexpr Conditions operator&(Conditions a, Conditions b) { return Conditions(uint32_t(a) & uint32_t(b)); }
  friend constexpr Conditions operator~(Conditions a) { return Conditions(~uint32_t(a)); }

  // Lengths and speeds are those of a screen with 96 pixels an inch.
  struct Settings {
    int32_t inputMultiMax = 4; // touches at a time; below 0 for no limit
    float dragThresholdLength = 10;
    float longThresholdTime = 0.8f;
    int32_t recordPositionNum = 30;
    int32_t flickCheckFrameCount = 3;
    int32_t flickUnCheckFrameCount = 1; // the last frames, in which a finger slips
    float flickThresholdSpeed = 300;
    float pinchThresholdPressTime = 0.5f; // between the presses of the two fingers
    float pinchThresholdWidth = 10;

    DESCRIBE(Settings, inputMultiMax, dragThresholdLength, longThresholdTime, recordPositionNum, flickCheckFrameCount,
             flickUnCheckFrameCount, flickThresholdSpeed, pinchThresholdPressTime, pinchThresholdWidth)
  };

  // A touch from its press to its end. Whoever keeps it longer sees its last state.
  struct EventData : engine::Polymorphic {
    bool isValid = true; // until it has ended
    std::shared_ptr<engine::PointerEventData> pointerEventData;
    engine::Vector2 position{0};
    engine::Vector2 beforePosition{0};
    double pressTime = 0;                         // in game time
    std::vector<engine::Vector2> positionRecords; // the newest first
    std::vector<double> timeRecords;
    EventData* ownerEventData = nullptr; // who leads the pinch, for its partner
    EventData* subEventData = nullptr;   // and the partner, for that one
    engine::Vector2 flickVector{0};      // of length 1
    float flickSpeed = 0;
    float pinchStartWidth = 0;
    float pinchWidthScale = 1;
    float pinchWidthScaleDelta = 0;

    Conditions conditions() const { return conditions_; }
    Conditions conditionsRecord() const { return conditionsRecord_; } // all since the press
    void Add(Conditions bits);
    void Remove(Conditions bits) { conditions_ = conditions_ & ~bits; }

    // Any of the bits, or all of them.
    bool IsConditions(Conditions bits) const { return (conditions_ & bits) != Conditions::None; }
    bool IsConditionsMatch(Conditions bits) const { return (conditions_ & bits) == bits; }
    bool IsConditionsRecord(Conditions bits) const { return (conditionsRecord_ & bits) != Conditions::None; }
    bool IsConditionsRecordMatch(Conditions bits) const { return (conditionsRecord_ & bits) == bits; }

   private:
    Conditions conditions_ = Conditions::None;
    Conditions conditionsRecord_ = Conditions::None;
  };
  using Sender = EventSender<EventData&>;

  static constexpr float dpiBase = 96;
  static inline engine::Ref<InputArea> main; // takes the touches that no widget takes

  Settings settings;
  std::vector<std::shared_ptr<EventData>> eventDataList; // in the order of their presses
  Sender onInputFlick;
  Sender onInputUp;
  Sender onInputEnd; // released or cleared
  Sender onInputDown;
  Sender onInputUpdate;
  Sender onInputDragUpdate;
  Sender onInputDragMove;
  Sender onInputLong;
  Sender onInputPinchUpdate;

  void SetMain() { main = this; }
  // The first touch that does any of that, or all of it, now or at any time since its press.
  EventData* GetEventDataByConditions(Conditions bits, bool isMatch = false, bool isRecord = false) const;
  // Ends all touches; those that begin in this frame and the next one are ignored.
  void Clear();

  void OnPointerDown(engine::PointerEventData& pointer) override;
  void OnPointerUp(engine::PointerEventData& pointer) override;
  void OnCreated() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override { Clear(); }
  void OnTeardown() override { Clear(); }
  void OnAppPaused(bool paused) override;
  void OnAppFocused(bool focused) override;

 private:
  using Pointer = std::shared_ptr<engine::PointerEventData>;

  bool IsClearing();
  void TakeReleases();
  void TakePresses();
  void DropLost();
  Conditions TakeMain(Conditions bit);
  void Follow(EventData& touch);
  void CheckFlick(EventData& touch) const;
  void CheckDrag(EventData& touch);
  void CheckPinch(EventData& touch);
  void CheckLong(EventData& touch);
  static void UpdatePinch(EventData& touch);
  static void EndPinch(EventData& touch);
  void ClearEventParam(EventData& touch);
  template <class Fits>
  void Tell(Sender& sender, Fits fits);

  float screenRate_ = 1;
  std::vector<Pointer> downEventList_; // since the last frame
  std::vector<Pointer> upEventList_;
  Conditions mains_ = Conditions::None; // those that are taken
  int clearFrameCount_ = 0;             // the frame of the last clear, while it counts
  engine::Connection sceneLoaded_;

  COMPONENT(InputArea, UiComponent, settings)
};

// Begins a touch anew when it starts to drag, and ends it with the drag.
class InputAreaEx : public InputArea,
                    public engine::IBeginDragHandler,
                    public engine::IDragHandler,
                    public engine::IEndDragHandler {
 public:
  void OnBeginDrag(engine::PointerEventData& pointer) override { OnPointerDown(pointer); }
  void OnDrag(engine::PointerEventData&) override {}
  void OnEndDrag(engine::PointerEventData& pointer) override { OnPointerUp(pointer); }

  COMPONENT(InputAreaEx, InputArea)
};
