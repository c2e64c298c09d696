/*
 * Lays out elements at places of their own in a scroll view and keeps instances for those that
 * overlap the view. The owner clears the elements, adds new ones and applies them; applying sorts
 * them along the main axis, which the search for the seen ones relies on. Scrolling, focusing and
 * laying out mark the view as dirty, and the late frame then compares what is seen with the
 * instances at hand. Those still seen are kept, those that left are handed to newcomers of the
 * same template, and the rest go back to a pool. In a looping view an instance belongs to a round
 * as well as to an element.
 */
#include "ui/lists/DynamicElements.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <ranges>
#include <utility>

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/TextEx.h"

using engine::AxisX;
using engine::AxisY;
using engine::Rect;
using engine::SceneObject;
using engine::Vector2;

COMPONENT_FIELDS(DynamicElements, elementModels, isLoop)

namespace {

constexpr engine::Vector3 outOfSight{999999, 999999, 0};

// Keeps its size, whatever becomes of the content.
void PutAway(const DynamicElementBase& model) {
  // The size is read before the anchors change: under stretched anchors a size delta is only the
  // difference to the parent, while between equal anchors it is the whole size.
  if (auto* rect = model.Get<engine::RectTransform>()) {
    const Vector2 size = rect->Size();
    rect->SetAnchors({0, 1}, {0, 1});
    rect->SetSizeDelta(size);
  }
  model.Object().SetLocalPosition(outOfSight);
}

} // namespace

void DynamicElements::OnCreated() {
  ScrollRectEx::OnCreated();
  // Taken before a focus or a loop sets Unrestricted; EndFocus puts it back.
  initMovementType_ = movementType;
  if (!content) return;
  // FitRows widens the rows by the difference to this width.
  fittedWidth_ = ViewWidth();
  for (int i = 0; i < int(elementModels.size()); i++) {
    const DynamicElementBase* model = ModelOf(i);
    if (!model || !model->Object().Parent()) continue;
    const auto* rect = model->Get<engine::RectTransform>();
    // Has to be asked before PutAway, which replaces the stretched anchors that mark a row.
    if (rect && rect->AnchorMin().x == 0 && rect->AnchorMax().x == 1) rowModels_.push_back(i);
    PutAway(*model);
  }
  if (viewport) { // places are measured from its upper left corner; it stays where it is
    const Vector2 min = viewport->OffsetMin(), max = viewport->OffsetMax();
    viewport->SetPivot({0, 1});
    viewport->SetOffsetMin(min);
    viewport->SetOffsetMax(max);
  }
  // With anchors and pivot in the upper left corner, the anchored position is how far the view has
  // scrolled, but for the sign of x. elementViewPosition and SetViewPosition rely on this.
  content->SetAnchors({0, 1}, {0, 1});
  content->SetPivot({0, 1});
  content->SetAnchoredPosition({0, 0});
  // Scrolling only marks the view; the instances are changed in the late frame, once for however
  // many moves came before it.
  scrolled_ = onValueChanged.Connect({this, [this](const Vector2&) { SetViewDirty(); }});
  // Holding a scrollbar counts as a drag: it ends a focus and keeps the view from snapping or
  // coming round.
  FollowScrollbars({this, [this] { StartDrag(true); }}, {this, &DynamicElements::EndDrag});
}

// Clones of a hidden template still show, because GetInstance activates what it gives out.
void DynamicElements::InactivateElementModels() {
  for (const auto& model : elementModels) {
    if (model && model->Object().Parent()) model->Object().SetActive(false);
  }
}

// Laying out.

DynamicElementBase* DynamicElements::ModelOf(int modelIndex) const {
  const bool isThere = modelIndex >= 0 && modelIndex < int(elementModels.size());
  return isThere ? elementModels[size_t(modelIndex)].Get() : nullptr;
}

Vector2 DynamicElements::GetModelElementSize(int modelIndex) const {
  const auto* model = ModelOf(modelIndex);
  const auto* rect = model ? model->Get<engine::RectTransform>() : nullptr;
  return rect ? rect->Size() : Vector2(0);
}

// Half of the room that is left on the axis, with 0 on the other: an element 200 wide in a view of
// 500 goes to 150. One that is larger than the view gets a negative place.
Vector2 DynamicElements::GetCenterPosition(int modelIndex, int axis) const {
  Vector2 position{0};
  const int centred = axis == AxisX ? AxisX : AxisY;
  position[centred] = (viewportSize()[centred] - GetModelElementSize(modelIndex)[centred]) / 2;
  return position;
}

// From the last to the first: those that are laid out next get the same instances, in which a finger may rest.
void DynamicElements::ClearElements() {
  // Taken out as a whole, so a release handler already finds the view without instances. Rows 0, 1
  // and 2 of one template go back as 2, 1, 0; GetInstance takes from the end of the pool and so
  // gives out that of row 0 first.
  const Instances before = std::exchange(instances_, {});
  for (const auto& [place, instance] : std::views::reverse(before)) {
    if (instance) ReleaseInstance(place.index, *instance);
  }
  // After the releases, whose handlers may still look up their element by its index.
  elements.clear();
  order_.clear();
  reach_.clear();
}

void DynamicElements::IncludeRectSize(Vector2& totalSize, const Rect& rect) {
  totalSize = max(totalSize, rect.Max());
}

int DynamicElements::AddElement(int modelIndex, Vector2& totalSize, const Vector2& pos, int id, engine::Value obj,
                                Vector2 size) {
  // A width of 0 asks for the template's size as a whole, so a height given along with it is not
  // used.
  if (size.x == 0) size = GetModelElementSize(modelIndex);
  const Rect rect{pos.x, pos.y, size.x, size.y};
  elements.push_back({rect, modelIndex, id, std::move(obj)});
  IncludeRectSize(totalSize, rect);
  return int(elements.size()) - 1;
}

// By the size of the last element.
void DynamicElements::MoveOn(Vector2& pos, int moveAxis) const {
  if (moveAxis < AxisX) moveAxis = horizontal ? AxisX : AxisY;
  // Reads the last element, so one must have been added before.
  AddRectSize(pos, moveAxis == AxisX ? AxisX : AxisY, elements.back().rect);
}

int DynamicElements::AddElementPositionMove(int modelIndex, Vector2& totalSize, Vector2& pos, int id, engine::Value obj,
                                            int moveAxis) {
  const int index = AddElement(modelIndex, totalSize, pos, id, std::move(obj));
  MoveOn(pos, moveAxis);
  return index;
}

int DynamicElements::AddElementStretchTextPositionMove(int modelIndex, Vector2& totalSize, Vector2& pos,
                                                       TextEx& modelText, const std::string& instanceText, int id,
                                                       engine::Value obj, int moveAxis, int stretchAxis) {
  Vector2 size = GetModelElementSize(modelIndex);
  const float more = stretchAxis == AxisY ? modelText.GetPreferredHeightDifference(instanceText)
                                          : modelText.GetPreferredWidthDifference(instanceText);
  // Text that needs less room leaves the template's size: a difference of 30 makes 80 into 110,
  // one of -20 leaves it at 80.
  size[stretchAxis == AxisY ? AxisY : AxisX] += std::max(more, 0.0f);
  // Without an object of its own the element carries the text, where a refresh can find it.
  const int index = AddElement(modelIndex, totalSize, pos, id, obj.IsNull() ? instanceText : std::move(obj), size);
  MoveOn(pos, moveAxis);
  return index;
}

void DynamicElements::ApplyElements(const Vector2& totalSize) {
  if (SceneObject* empty = Object().FindChild("go_NoRows")) empty->SetActive(elements.empty());
  const Vector2 view = viewportSize();
  if (!content || view.x <= 0 || view.y <= 0) return;
  contentSize_ = totalSize;
  // A 0 on either axis lets the size grow to the far ends of the elements; what was given for the
  // other axis still counts as the least.
  if (totalSize.x == 0 || totalSize.y == 0) {
    for (const Element& element : elements) IncludeRectSize(contentSize_, element.rect);
  }

  loopAxis_.reset();
  Vector2 size = contentSize_;
  const engine::Axis only = horizontal ? AxisX : AxisY;
  // Loops along a single axis. The content gets as many whole rounds as it takes to fill the view:
  // 300 in a view of 1000 gives ceil(3.33) = 4 rounds, so 1200. contentSize_ stays that of one
  // round.
  if (isLoop && horizontal != vertical && size[only] > 0) {
    loopAxis_ = only;
    size[only] *= std::max(1.0f, std::ceil(view[only] / size[only]));
  }
  content->SetSizeDelta(size);
  // The elements are sorted and searched along this axis. Where both directions scroll, it is the
  // longer one.
  mainAxis_ = !vertical || (horizontal && contentSize_.x > contentSize_.y) ? AxisX : AxisY;
  SortElements();
  if (!IsViewResized()) stand_.index = -1; // else it was laid out anew for the new size
  // Forgotten, so that the listener is told again even if the view stands where it stood.
  lastCheckSnapPos_.reset();
  // Also sets the movement type for the loop that was just decided, so it has to follow loopAxis_.
  EndFocus();
  SetViewDirty();
}

// What is seen.

Vector2 DynamicElements::viewportSize() const {
  const Vector2 size = viewport ? viewport->Size() : Vector2(0);
  // As long as the viewport has no size, the view's own rectangle counts.
  return size.x > 0 && size.y > 0 ? size : Rectangle().Size();
}

Vector2 DynamicElements::elementViewPosition() const {
  const Vector2 position = content->AnchoredPosition();
  // The content moves left and up while the view goes right and down: an anchored position of
  // (-40, 300) is the place (40, 300). The content must exist for this.
  return {-position.x, position.y};
}

void DynamicElements::SetViewPosition(const Vector2& position) {
  content->SetAnchoredPosition({-position.x, position.y});
}

Rect DynamicElements::elementViewRect() const {
  const Vector2 position = elementViewPosition(), size = viewportSize();
  return {position.x, position.y, size.x, size.y};
}

float DynamicElements::ViewWidth() const {
  return (viewport ? *viewport : Rectangle()).Size().x;
}

void DynamicElements::FitRows() {
  const float width = ViewWidth(), more = width - fittedWidth_;
  // A width of 0 or less is passed over without being noted, so the next real width is still
  // compared with the last one that was fitted.
  if (more == 0 || width <= 0) return;
  fittedWidth_ = width;
  for (const int index : rowModels_) {
    const DynamicElementBase* model = ModelOf(index);
    if (!model) continue;
    auto& rect = *model->Get<engine::RectTransform>();
    const float before = rect.Size().x;
    rect.SetSize(AxisX, before + more);
    for (Element& element : elements) {
      // The exact comparison holds because AddElement copied the template's width; elements with
      // another width keep theirs. When the view goes from 400 to 500, a template of 380 becomes
      // 480, and so do its rows of 380.
      if (element.modelIndex == index && element.rect.width == before) element.rect.width = rect.Size().x;
    }
  }
  // Setup alone brings the instances to their new rectangles; their contents are not refreshed
  // here.
  for (const auto& [place, instance] : instances_) {
    if (instance) instance->Setup(*this, place.index, OffsetOf(place));
  }
  if (!rowModels_.empty()) onRowsFitted.Emit();
}

void DynamicElements::SortElements() {
  order_.resize(elements.size());
  std::iota(order_.begin(), order_.end(), 0);
  // Stable, so elements that begin at the same place stay in the order in which they were added.
  std::ranges::stable_sort(order_, {}, [this](int index) { return elements[size_t(index)].rect.Min()[mainAxis_]; });
  reach_.clear();
  for (const int index : order_) {
    const float end = elements[size_t(index)].rect.Max()[mainAxis_];
    // The furthest end so far, not that of the element itself: ends at 500, 150 and 250 are noted
    // as 500, 500, 500. As it never falls, NoteStand can search it by halves.
    reach_.push_back(reach_.empty() ? end : std::max(end, reach_.back()));
  }
}

// From the last one that begins before the end of the part, back to where nothing reaches into it any more.
void DynamicElements::FindSeen(const Rect& part, int round, Instances& found) const {
  auto beginOf = [this](int index) { return elements[size_t(index)].rect.Min()[mainAxis_]; };
  const auto last = std::ranges::upper_bound(order_, part.Max()[mainAxis_], {}, beginOf);
  // In a view from 300 to 400 this passes the short elements that end at 250 and 150 and still
  // comes to the long one from 0 to 500, since the reach noted for them is 500 too. By their own
  // ends it would stop too early.
  for (size_t i = size_t(last - order_.begin()); i-- > 0 && reach_[i] >= part.Min()[mainAxis_];) {
    const Rect& rect = elements[size_t(order_[i])].rect;
    // The reach only says that something up to here may be seen, so each one is checked on both
    // axes. Touching edges count as seen. The null entry is filled by UpdateView.
    const bool isSeen = all(lessThanEqual(rect.Min(), part.Max())) && all(lessThanEqual(part.Min(), rect.Max()));
    if (isSeen) found[{round, order_[i]}] = nullptr;
  }
}

DynamicElements::Instances DynamicElements::FindSeen() const {
  Instances found;
  const Rect view = elementViewRect();
  if (!loopAxis_) {
    FindSeen(view, 0, found);
    return found;
  }
  const engine::Axis axis = *loopAxis_;
  const float length = contentSize_[axis];
  const int last = int(std::floor(view.Max()[axis] / length));
  for (int round = int(std::floor(view.Min()[axis] / length)); round <= last; round++) {
    Vector2 min = view.Min(), max = view.Max();
    // Cuts the view into parts of single rounds. With a length of 300, a view from 250 to 650
    // gives 250 to 300 in round 0, 0 to 300 in round 1 and 0 to 50 in round 2. A view that ends
    // exactly at 300 leaves round 1 empty, and it is skipped.
    min[axis] = std::max(min[axis] - float(round) * length, 0.0f);
    max[axis] = std::min(max[axis] - float(round) * length, length);
    if (max[axis] > min[axis]) FindSeen(Rect::FromMinMax(min, max), round, found);
  }
  return found;
}

void DynamicElements::UpdateView() {
  // Lowered first, so that what marks the view during the refreshes below leads to another pass.
  needUpdateView_ = false;
  Instances left = std::exchange(instances_, FindSeen());
  std::vector<Place> entered;
  for (auto& [place, instance] : instances_) {
    // What is still seen keeps its instance, without a new setup or refresh. A place that got no
    // instance last time counts as entered and is tried again.
    const auto kept = left.extract(place);
    if (kept) instance = kept.mapped();
    if (!instance) entered.push_back(place);
  }
  for (const Place& place : entered) {
    if (instances_.contains(place)) ShowElement(place, left); // a refresh may lay out the view anew
  }
  for (const auto& [place, instance] : left) {
    if (instance) ReleaseInstance(place.index, *instance);
  }
}

Vector2 DynamicElements::OffsetOf(const Place& place) const {
  Vector2 offset{0};
  // In a content 300 long, round 2 is shown 600 further on.
  if (loopAxis_) offset[*loopAxis_] = contentSize_[*loopAxis_] * float(place.round);
  return offset;
}

// An instance that has just left the view is the first choice.
void DynamicElements::ShowElement(const Place& place, Instances& left) {
  const int model = elements[size_t(place.index)].modelIndex;
  const auto leaving =
      std::ranges::find_if(left, [model](const auto& one) { return one.second && one.second->modelIndex == model; });
  engine::Ref<DynamicElementBase> instance;
  if (leaving != left.end()) {
    // Handed on without ReleaseInstance, so Setup and Refresh have to replace everything that the
    // former element left in it.
    instance = leaving->second;
    left.erase(leaving);
  } else {
    instance = GetInstance(model);
  }
  if (!instance) return;
  instance->modelIndex = model;
  // Entered before Setup and Refresh, which can then find it among the instances.
  instances_[place] = instance;
  instance->Setup(*this, place.index, OffsetOf(place));
  RefreshInstance(place.index, *instance);
}

DynamicElementBase* DynamicElements::GetInstance(int modelIndex) {
  // With a listener neither the pool nor the templates are used; ReleaseInstance gives its
  // instances back to it in the same way.
  if (elementInstanceListener) return elementInstanceListener->GetDynamicElementInstance(*this, modelIndex);
  auto& idle = idle_[modelIndex];
  // Instances may have been destroyed while they were idle.
  std::erase(idle, nullptr);
  DynamicElementBase* instance = nullptr;
  if (!idle.empty()) {
    instance = idle.back().Get();
    idle.pop_back();
  } else if (const auto* model = ModelOf(modelIndex)) {
    instance = SceneObject::Clone(model->Object(), &content->Object()).Get<DynamicElementBase>();
  }
  // An idle one may have been switched off, and a template may be inactive when it is cloned.
  if (instance) instance->Object().SetActive(true);
  return instance;
}

void DynamicElements::ReleaseInstance(int elementIndex, DynamicElementBase& instance) {
  engine::RunCaught(instance.MyClass().name, [&] {
    if (elementReleaseListener) {
      elementReleaseListener->ReleaseDynamicElement(*this, elementIndex, instance);
    } else {
      instance.Release(*this, elementIndex);
    }
  });
  if (elementInstanceListener) {
    return elementInstanceListener->ReleaseDynamicElementInstance(*this, instance.modelIndex, instance);
  }
  // Filed under the template that ShowElement noted in the instance, which is where GetInstance
  // looks.
  idle_[instance.modelIndex].push_back(&instance);
  if (isCacheWithDisabled) {
    instance.Object().SetActive(false);
  } else {
    instance.Object().SetLocalPosition(outOfSight);
  }
}

void DynamicElements::RefreshInstance(int elementIndex, DynamicElementBase& instance) {
  Element& element = elements[size_t(elementIndex)];
  engine::RunCaught(instance.MyClass().name, [&] {
    if (elementRefreshListener) {
      elementRefreshListener->RefreshDynamicElement(*this, elementIndex, instance, element);
    } else {
      instance.Refresh(*this, elementIndex, element);
    }
  });
}

void DynamicElements::RefreshAllInstance() {
  // Walks a copy, because a refresh may lay out the view anew; places that are gone by then are
  // passed over.
  for (const auto& [place, instance] : Instances(instances_)) {
    if (instance && instances_.contains(place)) RefreshInstance(place.index, *instance);
  }
}

// Going to an element.

void DynamicElements::SetFocus(int elementIndex, float time, const Vector2& offsetRatio) {
  const bool isThere = elementIndex >= 0 && elementIndex < int(elements.size());
  SetFocus(isThere ? elements[size_t(elementIndex)].rect : Rect(), time, offsetRatio);
}

void DynamicElements::SetFocus(const Rect& rect, float time, const Vector2& offsetRatio) {
  const Vector2 view = viewportSize();
  Vector2 target = rect.Center() - rect.Size() * offsetRatio;
  for (const int axis : {AxisX, AxisY}) {
    if (!(axis == AxisX ? horizontal : vertical)) {
      target[axis] = 0;
      continue;
    }
    const float start = rect.Min()[axis], end = rect.Max()[axis];
    const bool startsBefore = start < target[axis];
    const bool endsBehind = end > target[axis] + view[axis];
    // If just one end sticks out, the view moves to that end. For an element from 300 to 350, a
    // view of 100 and a ratio of 0, the target is the centre, 325; the start lies before it, so it
    // becomes 300. With a ratio of 1 it is 275, where the element fits, and stays.
    if (startsBefore != endsBehind) target[axis] = startsBefore ? start : end - view[axis];
  }
  const engine::Axis bounded = horizontal ? AxisX : AxisY;
  if (!loopAxis_) target[bounded] = std::clamp(target[bounded], 0.0f, ScrollLimit()[bounded]);
  SetFocus(target, time);
}

void DynamicElements::SetFocus(const Vector2& pos, float time) {
  if (!content) return;
  // The limits of the view shall not pull against the glide; EndFocus restores them. The glide
  // advances in the late frame, once no finger drags and the view is slow enough.
  movementType = engine::MovementType::Unrestricted;
  focus_.emplace(elementViewPosition(), pos, time);
}

void DynamicElements::EndFocus() {
  focus_.reset();
  movementType = loopAxis_ ? engine::MovementType::Unrestricted : initMovementType_;
}

void DynamicElements::ResetScroll() {
  if (!content) return;
  StopMovement();
  EndFocus();
  SetViewPosition({0, 0});
  SetViewDirty();
}

Vector2 DynamicElements::ScrollLimit() const {
  // 0 for a content smaller than the view, which keeps the range valid for the clamps that use it.
  return max(contentSize_ - viewportSize(), Vector2(0));
}

void DynamicElements::AdvanceFocus() {
  if (!focus_ || !focus_->Update(engine::Clock::Current().UnscaledFrameTime())) return;
  SetViewPosition(focus_->value());
  if (!focus_->isInterpolating()) EndFocus();
  SetViewDirty();
}

void DynamicElements::CheckSnap() {
  if (focus_ || !elementSnapCheckListener) return;
  if (velocity != Vector2(0) && !loopAxis_) {
    Vector2 position = elementViewPosition();
    const engine::Axis axis = horizontal ? AxisX : AxisY;
    position[axis] = std::clamp(position[axis], 0.0f, ScrollLimit()[axis]);
    SetViewPosition(position);
  }
  const Vector2 position = elementViewPosition();
  // Compared in whole units: 120.3 and 119.8 both give 120, and the listener is told once.
  const Vector2 whole{std::nearbyint(position.x), std::nearbyint(position.y)};
  if (lastCheckSnapPos_ == whole) return;
  lastCheckSnapPos_ = whole;
  elementSnapCheckListener->SnapCheckDynamicElements(*this);
}

void DynamicElements::ComeRound() {
  if (!loopAxis_ || isDragging_) return;
  const engine::Axis axis = *loopAxis_;
  const float length = content->SizeDelta()[axis]; // whole rounds
  Vector2 position = elementViewPosition();
  if (position[axis] >= 0 && position[axis] < length) return;
  // Whole rounds look alike, so the jump is not seen: with a length of 1200, -30 becomes 1170. It
  // moves by one length in a frame.
  position[axis] += position[axis] < 0 ? length : -length;
  SetViewPosition(position);
  SetViewDirty();
}

void DynamicElements::NoteStand() {
  const Vector2 position = elementViewPosition();
  if (stand_.index >= 0 && stand_.position == position) return;
  stand_ = {.position = position};
  // Where the running maximum first passes the position, it has just grown, so this element itself
  // reaches into the view.
  const auto first = std::ranges::upper_bound(reach_, position[mainAxis_]);
  if (first == reach_.end()) return;
  stand_.index = order_[size_t(first - reach_.begin())];
  stand_.beyond = position - elements[size_t(stand_.index)].rect.Min();
}

void DynamicElements::OnViewResized() {
  FitRows();
  const bool isMoved = elementViewPosition() != stand_.position; // its owner has found the new place
  const bool isThere = stand_.index >= 0 && stand_.index < int(elements.size());
  if (isMoved || !isThere || loopAxis_ || isDragging_ || focus_) return;
  // If the view began 30 behind an element at 500 and that now lies at 620, the view goes to 650,
  // as far as it can scroll.
  const Vector2 wanted = elements[size_t(stand_.index)].rect.Min() + stand_.beyond;
  for (const int axis : {AxisX, AxisY}) {
    if (axis == AxisX ? horizontal : vertical) {
      stand_.position[axis] = std::clamp(wanted[axis], 0.0f, ScrollLimit()[axis]);
    }
  }
  SetViewPosition(stand_.position);
  SetViewDirty();
}

void DynamicElements::OnLateFrame() {
  ScrollRectEx::OnLateFrame();
  // A listener or a refresh may call UpdateImmediate while this update is still running.
  if (isUpdating_ || !content) return;
  const engine::ScopedValue updating(isUpdating_, true);
  if (HasLostPress()) EndDrag();
  FitRows();
  if (!isDragging_ && glm::length(velocity) < scrollStopThreshold * screenRate) {
    // Before StopMovement, because it looks at the velocity. A focus that the listener sets here
    // advances in the same frame.
    CheckSnap();
    StopMovement();
    AdvanceFocus();
  }
  ComeRound();
  // After everything that moves the view in this frame, so that the place it notes is the final
  // one.
  NoteStand();
  if (needUpdateView_) UpdateView();
}

// Touches.

void DynamicElements::StartDrag(bool isDetachFocus) {
  isDragging_ = true;
  if (isDetachFocus) EndFocus();
}

void DynamicElements::OnInitializePotentialDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnInitializePotentialDrag(pointer);
  // A touch that may still become a tap leaves the focus in place, though it waits; OnBeginDrag
  // ends it.
  StartDrag(false);
}

void DynamicElements::OnBeginDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnBeginDrag(pointer);
  if (IsDragging()) StartDrag(true); // else the view around it took the finger
}

void DynamicElements::OnEndDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnEndDrag(pointer);
  EndDrag();
}

// A button on an element was pressed: the touch is over, and the event goes on to the page.
void DynamicElements::OnReceive(PageEvent& ev) {
  EndDrag();
  PageEvent::Resend(Object(), ev, receiver_);
}
