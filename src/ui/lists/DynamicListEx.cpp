/*
 * Sets up or refreshes a list and animates the rows it already has. The first two functions write
 * the settings before they call the list, which builds from them. The other two take the rows as
 * found below the list, in that order, and move each by a pooled tween; a row's place at the time
 * of the call is where it ends, so the rows must be laid out before.
 */
#include "ui/lists/DynamicListEx.h"

#include "ui/tweens/TweenPool.h"

using engine::SceneObject;
using engine::Vector3;
using Rows = std::vector<DynamicListItemBase*>;

namespace {

// Moves a row to its place from another one. It shows itself with the first step.
void Slide(DynamicListItemBase& row, const Vector3& from, const Vector3& to, float seconds, float delay,
           const engine::Callback<void()>& onArrived) {
  SceneObject& object = row.Object();
  object.SetLocalPosition(from);
  Tween* tween = TweenPool::Get(Tween::ValueType::Vector3, true);
  tween->Play(Float4(from.x, from.y, from.z), Float4(to.x, to.y, to.z), seconds, delay, nullptr,
              {&row,
               [&row, to, onArrived] {
                 // Sets the exact end place, whatever the last step left, before the caller hears
                 // of it.
                 row.Object().SetLocalPosition(to);
                 onArrived();
               }},
              {&row, [&row, tween] {
                 row.SetActive(true);
                 row.Object().SetLocalPosition({tween->value.x, tween->value.y, tween->value.z});
               }});
}

} // namespace

namespace DynamicListEx {

void Initialize(DynamicList& list, int itemCount, SceneObject* itemTemplate) {
  if (itemTemplate && itemTemplate != list.settings.itemTemplate.Get()) {
    list.DestroyList();
    list.settings.itemTemplate = itemTemplate;
  }
  list.settings.itemCount = itemCount;
  list.Initialize();
}

void Update(DynamicList& list, int itemCount) {
  // Compared before the new count overwrites the old one. With rows present and the same count,
  // binding them again is enough.
  const bool isFilled = !list.GetItemList().empty() && list.settings.itemCount == itemCount;
  list.settings.itemCount = itemCount;
  isFilled ? list.UpdateAllItem() : list.Rebuild();
}

void SlideIn(DynamicList& list) {
  const bool isDown = list.settings.direction == DynamicList::Direction::LeftToRight;
  const Vector3 direction = isDown ? Vector3(0, -1, 0) : Vector3(1, 0, 0);
  int i = 0;
  for (DynamicListItemBase* row : list.Object().GetAllBelow<DynamicListItemBase>()) {
    const Vector3 place = row->Object().LocalPosition();
    // Later rows start farther off and later: row 0 is 20 units away without delay, row 3 is 50
    // units away and waits 0.03 seconds.
    Slide(*row, place + direction * float(10 * (i + 2)), place, 0.15f, float(i) * 0.01f, {});
    row->SetActive(false);
    i++;
  }
}

void Unlock(DynamicList& list, const engine::Callback<void()>& callback) {
  const Rows rows = list.Object().GetAllBelow<DynamicListItemBase>();
  if (rows.empty()) return callback();
  DynamicListItemBase* first = rows.front();
  const engine::Callback<void()> slideInFirst{first, [first, callback] {
                                                // Every sliding row calls this on arrival; the first
                                                // to arrive activates the new row, so callback is
                                                // passed on once.
                                                if (first->Object().IsActiveSelf()) return; // it is on its way
                                                const Vector3 place = first->Object().LocalPosition();
                                                const float width = first->Get<engine::RectTransform>()->SizeDelta().x;
                                                Slide(*first, place + Vector3(width, 0, 0), place, 0.2f, 0.05f,
                                                      callback);
                                                first->SetActive(true);
                                              }};
  first->SetActive(false);
  // No other row would arrive to start it.
  if (rows.size() == 1) return slideInFirst();
  // From the last row back, since Slide moves a row at once and the one after it must still read
  // its old place.
  for (size_t i = rows.size() - 1; i > 0; i--) {
    Slide(*rows[i], rows[i - 1]->Object().LocalPosition(), rows[i]->Object().LocalPosition(), 0.25f, 0, slideInFirst);
  }
}

} // namespace DynamicListEx
