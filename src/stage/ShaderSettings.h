#pragma once

#include "engine/draw/Properties.h"

// The values that all shaders of stages, characters and effects share.
namespace Kavik::ShaderSettings {

inline void SetFxAmbientColor(const engine::Color& color) {
  engine::GlobalProperties().SetColor(engine::PropertyId("_Fx_AmbientColor"), color);
}
inline void SetSystemAmbientColor(const engine::Color& color) {
  engine::GlobalProperties().SetColor(engine::PropertyId("_Sys_AmbientColor"), color);
}
inline void SetStageColor(const engine::Color& color) {
  engine::GlobalProperties().SetColor(engine::PropertyId("_StageColor"), color);
}

} // namespace Kavik::ShaderSettings
