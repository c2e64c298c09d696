/*
 * Shows a list of cells of one size with a limited set of rows, which are bound to other cells as
 * the list scrolls. Building lays out the grid and then makes or drops rows to match it; rows may
 * arrive over several frames, and while requests are open nothing is bound by scrolling or
 * snapped. The late frame completes a build, and after that advances a focus or looks for a cell
 * to stop at. Scrolling finds the lines in view on each axis, binds the rows of those that came
 * in, and then shows or hides the rows. The content's place is the negative of the cell place at
 * the view's corner.
 */
#include "ui/lists/DynamicList.h"

#include "core/objects/InstantiateManager.h"
#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "settings/FeatureSettings.h"
#include "ui/root/Blocker.h"

using engine::Axis;
using engine::AxisX;
using engine::AxisY;
using engine::SceneObject;
using engine::Vector2;

DESCRIPTION_OF(DynamicList::DynamicListSettings, itemTemplate, itemCount, fixedCount, direction, constraintCount,
               fillsWidth, useInstantiateManager, instantiateWeight, initializeOnStart, useCustomItemSize, customSize,
               isRepositionWhenInitialize)
COMPONENT_FIELDS(DynamicList, settings, focusTime, isSnap, snapType, scrollStopThreshold, snapTime,
                 scrollDirectionRatio, isLoop)

void DynamicList::Needs(engine::TemplateNeeds& needs) {
  ScrollRectEx::Needs(needs);
  if (!settings.itemTemplate) settings.itemTemplate = &needs.Child("item");
  settings.itemTemplate->GetOrAdd<engine::RectTransform>();
}

// Building.

void DynamicList::OnCreated() {
  ScrollRectEx::OnCreated();
  if (!content) return;
  // Places are measured from the upper left corner of the view.
  if (viewport) viewport->SetPivot({0, 1});
  content->SetAnchors({0, 1}, {0, 1});
  content->SetPivot({0, 1});
  content->SetSizeDelta(grid_.ContentSize()); // below a hidden tab it is filled before it is first shown
  if (auto* blocker = viewport ? viewport->Get<Blocker>() : nullptr) blocker->SetColor({0, 0, 0, 0});
}

void DynamicList::OnFirstFrame() {
  ScrollRectEx::OnFirstFrame();
  if (settings.initializeOnStart) Initialize();
}

void DynamicList::Initialize() {
  // Stays set until the late frame has finished the build, even if another build without it comes
  // in between.
  startsOver_ |= settings.isRepositionWhenInitialize;
  Rebuild();
}

void DynamicList::Rebuild() {
  if (requestCount_ > 0) {
    // Further calls during the wait join the one that is already waiting.
    if (!waitRequest_) waitRequest_ = StartTask(WaitRequestInitialize());
    return;
  }
  if (!content) return;
  if (isLoop) movementType = engine::MovementType::Unrestricted;
  isInitializeUpdate_ = true;
  // With no rows there is no place worth keeping, so a first fill begins at the start.
  startsOver_ |= itemList_.empty();
  scrolled_ = onValueChanged.Connect({this, [this](const Vector2&) { OnScrolled(); }});
  FollowScrollbars({this, [this] { StartDrag(true); }}, {this, &DynamicList::EndDrag});
  if (settings.itemTemplate && settings.itemTemplate->Get<engine::RectTransform>()) InitializeList();
}

engine::Task<> DynamicList::WaitRequestInitialize() {
  co_await engine::Until([this] { return requestCount_ == 0; });
  // Cleared before the rebuild, or a later Rebuild would take this wait for one that is still
  // going on.
  waitRequest_ = {};
  Rebuild();
}

void DynamicList::FitColumns() {
  const Vector2 least = settings.itemTemplate->Get<engine::RectTransform>()->SizeDelta();
  const auto* bar = verticalScrollbar ? verticalScrollbar->Get<engine::RectTransform>() : nullptr;
  const float width = GetViewSize().x - (bar ? bar->SizeDelta().x + verticalScrollbarSpacing : 0);
  // The template's width is the least a column may have. With 1000 to fill and a template of 300
  // there are 3 columns of 333.3; with only 200 there is still one, 200 wide. The inner max keeps
  // a template without width from dividing by 0.
  settings.constraintCount = std::max(1, int(width / std::max(least.x, 1.0f)));
  settings.SetCustomItemSize(width / float(settings.constraintCount), least.y);
}

void DynamicList::InitializeList() {
  // The late frame compares the view with this size to see whether it has to be fitted again.
  fittedTo_ = GetViewSize();
  // Before the grid is described, since it sets the column count and the cell size that are read
  // below.
  if (settings.fillsWidth) FitColumns();
  ListGrid::Wanted wanted{.itemCount = settings.itemCount,
                          .direction = settings.direction,
                          .constraintCount = settings.constraintCount,
                          .cellSize = settings.useCustomItemSize
                                          ? settings.customSize
                                          : settings.itemTemplate->Get<engine::RectTransform>()->SizeDelta(),
                          .isLoop = isLoop,
                          .scrollAxis = horizontal ? AxisX : AxisY};
  // Without a DynamicListItemBase in the template there is nothing to bind, and the list counts as
  // empty.
  const bool hasRows = settings.itemTemplate->GetBelow<DynamicListItemBase>(true);
  if (!hasRows) wanted.itemCount = 0;
  // Has to be compared before the grid is replaced below.
  const bool isResized = wanted.cellSize != grid_.cellSize;
  wanted.viewSize = GetViewSize();
  // Built twice: FitViewport needs the cell counts of a first grid to tell which bars take room,
  // and the second grid is made for what is left of the view.
  grid_ = ListGrid(wanted);
  wanted.viewSize = FitViewport(wanted.cellSize);
  grid_ = ListGrid(wanted);
  if (SceneObject* empty = Object().FindChild("go_NoRows")) empty->SetActive(grid_.itemCount <= settings.fixedCount);
  if (grid_.itemCount == 0) {
    content->SetSizeDelta({0, 0});
    scrollableSize_ = {0, 0};
    return DestroyList();
  }
  if (isResized) {
    for (const auto& item : itemList_) {
      if (item) item->Get<engine::RectTransform>()->SetSizeDelta(grid_.cellSize);
    }
  }
  // Starts with fresh entries for the new grid, so nothing that was noted about the former lines
  // carries over.
  for (int axis : {AxisX, AxisY}) lines_[axis].assign(isLoop ? grid_.loop[axis] : grid_.real[axis], {});
  content->SetSizeDelta(grid_.ContentSize());
  // How far the list can be scrolled: cells of 1000 in a view of 400 leave 600. It is 0 when
  // everything fits.
  scrollableSize_ = max(grid_.ContentSize() - wanted.viewSize - RoomOfHidingBars(), Vector2(0));
  CreateListItem();
}

// The view has another size than before, and shows what it would if it always had had this one.
void DynamicList::FitView() {
  const bool wasGoing = focus_.has_value();
  // Before InitializeList, because the stand is worked out with the cells of the old grid.
  Stand stand = FindStand();
  ForgetFocus(); // its end is told when all has its new place
  InitializeList();
  // The first cell keeps its distance to the view's corner. With the content at 530 and the cell's
  // place at -500, it is 30 beyond; if the new grid puts that cell at -600, the content goes to
  // 630.
  SetContentPlace(stand.isTail ? -TailPlaceOf(stand.index) : stand.beyond - grid_.PlaceOf(stand.index));
  if (!isLoop) KeepScroll();
  stand.place = ContentPlace();
  stand_ = stand;
  // Differs from any real place, so the late frame calls OnScrolled until the rows are there and
  // it has run through.
  shownPlace_ = Vector2(INFINITY); // rows may still be to come
  if (wasGoing) OnStop();
}

// The last one holds until it is moved.
DynamicList::Stand DynamicList::FindStand() const {
  // During a focus the place it goes to counts, not the one it is just passing.
  const Vector2 place = focus_ ? focus_->targetPos : ContentPlace();
  // As long as the content has not moved, the same cell is held through several resizes, so that
  // rounding and limits don't add up.
  if (stand_ && stand_->place == place) return *stand_;
  const int first = GetContentItemIndex(-place);
  return {.index = first, .beyond = place + grid_.PlaceOf(first), .place = place};
}

Vector2 DynamicList::GetViewSize() const {
  return Get<engine::RectTransform>()->Size();
}

// Bars take their room from the view only where the cells don't fit.
Vector2 DynamicList::FitViewport(const Vector2& cellSize) {
  Vector2 room{0};
  const Vector2 own = GetViewSize();
  const Vector2 needed = cellSize * Vector2(grid_.real[AxisX], grid_.real[AxisY]);
  if (own.x < needed.x && verticalScrollbar) {
    // The bar needs its own width and the spacing; the same is done with the height below.
    room.x = verticalScrollbar->Get<engine::RectTransform>()->SizeDelta().x + verticalScrollbarSpacing;
  }
  if (own.y < needed.y && horizontalScrollbar) {
    room.y = horizontalScrollbar->Get<engine::RectTransform>()->SizeDelta().y + horizontalScrollbarSpacing;
  }
  if (!viewport) return own;
  viewport->SetAnchors({0, 0}, {1, 1});
  // The viewport is stretched over the view and made smaller by the room of the bars.
  viewport->SetSizeDelta(-room);
  viewport->SetAnchoredPosition({0, 0});
  return own - room;
}

// What a bar that hides itself gives back to the view when everything fits.
Vector2 DynamicList::RoomOfHidingBars() const {
  using enum engine::ScrollbarVisibility;
  const Vector2 own = GetViewSize();
  auto roomOf = [&](const engine::Scrollbar* bar, engine::ScrollbarVisibility visibility, float spacing, Axis axis) {
    if (!bar || visibility != AutoHideAndExpandViewport || grid_.virtuals[axis] > grid_.shown[axis]) return 0.0f;
    // The thickness of the bar lies across the axis it scrolls: for the vertical one it is the
    // width.
    const float room = bar->Get<engine::RectTransform>()->SizeDelta()[1 - axis] + spacing;
    return grid_.cellSize[axis] * float(grid_.virtuals[axis]) <= own[axis] - room ? room : 0.0f;
  };
  return {roomOf(verticalScrollbar.Get(), verticalScrollbarVisibility, verticalScrollbarSpacing, AxisY),
          roomOf(horizontalScrollbar.Get(), horizontalScrollbarVisibility, horizontalScrollbarSpacing, AxisX)};
}

// Rows.

void DynamicList::CreateListItem() {
  // Rows that were destroyed elsewhere are dropped first, so that the counts below are those of
  // living rows.
  std::erase_if(itemList_, [](const auto& item) { return !item; });
  for (int i = 0; i < int(itemList_.size()) && i < grid_.virtualItemCount; i++) {
    const ListCell cell = grid_.CellOfItem(i);
    // Only the indices are set here; the contents follow when the lines are shown.
    itemList_[i]->SetIndex(grid_.IndexOfCell(cell), cell[0], cell[1]);
  }
  if (int(itemList_.size()) < grid_.virtualItemCount) {
    const int first = int(itemList_.size());
    // Set for all of them before the first is made, since a row cloned at once already counts it
    // down within the loop.
    requestCount_ = grid_.virtualItemCount - first;
    for (int i = first; i < grid_.virtualItemCount; i++) CreateItem(i);
    return; // the late step goes on when they are there
  }
  while (int(itemList_.size()) > grid_.virtualItemCount) {
    itemList_.back()->Object().SetActive(false); // it is there until the frame ends, but has no place any more
    engine::Destroy(&itemList_.back()->Object());
    itemList_.pop_back();
  }
  // The grid may have changed under the focus, so it is not carried on.
  EndFocus();
  if (!startsOver_) KeepScroll();
  UpdateShowItem(startsOver_);
}

void DynamicList::CreateItem(int item) {
  if (!settings.useInstantiateManager || !InstantiateManager::isValid()) {
    return CreateItemInitialize(&SceneObject::Clone(*settings.itemTemplate, &content->Object()), item);
  }
  if (!requestMaster_) {
    requestMaster_ = &SceneObject::Create("instantiateRequestMaster", &Object());
    // The requests are bound to this object, so destroying it in DestroyList drops those still
    // open.
    requestMaster_->SetActive(false);
  }
  InstantiateManager::Request(
      requestMaster_, settings.itemTemplate,
      {this, [this, item] { CreateItemInitialize(InstantiateManager::current->instantiatedSceneObject.Get(), item); }},
      &content->Object(), Object().Layer(), settings.instantiateWeight);
}

void DynamicList::CreateItemInitialize(SceneObject* instance, int item) {
  // Counted down even if no row came of it, or the list would wait for it for good.
  requestCount_--;
  auto* row = instance ? instance->GetBelow<DynamicListItemBase>(true) : nullptr;
  if (!row) return;
  instance->SetName("item" + std::to_string(item));
  instance->SetLocalScale({1, 1, 1});
  if (settings.useCustomItemSize) instance->Get<engine::RectTransform>()->SetSizeDelta(settings.customSize);
  const ListCell cell = grid_.CellOfItem(item);
  const int index = grid_.IndexOfCell(cell);
  OnCreateItemCallback(*row, index, cell[0], cell[1]);
  Bind(*row, cell, index);
  // Hidden until ShowItems finds its cell in view.
  row->SetActive(false);
  // The position in itemList_ is the row's slot in the grid; MoveListItem looks it up there.
  itemList_.push_back(row);
}

// The player stays where the list is, as far as it still reaches.
void DynamicList::KeepScroll() {
  const Vector2 place = ContentPlace();
  // Only the far ends are limited: if the list can now scroll 200 instead of 600, a place of 450
  // becomes 200. Along x places are negative, hence the max.
  SetContentPlace({std::max(place.x, -scrollableSize_.x), std::min(place.y, scrollableSize_.y)});
}

void DynamicList::DestroyList() {
  for (const auto& item : itemList_) {
    if (item) engine::Destroy(&item->Object());
  }
  itemList_.clear();
  for (auto& lines : lines_) lines.clear();
  velocity = {0, 0};
  // Forgotten rather than ended, so that OnStop isn't called for a list that is going away.
  ForgetFocus();
  if (requestCount_ > 0) engine::DestroyNow(requestMaster_.Get()); // and with it what it waits for
  requestCount_ = 0;
  stand_.reset();
  if (content) SetContentPlace({0, 0});
}

void DynamicList::Bind(DynamicListItemBase& item, const ListCell& cell, int index) {
  engine::RunCaught(item.MyClass().name, [&] {
    item.BaseUpdate(index, cell[0], cell[1]);
    // The last line may have cells without an item: with 10 items in 3 columns, those of index 10
    // and 11 get their index but no contents, and ShowItems hides them.
    if (index < grid_.itemCount) item.UpdateItem(index, cell[0], cell[1]);
  });
}

void DynamicList::UpdateAllItem(bool forceUpdateHideItem) {
  for (size_t i = 0; i < itemList_.size(); i++) { // a row may fill the list anew
    const auto item = itemList_[i];
    // Hidden rows are passed over unless asked for; they are bound anyway when their line comes
    // into view.
    if (!item || !(forceUpdateHideItem || item->Object().IsActive())) continue;
    Bind(*item, {item->xIndex, item->yIndex}, item->nowIndex);
  }
}

// What is in view.

Vector2 DynamicList::ContentPlace() const {
  return content->AnchoredPosition();
}

void DynamicList::SetContentPlace(const Vector2& place) {
  content->SetAnchoredPosition(place);
}

void DynamicList::ResetScroll() {
  if (content) SetContentPlace({0, 0});
  velocity = {0, 0};
  ForgetFocus(); // it would lead back to where it was going
  stand_.reset();
}

void DynamicList::UpdateShowItem(bool isScrollInit) {
  const auto [index, isTail] = std::exchange(initializeFocus_, {});
  if (isScrollInit) {
    ResetScroll();
    // Index 0 is where ResetScroll has already put the list.
    if (index >= 1) GoTo(index, isTail, true);
  }
  velocity = {0, 0};
  // Called directly, so the rows are right at once instead of waiting for the view to tell of a
  // move.
  OnScrolled();
}

void DynamicList::OnScrolled() {
  // With rows still to come, the slots in itemList_ are incomplete; the late frame comes back to
  // it.
  if (requestCount_ > 0 || itemList_.empty()) return;
  shownPlace_ = ContentPlace();
  // Both axes are looked at before the results are combined, since each call also updates the
  // state of its lines.
  const bool isColumnNew = ShowLines(AxisX);
  const bool isRowNew = ShowLines(AxisY);
  if (isColumnNew || isRowNew) ShowItems();
}

// Finds the columns or rows in view and binds those that have come into it; tells whether there were any.
bool DynamicList::ShowLines(Axis axis) {
  const Vector2 place = ContentPlace();
  const Vector2 viewSize = viewport ? viewport->Size() : GetViewSize();
  const float length = grid_.ContentSize()[axis];
  const float cell = grid_.cellSize[axis];
  float start = axis == AxisX ? -place.x : place.y;
  const bool isRound = isLoop && grid_.scrollAxis == axis && length > 0;
  // How often the list has come round. With a length of 1000 and a start of 2350 it is 2, and the
  // start within the round is 350. Before the beginning it is negative, as floor rounds down.
  const int rounds = isRound ? int(std::floor(start / length)) : 0;
  start -= float(rounds) * length;

  bool isNew = false;
  for (int i = 0; i < int(lines_[axis].size()); i++) {
    VisibleInfo& line = lines_[axis][i];
    auto isSeen = [&](int round) {
      const float min = cell * float(i) + float(round) * length;
      return start < min + cell && min < start + viewSize[axis];
    };
    int round = rounds;
    bool isVisible = isSeen(0);
    if (!isVisible && isRound && isSeen(1)) {
      isVisible = true;
      round++;
    }
    // A line that stayed visible but changed its round shows other cells and is bound again.
    const bool isBoundElsewhere = line.loopCount != round;
    const bool wasVisible = std::exchange(line.isVisible, isVisible);
    line.loopCount = round;
    if (!isVisible || (wasVisible && !isBoundElsewhere)) {
      // A line that went out of view also counts as a change, because ShowItems has to hide its
      // rows.
      isNew |= wasVisible != isVisible;
      continue;
    }
    MoveListItem(axis, i + round * int(lines_[axis].size()));
    isNew = true;
  }
  return isNew;
}

// Binds the rows of one column or row of cells to it; they keep their other coordinate.
void DynamicList::MoveListItem(Axis axis, int line) {
  const int other = 1 - axis;
  ListCell slot;
  slot[axis] = ListGrid::Remainder(line, grid_.virtuals[axis]);
  for (slot[other] = 0; slot[other] < grid_.virtuals[other]; slot[other]++) {
    const size_t i = size_t(grid_.ItemOfCell(slot));
    if (i >= itemList_.size() || !itemList_[i]) continue;
    DynamicListItemBase& item = *itemList_[i];
    ListCell cell{item.xIndex, item.yIndex};
    // The full line number is kept, so that ShowItems can tell the rounds apart.
    cell[axis] = line;
    Bind(item, cell, grid_.IndexOfCell(cell));
  }
}

void DynamicList::ShowItems() {
  auto isSeen = [&](Axis axis, int line) {
    const auto& lines = lines_[axis];
    const int count = int(lines.size());
    const int round = ListGrid::Floor(line, count);
    const VisibleInfo& info = lines[size_t(ListGrid::Remainder(line, count))];
    return info.isVisible && (!isLoop || grid_.scrollAxis != axis || info.loopCount == round);
  };
  for (const auto& item : itemList_) {
    if (!item) continue;
    // Without a loop there may be rows for lines beyond the real ones.
    const bool isWithin = isLoop || (item->xIndex < grid_.real[0] && item->yIndex < grid_.real[1]);
    item->SetActive(isWithin && item->nowIndex < grid_.itemCount && isSeen(AxisX, item->xIndex) &&
                    isSeen(AxisY, item->yIndex));
  }
}

// Places.

int DynamicList::GetContentItemIndex(const Vector2& point) const {
  ListCell cell;
  return grid_.IndexAt(point, cell);
}

Vector2 DynamicList::GetContentItemPosition(int index, bool isLimitListSize) const {
  const Vector2 place = grid_.PlaceOf(index);
  if (!isLimitListSize) return place;
  // Near the end a cell can't come to the view's corner: with 600 to scroll, a cell at -900 gives
  // -600.
  return {std::min(place.x, scrollableSize_.x), std::max(place.y, -scrollableSize_.y)};
}

int DynamicList::GetShowCenterIndex(float adjustX, float adjustY, bool isClamp) const {
  const Vector2 half = GetViewSize() / 2.0f;
  // The middle of the view in the content's coordinates, where down is negative: a view 400 by 800
  // with the content at y 500 gives the point (200, -900).
  const int index = GetContentItemIndex(Vector2(half.x + adjustX, adjustY - half.y) - ContentPlace());
  if (!isClamp || grid_.itemCount == 0) return index;
  return isLoop ? ListGrid::Remainder(index, grid_.itemCount) : std::clamp(index, 0, grid_.itemCount - 1);
}

int DynamicList::GetLoopCount() const {
  const float length = grid_.ContentSize()[grid_.scrollAxis];
  if (!isLoop || length <= 0) return 0;
  const Vector2 place = ContentPlace();
  // Counts whole rounds from the start: with a length of 1000, 2350 is 2 and -50 is -1.
  return int(std::floor((grid_.scrollAxis == AxisX ? -place.x : place.y) / length));
}

// Going to a cell.

void DynamicList::FocusIndex(int index, bool isImmediate) {
  if (!isLoop) index = std::clamp(index, 0, std::max(0, grid_.itemCount - 1));
  if (isInitializeUpdate_) {
    // While a build is unfinished the wish is only noted; UpdateShowItem takes it up when the list
    // starts over.
    initializeFocus_ = {index};
    return;
  }
  GoTo(index, false, isImmediate);
}

void DynamicList::FocusIndexTail(int index, bool isImmediate) {
  if (isInitializeUpdate_) {
    initializeFocus_ = {index, true};
    return;
  }
  GoTo(index, true, isImmediate);
}

Vector2 DynamicList::TailPlaceOf(int index) const {
  Vector2 place = GetContentItemPosition(index, false);
  const Vector2 cell = grid_.cellSize;
  if (grid_.itemCount > 0 && settings.direction == Direction::TopToBottom) {
    // Moves back until the far edge of the view falls between two cells. With cells of 100, a view
    // of 450 and 550 to scroll, fmod gives 50, so a cell at 300 leads to 250 and the view ends at
    // 700.
    place.x = std::max(place.x - (cell.x - std::fmod(scrollableSize_.x, cell.x)), 0.0f);
  } else if (grid_.itemCount > 0) {
    place.y = std::min(place.y + (cell.y - std::fmod(scrollableSize_.y, cell.y)), 0.0f);
  }
  return {std::min(place.x, scrollableSize_.x), std::max(place.y, -scrollableSize_.y)};
}

void DynamicList::GoTo(int index, bool isTail, bool isImmediate) {
  if (!isImmediate && focus_) return AdvanceFocus(); // it keeps to where it is going
  const Vector2 place = -(isTail ? TailPlaceOf(index) : GetContentItemPosition(index, !isLoop));
  // FindStand returns to this cell if the view gets another size while the list rests here or is
  // on its way.
  stand_ = {.index = index, .isTail = isTail, .place = place};
  if (!isImmediate) return BeginFocus(index, place, focusTime);
  SetContentPlace(place);
  // CheckSnap leaves the list alone as long as it is at this place.
  lastSnapPoint_ = place;
  EndFocus(); // it would lead on to where it was going
}

void DynamicList::BeginFocus(int index, const Vector2& target, float seconds) {
  focus_ = FocusInfo{.index = index,
                     .endTime = seconds,
                     .startPos = ContentPlace(),
                     .targetPos = target,
                     .oldMovementType = movementType};
}

void DynamicList::AdvanceFocus() {
  focus_->time = std::min(focus_->time + engine::Clock::Current().FrameTime(), focus_->endTime);
  // Moves evenly: from 0 to 400 in 0.25 seconds it is at 160 after 0.1. Without any time it
  // arrives at once.
  const float share = focus_->endTime > 0 ? focus_->time / focus_->endTime : 1;
  SetContentPlace(focus_->startPos + (focus_->targetPos - focus_->startPos) * share);
  if (share >= 1) EndFocus();
}

void DynamicList::ForgetFocus() {
  if (focus_) movementType = focus_->oldMovementType;
  focus_.reset();
}

void DynamicList::EndFocus() {
  if (!focus_) return;
  // Before OnStop, which may then begin another focus without losing it here.
  ForgetFocus();
  OnStop();
}

void DynamicList::SuspendFocus() {
  if (focus_) focus_->isSuspend = true;
}

// By whole cells, counted from where it is going.
void DynamicList::ScrollBy(Axis axis, float notches) {
  if (isDragging_ || requestCount_ > 0 || grid_.itemCount == 0) return;
  const auto cells = float(WholeNotches(notches));
  if (cells == 0) return;
  constexpr float near = 0.01f;
  const float cell = grid_.cellSize[axis], way = axis == AxisX ? -1 : 1;
  // Counting from the target lets quick notches add up while the list is still moving.
  Vector2 target = focus_ ? focus_->targetPos : ContentPlace();
  const float before = target[axis] * way / cell;
  // From 250 with cells of 100, one notch on leads to 300 and one back to 200. The small margin
  // takes 299.999 for 300, so that a notch on leads to 400 and not to the cell it already stands
  // at.
  float place = cell * (cells + (cells > 0 ? std::floor(before + near) : std::ceil(before - near)));
  if (!isLoop) place = std::clamp(place, 0.0f, scrollableSize_[axis]);
  target[axis] = place * way;
  StopMovement();
  lastSnapPoint_ = target;
  // A snap may have set Unrestricted for its own way; the new focus must hand back the type from
  // before it.
  const auto usual = focus_ ? focus_->oldMovementType : movementType;
  BeginFocus(GetContentItemIndex(-target), target, snapTime);
  focus_->oldMovementType = usual;
}

// Stopping at whole cells.

void DynamicList::CheckSnap() {
  if (!isSnap || grid_.itemCount == 0 || focus_ || isDragging_) return;
  Vector2 place = ContentPlace();
  if (glm::distance(place, lastSnapPoint_) < 1e-5f) return;
  const float squaredSpeed = glm::dot(velocity, velocity);
  // Compared with the squared speed, so the threshold is a squared one as well.
  const float limit = scrollStopThreshold * squaredScreenRate_;
  if (snapType != SnapType::Cell && squaredSpeed > limit) return;
  // Cell doesn't wait until the list is slow: while it is still fast, it goes on to a cell ahead
  // instead of the nearest.
  if (snapType == SnapType::Forward || (snapType == SnapType::Cell && squaredSpeed >= limit)) {
    place = PushForward(place);
  }

  const Vector2 half = grid_.cellSize / 2.0f;
  // Half a cell further on, the cell under the point is the nearest one. With cells of 100 a place
  // of 260 looks at 310 and finds the one at 300, while 240 looks at 290 and finds the one at 200.
  const Vector2 point{scrollableSize_.x == 0 ? 0 : half.x - place.x, scrollableSize_.y == 0 ? 0 : -half.y - place.y};
  int index = GetContentItemIndex(point);
  if (!isLoop) index = std::max(index, 0);
  Vector2 target = -GetContentItemPosition(index, !isLoop);
  if (!isLoop) { // the ends are exact
    constexpr float near = 0.01f;
    // The end need not fall on a cell: with 530 to scroll and cells of 100, the nearest to 530 is
    // 500, and the list would be drawn back from its end.
    if (scrollableSize_.x > 0 && place.x <= near - scrollableSize_.x) target.x = -scrollableSize_.x;
    if (scrollableSize_.y > 0 && place.y >= scrollableSize_.y - near) target.y = scrollableSize_.y;
  }
  // Before the movement type is changed below, since it notes the one to go back to.
  BeginFocus(index, target, snapTime);
  lastSnapPoint_ = target;
  StopMovement();
  movementType = engine::MovementType::Unrestricted; // until it has arrived
}

Vector2 DynamicList::PushForward(Vector2 place) const {
  const Vector2 speed = abs(velocity);
  for (int axis : {AxisX, AxisY}) {
    const float other = speed[1 - axis];
    // A slanted swipe pushes along the faster axis, and along the other too if that is fast enough
    // for scrollDirectionRatio.
    const bool isMain = speed[axis] > other || speed[axis] > scrollDirectionRatio * other;
    if (scrollableSize_[axis] == 0 || velocity[axis] == 0 || !isMain) continue;
    // Half a cell in the direction of movement: from 210 with cells of 100 it becomes 260, which
    // CheckSnap takes to 300 instead of back to 200.
    place[axis] += std::copysign(grid_.cellSize[axis] / 2, velocity[axis]);
  }
  return place;
}

void DynamicList::OnLateFrame() {
  if (HasLostPress() && isDragging_) EndDrag();
  const bool isBuilt = grid_.itemCount > 0 && requestCount_ == 0 && !isInitializeUpdate_;
  if (isBuilt && fittedTo_ != GetViewSize()) FitView();
  // Asked again, because FitView may have requested more rows.
  if (requestCount_ == 0 && !isInitializeUpdate_ && grid_.itemCount > 0) {
    // A finger holds the focus where it is; once lifted, it goes on from there.
    if (focus_ && focus_->isSuspend && isDragging_) return;
    if (focus_) {
      focus_->isSuspend = false;
      AdvanceFocus();
    } else {
      CheckSnap();
    }
  }
  ScrollRectEx::OnLateFrame();
  // The mark stays set while rows are still to come, so the build is completed in the first late
  // frame that has them all.
  if (requestCount_ == 0 && std::exchange(isInitializeUpdate_, false)) {
    UpdateShowItem(std::exchange(startsOver_, false));
    // The view got another size while its rows were made: it is fitted anew, even when it has the former one again.
    if (fittedTo_ != GetViewSize()) fittedTo_ = Vector2(INFINITY);
    OnInitialized();
  } else if (grid_.itemCount > 0 && ContentPlace() != shownPlace_) {
    OnScrolled(); // back where the view last told of it
  }
}

// Touches.

void DynamicList::TellStop() {
  // With snapping the list is still to move to a cell, and the end of that focus calls OnStop.
  if (!isSnap) OnStop();
}

void DynamicList::StartDrag(bool isDetachFocus) {
  isDragging_ = true;
  // A press only suspends the focus, as it may turn out to be a tap; a real drag ends it.
  isDetachFocus ? EndFocus() : SuspendFocus();
}

void DynamicList::EndDrag() {
  isDragging_ = IsDragging(); // by another finger
  TellStop();
}

void DynamicList::OnInitializePotentialDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnInitializePotentialDrag(pointer);
  StartDrag(false);
}

void DynamicList::OnBeginDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnBeginDrag(pointer);
  if (IsDragging()) StartDrag(true); // else the view around it took the finger
}

void DynamicList::OnEndDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnEndDrag(pointer);
  EndDrag();
}

void DynamicList::OnPointerDown(engine::PointerEventData& pointer) {
  // Listeners are told before a running focus is ended.
  onPointerDown.Emit(*this, pointer);
  StartDrag(true);
}

void DynamicList::OnPointerUp(engine::PointerEventData& pointer) {
  onPointerUp.Emit(*this, pointer);
  EndDrag();
}

// A row's button was pressed: the touch is over, and the event goes on to the page.
void DynamicList::OnReceive(PageEvent& ev) {
  EndDrag();
  PageEvent::Resend(Object(), ev, receiver_);
}

void DynamicList::OnAppPaused(bool paused) {
  // On coming back the hidden rows are bound again too, where the feature setting says so.
  if (!paused && FeatureSettings::IsUnfix(Feature::Type::DynamicListOnApplicationPause)) UpdateAllItem(true);
}

void DynamicList::OnTeardown() {
  // While the base is still set up, since it stops movement and puts the content back.
  DestroyList();
  ScrollRectEx::OnTeardown();
}
