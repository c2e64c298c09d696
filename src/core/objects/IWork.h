#pragma once

namespace Kavik {

// Something that a service keeps busy while it works for it. Calls are counted.
struct IWork {
  virtual void Busy() = 0;
  virtual void Unbusy() = 0;
};

} // namespace Kavik
