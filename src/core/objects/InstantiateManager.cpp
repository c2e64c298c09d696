/*
 * Turns requests into clones, either at once or through a queue that OnFrame serves from the front
 * within a budget. Both ways end in DoInstantiate, which clones, runs the completion action and
 * gives the pooled request back. A request taken from the pool is thus released exactly where it
 * leaves the queue: when served, cancelled or torn down.
 */
#include "core/objects/InstantiateManager.h"

#include <utility>

#include "core/objects/InactiveObject.h"
#include "engine/base/Hold.h"

using RequestData = InstantiateManager::RequestData;

void RequestData::OnPool() {
  master = nullptr;
  originalObject = instantiatedSceneObject = instantiatedParent = nullptr;
  instantiatedLayer = -1;
  onComplete = nullptr;
  weight = -1;
}

void InstantiateManager::Request(engine::Ref<engine::Tracked> master, engine::Ref<engine::SceneObject> original,
                                 engine::Callback<void()> on_complete, engine::Ref<engine::SceneObject> parent,
                                 int layer, float weight, bool is_immediate) {
  RequestData* request = RequestData::Get();
  request->master = master;
  request->originalObject = original;
  request->onComplete = std::move(on_complete);
  request->instantiatedParent = parent;
  request->instantiatedLayer = layer;
  request->weight = weight;
  if (isValid() && instance()->IsRunning() && !is_immediate) {
    instance()->requestList_.Add(request);
  } else {
    DoInstantiate(request);
  }
}

void InstantiateManager::DoInstantiate(RequestData* request) {
  // When the master or the template is gone by now, nothing is cloned and the completion action
  // doesn't run.
  if (request->master && request->originalObject) {
    engine::SceneObject* parent = request->instantiatedParent.Get();
    if (!parent && isValid()) parent = instance()->inavtiveRoot.Get();
    engine::SceneObject& made = engine::SceneObject::Clone(*request->originalObject, parent);
    request->instantiatedSceneObject = &made;
    if (request->instantiatedLayer != -1) made.SetLayerDeep(request->instantiatedLayer);
    engine::ScopedValue running(current, request);
    request->onComplete();
  }
  // Last, since OnPool clears the copy and the action that were in use above.
  RequestData::Release(request);
}

float InstantiateManager::CostOf(const RequestData& request) {
  // A weight of 0 is kept as it is and costs nothing.
  return (request.weight < 0 ? defaultWeight : request.weight) * weightCoef;
}

int InstantiateManager::Cancel(engine::Ref<engine::Tracked> master, engine::Ref<engine::SceneObject> original) {
  if (!master) return 0;
  // Released once the list is in order again: what a request holds may ask for more when it ends.
  std::vector<RequestData*> dropped;
  std::erase_if(requestList_.datas, [&](RequestData* request) {
    if (request->master != master || (original && request->originalObject != original)) return false;
    dropped.push_back(request);
    return true;
  });
  const auto count = static_cast<int>(dropped.size());
  for (RequestData* request : dropped) RequestData::Release(request);
  return count;
}

void InstantiateManager::OnFirstFrame() {
  // A root that was assigned beforehand is kept.
  if (!inavtiveRoot) inavtiveRoot = &InactiveObject::sceneObject();
}

void InstantiateManager::OnFrame() {
  // Slightly above 1, so that rounding in a sum such as ten times 0.1 doesn't push the last
  // request into the next frame.
  constexpr float budget = 1.000001f;
  float sum = 0;
  while (isRequesting()) {
    // The first request passes whatever it costs, otherwise one heavier than the budget would
    // block the queue for good. With costs of 0.5, two are served and the third, at 1.5, waits.
    const bool isFirst = sum == 0;
    sum += CostOf(*requestList_.Front());
    if (sum > budget && !isFirst) break;
    // Taken off the queue before it runs, so its completion action can request or cancel without
    // meeting it there.
    DoInstantiate(requestList_.PopFront());
  }
}

void InstantiateManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  for (RequestData* request : std::exchange(requestList_.datas, {})) RequestData::Release(request);
}
