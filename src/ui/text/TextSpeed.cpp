/*
 * Lets a text appear letter by letter: OnFrame counts letters by the clock and marks the mesh
 * dirty, and ModifyMesh then cuts it down to that count.
 */
#include "ui/text/TextSpeed.h"

#include <vector>

#include "engine/device/Clock.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/text/TextEx.h"

void TextSpeed::Init() {
  num_ = 0;
  current_ = engine::Clock::Current().RealTime();
  isEnd_ = false;
}

void TextSpeed::ToEnd() {
  isEnd_ = true;
  SetDirty();
}

void TextSpeed::OnFrame() {
  if (IsEnd() || engine::Clock::Current().RealTime() <= current_ + speed) return;
  num_++;
  // Adds the interval rather than taking the present time, so late frames are caught up, by one
  // letter a frame.
  current_ += speed;
  SetDirty();
}

void TextSpeed::ModifyMesh(engine::UiMesh& mesh) {
  auto* text = Get<TextEx>();
  if (IsEnd() || !text) return;
  const std::vector<engine::TextVertex>& letters = text->BuiltLayout().Vertices();
  const size_t length = letters.size() / 4;
  if (size_t(num_) >= length) {
    isEnd_ = true;
    return;
  }

  // Up to the first letter that is not yet there.
  size_t shown = 0;
  for (int seen = 0; shown < length; shown++) {
    // Quads whose opposite corners coincide show nothing and take no time.
    if (letters[shown * 4].position != letters[shown * 4 + 2].position && seen++ == num_) break;
  }
  std::vector<engine::UiVertex> kept;
  for (const engine::UiVertex& vertex : mesh.Vertices()) {
    // Shadow and outline carry the number of their letter and are kept or dropped with it.
    if (vertex.uv1.x < float(shown)) kept.push_back(vertex);
  }
  mesh.Clear();
  mesh.AddQuads(kept);
}
