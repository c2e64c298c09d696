#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Plays an effect in front of all pages where the object stands, once it is loaded, and ends with it.
engine::Task<> PlayFrontEffect(std::string name, engine::Ref<engine::SceneObject> at);
