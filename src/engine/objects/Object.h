#pragma once

#include <string>

#include "engine/base/Tracked.h"

namespace engine {

// What a scene, a parent or a cache owns and others refer to by Ref: scene objects, components and assets.
class Object : public Tracked {
 public:
  virtual const std::string& Name() const = 0;

  // Asked to be destroyed when the frame ends. Until then it serves whoever holds it, but look-ups pass it over.
  bool IsDoomed() const { return doomed_; }

 private:
  friend void Destroy(Object* object);

  bool doomed_ = false;
};

// Destroys a scene object with all below it, or only the component, when the frame ends. Null is ignored.
void Destroy(Object* object);
// The same at once: the hooks run and every Ref reads null; only the memory waits for the end of the frame.
void DestroyNow(Object* object);

} // namespace engine
