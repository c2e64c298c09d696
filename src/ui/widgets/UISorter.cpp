/*
 * Orders an object's children by local z in each frame, largest first: 1, 3, 2 becomes 3, 2, 1.
 */
#include "ui/widgets/UISorter.h"

#include <algorithm>
#include <vector>

#include "engine/objects/SceneObject.h"

void UISorter::OnFrame() {
  const engine::SceneObject& parent = Object();
  auto depth = [](const engine::SceneObject* child) { return child->LocalPosition().z; };
  std::vector<engine::SceneObject*> children;
  for (size_t i = 0; i < parent.ChildCount(); i++) children.push_back(&parent.Child(i));
  if (std::ranges::is_sorted(children, std::ranges::greater(), depth)) return;
  // Stable, so children of equal depth keep their order.
  std::ranges::stable_sort(children, std::ranges::greater(), depth);
  // Going upwards, a move doesn't shift children already placed.
  for (size_t i = 0; i < children.size(); i++) children[i]->SetSiblingIndex(i);
}
