#pragma once

#include <string>

#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"

class RawImageEx;

// The films of the cup, which fill the screen above a page:
//
//   co_await LimitedPvpMovie::Play(img_Movie, movieName);
//
// It ends with the film, also with one that can't be played; and the film ends with whoever waits for it. What covers
// the screen already is given back when the film shows.
namespace LimitedPvpMovie {

engine::Task<> Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered = {});

} // namespace LimitedPvpMovie
