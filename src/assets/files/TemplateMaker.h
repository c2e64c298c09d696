#pragma once

#include <memory>

#include "assets/files/SharedBytes.h"
#include "engine/objects/Template.h"

class AssetReferences;

// Makes an object template, see AssetMaker. Large ones can be prepared over several frames.
class TemplateMaker {
 public:
  explicit TemplateMaker(const SharedBytes& bytes);

  // Some more of it; true when only what refers to assets is left to do.
  bool Prepare() { return reading_->Prepare(); }
  std::unique_ptr<engine::Object> operator()(AssetReferences& references) const;

 private:
  SharedBytes bytes_;
  std::shared_ptr<engine::TemplateReading> reading_;
};
