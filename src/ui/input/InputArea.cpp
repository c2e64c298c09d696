/*
 * Turns presses and releases into touches and their gestures. The pointer handlers only queue what
 * they hear; OnFrame takes the queues in, lets Follow and its checks set condition bits on each
 * touch, and then tells the senders which bits it finds. OnLateFrame takes away the bits that last
 * one frame and removes released touches. Clear ends everything early, and receivers may call it
 * in the middle of a frame, so loops that tell them something must bear a changing list.
 */
#include "ui/input/InputArea.h"

#include <algorithm>
#include <utility>

#include "engine/device/Clock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"

using enum InputArea::Conditions;
using engine::Vector2;

void InputArea::EventData::Add(Conditions bits) {
  conditions_ = conditions_ | bits;
  // Remove leaves the record alone, so it still knows a drag or a pinch that is over.
  conditionsRecord_ = conditionsRecord_ | bits;
}

InputArea::EventData* InputArea::GetEventDataByConditions(Conditions bits, bool isMatch, bool isRecord) const {
  for (const auto& touch : eventDataList) {
    const Conditions held = (isRecord ? touch->conditionsRecord() : touch->conditions()) & bits;
    if (isMatch ? held == bits : held != None) return touch.get();
  }
  return nullptr;
}

void InputArea::OnCreated() {
  UiComponent::OnCreated();
  const float density = engine::Screen::Current().density;
  // Turns lengths of the settings into pixels: at 192 pixels an inch the rate is 2, and a drag
  // threshold of 10 means 20 pixels.
  screenRate_ = density > 0 ? density / dpiBase : 1;
  sceneLoaded_ = engine::World::Current().onSceneLoaded.Connect(
      {this, [this](engine::Scene&) {
         const bool hasReplacedAll = engine::World::Current().Scenes().size() == 2; // it and the kept one
         if (hasReplacedAll) Clear();
       }});
}

// Pointers.

void InputArea::OnPointerDown(engine::PointerEventData& pointer) {
  if (!IsRunning() || IsClearing()) return;
  for (size_t i = eventDataList.size(); i-- > 0;) {
    // A pointer pressed again ends its older touch. The index is checked anew because a receiver
    // of that end may have shortened the list.
    if (i >= eventDataList.size() || eventDataList[i]->pointerEventData->pointerId != pointer.pointerId) continue;
    const auto touch = eventDataList[i];
    ClearEventParam(*touch);
    std::erase(eventDataList, touch);
  }
  downEventList_.push_back(pointer.shared_from_this());
}

void InputArea::OnPointerUp(engine::PointerEventData& pointer) {
  if (IsRunning()) upEventList_.push_back(pointer.shared_from_this());
}

// A release whose press is still waiting waits too: a quick tap is seen down before it is seen up.
void InputArea::TakeReleases() {
  // The list is emptied before the loop, so that a release which has to wait can be put back into
  // it. For a tap within one frame the touch begins in this frame and gets Up in the next.
  for (const Pointer& pointer : std::exchange(upEventList_, {})) {
    const auto found = std::ranges::find_if(
        eventDataList, [&](const auto& touch) { return touch->pointerEventData->pointerId == pointer->pointerId; });
    if (found != eventDataList.end()) {
      EventData& touch = **found;
      touch.pointerEventData = pointer;
      // Comes before the flags are removed, for it frees the partner from the pinch as well.
      EndPinch(touch);
      touch.Remove(OffOnUpFlags);
      touch.Add(Up);
    } else if (std::ranges::find(downEventList_, pointer) != downEventList_.end()) {
      upEventList_.push_back(pointer);
    }
  }
}

void InputArea::TakePresses() {
  const bool hasRoom = settings.inputMultiMax < 0 || int(eventDataList.size()) < settings.inputMultiMax;
  if (!hasRoom) {
    downEventList_.clear();
    // After TakeReleases only releases of waiting presses are left here, and those presses have
    // just been dropped.
    upEventList_.clear();
  }
  for (const Pointer& pointer : std::exchange(downEventList_, {})) {
    const auto touch = std::make_shared<EventData>();
    touch->pointerEventData = pointer;
    touch->position = pointer->position;
    touch->pressTime = engine::Clock::Current().GameTime();
    touch->Add(Down | DownBegin | TakeMain(MainTouch));
    eventDataList.push_back(touch);
  }
}

// The event system forgot some pointers, and will not tell their release.
void InputArea::DropLost() {
  // Goes through a copy, as the list changes inside. It must run after TakeReleases: a tap that is
  // already released has got its Up by then and ends in the normal way.
  for (const auto& touch : std::vector(eventDataList)) {
    const engine::PointerEventData& pointer = *touch->pointerEventData;
    if (pointer.pressed || pointer.dragged || touch->IsConditions(Up)) continue;
    ClearEventParam(*touch);
    std::erase(eventDataList, touch);
  }
}

// Gestures.

void InputArea::OnFrame() {
  if (IsClearing()) return;
  mains_ = None;
  // Collected before releases are taken, so a main bit given up in this frame is free only in the
  // next one. A finger that lies there already does not inherit MainTouch.
  for (const auto& touch : eventDataList) mains_ = mains_ | touch->conditions();
  TakeReleases();
  DropLost();
  TakePresses();
  for (const auto& touch : eventDataList) Follow(*touch);
  // A loop of its own, since the width needs the new positions of both fingers.
  for (const auto& touch : eventDataList) UpdatePinch(*touch);

  auto does = [](Conditions bits) { return [bits](EventData& touch) { return touch.IsConditionsMatch(bits); }; };
  Tell(onInputFlick, does(Flick));
  Tell(onInputUp, does(Up));
  Tell(onInputEnd, [](EventData& touch) {
    // End is set while telling, which keeps a released touch out of onInputUpdate below.
    if (touch.IsConditions(Up)) touch.Add(End);
    return touch.IsConditions(Up);
  });
  Tell(onInputDown, does(DownBegin));
  Tell(onInputUpdate, [](EventData& touch) { return !touch.IsConditions(End); });
  Tell(onInputDragUpdate, does(Drag));
  Tell(onInputDragMove, does(Drag | IsMoving));
  Tell(onInputLong, does(Long));
  Tell(onInputPinchUpdate, does(Pinch | GroupOwner));
}

// Receivers may end touches.
template <class Fits>
void InputArea::Tell(Sender& sender, Fits fits) {
  for (size_t i = 0; i < eventDataList.size(); i++) {
    // Holds the touch while its receivers run, even if they remove it from the list.
    const auto touch = eventDataList[i];
    if (fits(*touch)) sender.Invoke(*touch);
  }
}

// That bit for the first one to ask, nothing for the others.
InputArea::Conditions InputArea::TakeMain(Conditions bit) {
  const bool isTaken = (mains_ & bit) != None;
  mains_ = mains_ | bit;
  return isTaken ? None : bit;
}

void InputArea::Follow(EventData& touch) {
  touch.beforePosition = std::exchange(touch.position, touch.pointerEventData->position);
  const size_t records =
      std::max(settings.recordPositionNum, settings.flickCheckFrameCount + settings.flickUnCheckFrameCount);
  auto record = [records](auto& list, const auto& value) {
    list.insert(list.begin(), value);
    if (list.size() > records) list.resize(records);
  };
  record(touch.positionRecords, touch.position);
  record(touch.timeRecords, engine::Clock::Current().GameTime());
  if (glm::distance(touch.position, touch.beforePosition) >= 1e-5f) touch.Add(IsMoving);

  if (touch.IsConditions(Up)) return CheckFlick(touch);
  CheckDrag(touch);
  CheckPinch(touch);
  CheckLong(touch);
}

void InputArea::CheckFlick(EventData& touch) const {
  const int last = settings.flickUnCheckFrameCount;
  // With the default settings records 1 and 3 are compared. Fewer than 3 records give no flick.
  const int first = std::min(last + settings.flickCheckFrameCount, int(touch.positionRecords.size())) - 1;
  if (last < 0 || first <= last) return;
  const Vector2 way = touch.positionRecords[last] - touch.positionRecords[first];
  const double seconds = touch.timeRecords[last] - touch.timeRecords[first];
  const float length = glm::length(way);
  // 16 pixels in 0.04 seconds are 400 at a rate of 1, a flick by the default of 300; at a rate of
  // 2 they are 200 and none.
  const float speed = seconds > 0 ? length / (float(seconds) * screenRate_) : 0;
  if (length == 0 || speed < settings.flickThresholdSpeed) return;
  touch.Add(Flick);
  touch.flickVector = way / length;
  touch.flickSpeed = speed;
}

void InputArea::CheckDrag(EventData& touch) {
  const engine::PointerEventData& pointer = *touch.pointerEventData;
  const float way = glm::distance(pointer.position, pointer.pressPosition);
  if (touch.IsConditions(DownBegin | Drag) || way < settings.dragThresholdLength * screenRate_) return;
  touch.Add(Drag | DragBegin | TakeMain(MainDrag));
  // A drag ends a long press, and CheckLong gives no new one while Drag is set.
  touch.Remove(Long | MainLong);
}

// One that begins to drag leads a pinch with the finger that came at nearly the same time.
void InputArea::CheckPinch(EventData& touch) {
  // The frame in which its drag begins is a touch's only chance to lead, and whoever has pinched
  // once does not pinch again before a new press.
  if (!touch.IsConditions(DragBegin) || touch.IsConditionsRecord(Pinch)) return;
  auto apart = [&](const EventData& other) { return glm::distance(touch.beforePosition, other.beforePosition); };
  EventData* partner = nullptr;
  double least = settings.pinchThresholdPressTime;
  for (const auto& other : eventDataList) {
    const double pause = std::abs(other->pressTime - touch.pressTime);
    const bool isFree = other.get() != &touch && !other->IsConditionsRecord(GroupOwner | GroupSub | Up | Pinch);
    // The first candidate may just reach the limit, later ones must be strictly nearer in time.
    // For a press at 1.0 seconds and others at 1.2 and 1.4 the one at 1.2 wins.
    const bool isNearer = partner ? pause < least : pause <= least;
    if (!isFree || !isNearer || apart(*other) < settings.pinchThresholdWidth * screenRate_) continue;
    partner = other.get();
    least = pause;
  }
  if (!partner) return;
  // Asked once for both fingers, so both get MainPinch or neither does.
  const Conditions begun = Pinch | PinchBegin | TakeMain(MainPinch);
  touch.Add(begun | GroupOwner);
  partner->Add(begun | GroupSub);
  // Plain pointers: EndPinch has to clear both before either touch leaves the list.
  touch.subEventData = partner;
  partner->ownerEventData = &touch;
  for (EventData* one : {&touch, partner}) {
    one->pinchStartWidth = std::max(apart(*partner), 1.0f);
    one->pinchWidthScale = 1;
    one->pinchWidthScaleDelta = 0;
  }
}

void InputArea::CheckLong(EventData& touch) {
  const double held = engine::Clock::Current().GameTime() - touch.pressTime;
  if (touch.IsConditions(DownBegin | Long | Drag) || held < settings.longThresholdTime) return;
  touch.Add(Long | LongBegin | TakeMain(MainLong));
}

void InputArea::UpdatePinch(EventData& touch) {
  if (!touch.subEventData) return;
  EventData& partner = *touch.subEventData;
  const float width = std::max(glm::distance(partner.position, touch.position), 1.0f);
  // Only the leader gets here, and it writes for both. A start width of 100 and a width of 150
  // give the scale 1.5; after 1.4 the delta is 0.1.
  const float before = std::exchange(touch.pinchWidthScale, width / touch.pinchStartWidth);
  touch.pinchWidthScaleDelta = touch.pinchWidthScale - before;
  partner.pinchWidthScale = touch.pinchWidthScale;
  partner.pinchWidthScaleDelta = touch.pinchWidthScaleDelta;
}

void InputArea::EndPinch(EventData& touch) {
  EventData* owner = touch.ownerEventData ? touch.ownerEventData : &touch;
  EventData* partner = owner->subEventData;
  if (!partner) return;
  for (EventData* one : {owner, partner}) {
    one->Remove(Pinch | PinchBegin | MainPinch | GroupOwner | GroupSub);
    one->pinchWidthScaleDelta = 0;
    one->ownerEventData = one->subEventData = nullptr;
  }
}

// Ends.

void InputArea::OnLateFrame() {
  for (const auto& touch : eventDataList) {
    touch->Remove(OffOnFrameEndFlags);
    touch->isValid = !touch->IsConditions(Up);
  }
  std::erase_if(eventDataList, [](const auto& touch) { return !touch->isValid; });
}

void InputArea::ClearEventParam(EventData& touch) {
  EndPinch(touch);
  // A touch that has had its End is not told again. The bit is set before the receivers run, so
  // one that calls Clear does not cause a second call.
  if (!touch.IsConditions(End)) {
    touch.Add(InputArea::Conditions::Clear | End);
    onInputEnd.Invoke(touch);
  }
  touch.Remove(OffOnFrameEndFlags);
  touch.isValid = false;
}

void InputArea::Clear() {
  clearFrameCount_ = engine::Clock::Current().FrameNumber();
  downEventList_.clear();
  upEventList_.clear();
  while (!eventDataList.empty()) {
    const auto touch = eventDataList.front();
    ClearEventParam(*touch);
    std::erase(eventDataList, touch);
  }
}

bool InputArea::IsClearing() {
  if (clearFrameCount_ == 0) return false;
  // A clear in frame 100 holds through frame 101; from 102 on presses count again.
  if (engine::Clock::Current().FrameNumber() <= clearFrameCount_ + 1) return true;
  clearFrameCount_ = 0;
  return false;
}

void InputArea::OnAppPaused(bool paused) {
  if (paused) Clear();
}

void InputArea::OnAppFocused(bool focused) {
  if (!focused) Clear();
}
