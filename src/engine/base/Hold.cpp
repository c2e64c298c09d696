/*
 * Puts the action into a shared pointer's deleter, so the pointer's own counting finds the last
 * copy.
 */
#include "engine/base/Hold.h"

#include "engine/base/Tracked.h"

namespace engine {

Hold::Hold(std::function<void()> giveBack)
    : held_(new std::function<void()>(std::move(giveBack)), [](std::function<void()>* back) {
        // Frees the function even when it throws.
        std::unique_ptr<std::function<void()>> once(back);
        try {
          (*once)();
        } catch (...) {
          ReportFailure("hold");
        }
      }) {}

} // namespace engine
