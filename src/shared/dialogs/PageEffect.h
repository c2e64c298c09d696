#pragma once

#include <string>

#include "engine/base/Ref.h"

class EffectCtrl;
class PageBase;
namespace engine {
class SceneObject;
}

// Plays an effect among the widgets of an open page: so many canvases before it, or behind it. Without a parent it lies
// in the middle of the page. Null for one that isn't loaded.
engine::Ref<EffectCtrl> PlayPageEffect(const PageBase& page, const std::string& name, int before,
                                       engine::SceneObject* parent = nullptr);
