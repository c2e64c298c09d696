#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

constexpr int ThingCount = 1000;

// A thousand things with twenty materials, on a small screen: what counts is the work for each of them, not the pixels.
struct Hall {
  Hall() {
    Screen::Current().Resize(64, 64);
    for (auto& material : materials) material = std::make_unique<Material>("Color");
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    camera.Object().SetLocalPosition({0, 0, -60});
    for (int i = 0; i < ThingCount; i++) {
      SceneObject& object = SceneObject::Create("thing");
      object.SetLocalPosition({i % 40 - 20, i / 40 - 12, i % 7});
      object.SetLocalScale({0.1f, 0.1f, 0.1f});
      auto& renderer = object.Add<MeshRenderer>();
      renderer.mesh = &Mesh::Cube();
      renderer.materials = {materials[size_t(i) % materials.size()].get()};
      renderers.push_back(&renderer);
    }
  }

  World world;
  std::vector<std::unique_ptr<Material>> materials{20};
  std::vector<Renderer*> renderers;
};

void FrameWithThings(benchmark::State& state) {
  Hall hall;
  for (auto _ : state) {
    hall.world.Frame();
    GraphicsContext::Current().Present();
  }
  state.SetItemsProcessed(state.iterations() * ThingCount);
}
BENCHMARK(FrameWithThings)->Unit(benchmark::kMicrosecond);

// The least that any program pays the driver for the same things: a matrix, a colour and a draw call each.
void BareCallsForThings(benchmark::State& state) {
  Hall hall;
  hall.world.Frame();
  GLint program, matrixPlace, colorPlace;
  glGetIntegerv(GL_CURRENT_PROGRAM, &program);
  matrixPlace = glGetUniformLocation(GLuint(program), "ObjectToWorld");
  colorPlace = glGetUniformLocation(GLuint(program), "_Color");
  for (auto _ : state) {
    for (Renderer* renderer : hall.renderers) {
      glUniformMatrix4fv(matrixPlace, 1, GL_FALSE, &renderer->Object().LocalToWorld()[0][0]);
      glUniform4f(colorPlace, 1, 1, 1, 1);
      glDrawElements(GL_TRIANGLES, 36, GL_UNSIGNED_INT, nullptr);
    }
    GraphicsContext::Current().Present();
  }
  state.SetItemsProcessed(state.iterations() * ThingCount);
}
BENCHMARK(BareCallsForThings)->Unit(benchmark::kMicrosecond);

// A still screen with nothing to see costs next to nothing.
void FrameWithThingsOutOfSight(benchmark::State& state) {
  Hall hall;
  for (Renderer* renderer : hall.renderers) renderer->Object().SetLocalPosition({0, 0, -100});
  for (auto _ : state) hall.world.Frame();
  state.SetItemsProcessed(state.iterations() * ThingCount);
}
BENCHMARK(FrameWithThingsOutOfSight)->Unit(benchmark::kMicrosecond);

// The vertices of 10,000 squares, new in every frame.
void ChangingMesh(benchmark::State& state) {
  Mesh mesh(MeshUse::Changes);
  std::vector<MeshVertex> vertices(40'000);
  for (auto _ : state) mesh.SetVertices(vertices);
  state.SetBytesProcessed(state.iterations() * int64_t(vertices.size() * sizeof(MeshVertex)));
}
BENCHMARK(ChangingMesh)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace engine
