#pragma once

#include <string>

#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"

class RawImageEx;

// A film that fills the screen above a page:
//
//   co_await PageFilm::Play(img_Movie, movieName);
//
// It is over when the film is, also one that can't be played; touches and the back key do nothing meanwhile. The film
// ends with whoever waits for it. What covers the screen already is given back when the film shows.
namespace PageFilm {

engine::Task<> Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered = {});

} // namespace PageFilm
