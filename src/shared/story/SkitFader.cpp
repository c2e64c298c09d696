/*
 * Runs a fade by driving _Process from 0 to 1 on a material of its own. OnCreated has to come
 * first, as FadeStart writes to that material; after that OnFrame moves the tween.
 */
#include "shared/story/SkitFader.h"

#include "ui/images/ImageEx.h"

void SkitFader::OnCreated() {
  material_ = std::make_unique<engine::Material>("Zun/SkitFader");
  if (auto* image = Get<ImageEx>()) image->SetMaterial(material_.get());
}

void SkitFader::FadeStart(Fade fade, float time, const engine::Color& color, engine::Texture* pattern, const Done& cb) {
  material_->SetFloat(engine::PropertyId("_FadeInOut"), float(fade));
  material_->SetFloat(engine::PropertyId("_PatternEnable"), pattern ? 1 : 0);
  material_->SetColor(engine::PropertyId("_Color"), color);
  if (pattern) material_->SetTexture(engine::PropertyId("_PatternTex"), pattern);
  const auto show = [this](float process) { material_->SetFloat(engine::PropertyId("_Process"), process); };
  show(time > 0 ? 0 : 1);
  // Without a duration the end is shown at once, and cb runs before FadeStart returns.
  if (time <= 0) return cb();
  tween_.Play(0, 1, time, 0, nullptr, cb, {this, [this, show] { show(tween_.value.x); }});
}
