/*
 * Looks up scenes, pages, transitions and texts in the definitions by walking their lists in
 * order, so the first match wins where a key stands twice. The answers point into those lists and
 * stay valid only while the lists don't change. Each FindPage ends in Find, which also tells the
 * scene that holds the page.
 */
#include "ui/navigation/PageData.h"

#include "core/objects/SettingsClass.h"
#include "ui/navigation/PageSystemManager.h"

namespace {

const SettingsClass<PageSceneContainer> container;

} // namespace

const PageData::TransitionData* PageData::FindTransition(std::string_view event_name) const {
  auto found = std::ranges::find(transitions, event_name, &TransitionData::eventName);
  return found == transitions.end() ? nullptr : &*found;
}

const std::string* PageData::FindString(std::string_view key) const {
  auto found = std::ranges::find(strings, key, &StringData::key);
  return found == strings.end() ? nullptr : &found->text;
}

int PageSceneData::contextID() const {
  // The number is asked for anew at each call; before there is a manager it is -1 too.
  return PageSystemManager::isValid() ? PageSystemManager::instance()->GetContextID(contextName) : -1;
}

const PageSceneData* PageSceneContainer::FindScene(std::string_view scene_name) const {
  auto found = std::ranges::find(scenes, scene_name, &PageSceneData::name);
  return found == scenes.end() ? nullptr : &*found;
}

template <class Key>
const PageData* PageSceneContainer::Find(const Key& key, Key PageData::*field, const PageSceneData*& scene_data) const {
  for (const PageSceneData& scene : scenes) {
    auto found = std::ranges::find(scene.pages, key, field);
    if (found == scene.pages.end()) continue;
    scene_data = &scene;
    return &*found;
  }
  // scene_data is written on both ways out, so callers may pass a variable that isn't set.
  scene_data = nullptr;
  return nullptr;
}

const PageData* PageSceneContainer::FindPage(std::string_view page_name, const PageSceneData*& scene_data) const {
  // Find deduces Key from the key and from the field, and both must agree, hence the std::string.
  return Find(std::string(page_name), &PageData::name, scene_data);
}

const PageData* PageSceneContainer::FindPage(std::string_view page_name) const {
  const PageSceneData* scene_data;
  return FindPage(page_name, scene_data);
}

const PageData* PageSceneContainer::FindPage(const Int4& guid, const PageSceneData*& scene_data) const {
  return Find(guid, &PageData::guid, scene_data);
}

const PageData* PageSceneContainer::FindPage(const Int4& guid) const {
  const PageSceneData* scene_data;
  return FindPage(guid, scene_data);
}
