#pragma once

#include <string>

#include "engine/device/ManualClock.h"
#include "engine/draw/Picture.h"
#include "engine/objects/World.h"
#include "tools/packer/TextBundles.h"

// Stages as the game draws them, for whoever takes pictures of them. It has the world for itself.
class StageView {
 public:
  // The shaders are those of the content folder.
  StageView(const std::string& content, std::shared_ptr<const ContentTexts> texts,
            std::initializer_list<TextKind::List> kinds, const std::string& keptFolder);

  // At its first hours. False when there is no stage of that name.
  bool Enter(const std::string& name);
  // What the main camera shows after so many frames.
  engine::Picture Take(int frames);

  static constexpr std::string_view folder = "xor/one/stage/";

 private:
  void Frame();

  engine::World world_;
  engine::ManualClock clock_;

 public:
  TextBundles bundles;
};
