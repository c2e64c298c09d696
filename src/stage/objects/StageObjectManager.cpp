/*
 * Keeps one list of all added stage objects and a second of the characters among them, so that a
 * lookup by id can ask for either kind. Both lists are changed in the same two methods, which
 * keeps them in step.
 */
#include "stage/objects/StageObjectManager.h"

#include "core/collections/KavikListEx.h"

using engine::SceneObject;

namespace {

template <class T>
T* FindById(const Kavik::Collections::List<engine::Ref<T>>& objects, int32_t id) {
  // An empty reference is passed over before its id is read; when nothing matches, the result
  // holds null.
  return KavikListEx::Find(objects, [&](const engine::Ref<T>& object) { return object && object->id == id; }).Get();
}

} // namespace

void StageObjectManager::Create(SceneObject* parent) {
  if (!isValid()) SceneObject::Create("StageObjectManager", parent).Add<StageObjectManager>();
}

void StageObjectManager::Destroy() {
  if (isValid()) engine::Destroy(&instance()->Object());
}

void StageObjectManager::AddObject(StageObject& object) {
  // Adding an object twice leaves one entry, as each list is asked by itself.
  if (!KavikListEx::Contains(stageObjectList, &object)) stageObjectList.Add(&object);
  auto* character = object.As<CharacterObject>();
  if (character && !KavikListEx::Contains(characterObjectList, character)) characterObjectList.Add(character);
}

void StageObjectManager::RemoveObject(StageObject& object) {
  stageObjectList.Remove(&object);
  if (auto* character = object.As<CharacterObject>()) characterObjectList.Remove(character);
}

StageObject* StageObjectManager::GetStageObject(int32_t id) const {
  return FindById(stageObjectList, id);
}

CharacterObject* StageObjectManager::GetCharacterObject(int32_t id) const {
  return FindById(characterObjectList, id);
}

bool StageObjectManager::IsLoading() const {
  return KavikListEx::Any(stageObjectList,
                          [](const engine::Ref<StageObject>& object) { return object && object->isLoading; });
}
