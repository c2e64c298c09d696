/*
 * Plays one film as a task that waits twice: until the film has a picture, then until it is over.
 * End and error give the same answer, so a film that fails doesn't leave the caller waiting.
 */
#include "ui/movies/PageFilm.h"

#include "engine/tasks/Answer.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

engine::Task<> PageFilm::Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered) {
  if (!screen || name.empty()) co_return;
  UIManager& ui = *UIManager::instance();
  engine::Hold untouched = ui.HoldSystemBlocker();
  engine::Hold cover = ui.HoldCover(true);

  const engine::Answer<bool> over;
  const ZunMovie::OnMovie end(screen.Get(), [close = over.Closer()](ZunMovie*) { close(); });
  MovieManager& movies = *MovieManager::instance();
  movies.settings = {.nameList = {name}, .targetImage = screen, .bgmCtrl = false};
  const engine::Ref<ZunMovie> movie = movies.Play(end, {}, end);
  // Ends the film if this task is dropped early; after a normal end PlayEnd does nothing.
  const engine::Hold playing([movie] {
    if (movie) movie->PlayEnd();
  });
  co_await engine::Until([&] {
    const auto pages = PageManager::instance();
    if (pages && pages->IsPlayerAskedAbove(*pages->mainContext)) untouched.GiveBack();
    return over.IsGiven() || screen->GetTexture();
  });
  // Taken again, since the wait above may have given it back.
  untouched = ui.HoldSystemBlocker();
  cover.GiveBack();
  covered.GiveBack();
  co_await over;
}
