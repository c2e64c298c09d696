#pragma once

#include <string>

#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"

class RawImageEx;

// The films of the cup, see PageFilm. The header stays hidden: the page knows when it belongs there again.
namespace LimitedPvpMovie {

engine::Task<> Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered = {});

} // namespace LimitedPvpMovie
