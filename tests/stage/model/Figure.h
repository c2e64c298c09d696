/*
 * Builds a complete character in memory for the model tests, so that they need no asset files.
 * Original and Template give access to the template, Make returns a copy of it in the world, and
 * Pass moves the clock on before it runs a frame. Shows, Value and Shape read back what a part of
 * the copy looks like.
 */
#pragma once

#include "engine/base/Hold.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/draw/Shader.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/objects/World.h"
#include "stage/model/CharaModel.h"
#include "tests/LogCapture.h"

using Bone = CharaModel::TransformType;
using Part = CharaModel::RendererType;

// The template of a character model that has every bone and every part; its faces have twelve blend shapes. Tests
// change it before they make the model.
class Figure : public testing::Test {
 protected:
  Figure() {
    // It draws nothing; it only declares the properties that models and tests set and read.
    engine::Shader::Add("Figure", R"(
#property _MainTex white
#property _Matcap1Tex white
#property _Matcap2Tex white
#property _ApplyVertexR 1
#property _OutlineScale 1
#property _OutlineOffset 0
#vertex
void main() {}
#fragment
void main() {}
)");
    // The shader must have been added by now, as the material asks for it by name. The outline of
    // 2 differs from the shader's 1, so tests can tell the template's value from the default.
    skin = std::make_unique<engine::Material>("Figure");
    skin->SetFloat(outline, 2);
    const std::vector<engine::SkinnedVertex> corners(3);
    face.SetVertices(corners);
    for (int i = 1; i <= 12; i++) face.blendShapes.push_back({std::to_string(i), {}});
    face.SetName("mesh_face");

    figure->Add<engine::Animator>();
    auto& model = figure->Add<CharaModel>();
    // The list is filled in the order of the enum, because bones are found in it by their number.
    // Only when it is complete can Template be used to hang bones below others.
    for (int i = 0; i < static_cast<int>(Bone::sizeOf); i++) {
      const auto bone = static_cast<Bone>(i);
      model.transforms.push_back(&engine::SceneObject::Create(engine::EnumName(bone), figure.get()));
    }
    const auto hang = [&](Bone bone, Bone below) { Template(bone).SetParent(&Template(below)); };
    for (const Bone eye : {Bone::L_Eye, Bone::R_Eye}) hang(eye, Bone::Head);
    hang(Bone::L_Weapon_d, Bone::L_Hand);
    hang(Bone::R_Weapon_d, Bone::R_Hand);
    hang(Bone::Wep01_At, Bone::Wep01);
    // renderers is found by part number in the same way. All parts use the same material and mesh,
    // which belong to the fixture.
    for (int i = 0; i < static_cast<int>(Part::sizeOf); i++) {
      auto& part = engine::SceneObject::Create("part" + std::to_string(i), figure.get());
      auto& renderer = part.Add<engine::SkinnedMeshRenderer>();
      renderer.materials = {skin.get()};
      renderer.mesh = &face;
      model.renderers.push_back(&renderer);
      model.allRenderers.push_back(&renderer);
    }
  }
  // Whatever is logged fails the test. One that provokes a message has to clear the entries
  // itself.
  ~Figure() override { EXPECT_EQ(log.entries, ""); }

  CharaModel& Original() { return *figure->Get<CharaModel>(); }
  engine::SceneObject& Template(Bone bone) { return *Original().GetTransform(bone); }
  CharaModel& Make() { return *engine::SceneObject::Clone(*figure).Get<CharaModel>(); }

  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }
  static bool Shows(const CharaModel& model, Part part) { return model.GetRenderer(part)->IsEnabled(); }
  static engine::Vector4 Value(const CharaModel& model, Part part, int property) {
    return model.GetRenderer(part)->MaterialAt()->GetVector(property);
  }
  static float Shape(const CharaModel& model, Part part, size_t index) {
    return dynamic_cast<engine::SkinnedMeshRenderer*>(model.GetRenderer(part))->BlendShapeWeight(index);
  }

  const int outline = engine::PropertyId("_OutlineScale");
  engine::LogCapture log;
  engine::ManualClock clock;
  engine::Screen screen;
  // Puts the screen above in place of the real one. It is declared after it, so the old value
  // returns before that screen is destroyed.
  engine::ScopedValue<engine::Screen*> used{engine::Screen::replacement, &screen};
  engine::World world;
  std::unique_ptr<engine::Material> skin;
  engine::Mesh face;
  // The last member, and so the first to go, while the material and the mesh that it points to
  // still exist.
  std::unique_ptr<engine::SceneObject> figure = engine::SceneObject::CreateTemplate("chr_001_001_01");
};
