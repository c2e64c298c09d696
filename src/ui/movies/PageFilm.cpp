#include "ui/movies/PageFilm.h"

#include "data/utility/Utility.h"
#include "engine/device/Input.h"
#include "engine/objects/World.h"
#include "engine/tasks/Answer.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

engine::Task<> PageFilm::Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered) {
  if (!screen || name.empty()) co_return;
  UIManager& ui = *UIManager::instance();
  engine::Hold untouched = ui.HoldSystemBlocker(); // the touch that ends it does nothing else
  engine::Hold cover = ui.HoldCover(true);

  const engine::Answer<bool> over;
  const ZunMovie::OnMovie end(screen.Get(), [close = over.Closer()](ZunMovie*) { close(); });
  MovieManager& movies = *MovieManager::instance();
  movies.settings = {.nameList = {name}, .targetImage = screen, .bgmCtrl = false};
  const engine::Ref<ZunMovie> movie = movies.Play(end, {}, end);
  const engine::Hold playing([movie] {
    if (movie) movie->PlayEnd();
  });
  co_await engine::Until([&] {
    const auto pages = PageManager::instance();
    if (pages && pages->IsPlayerAskedAbove(*pages->mainContext)) untouched.GiveBack();
    return over.IsGiven() || screen->GetTexture();
  });
  untouched = ui.HoldSystemBlocker();
  cover.GiveBack();
  covered.GiveBack();

  bool isKeyPressed = false;
  const auto takeKey = [&isKeyPressed] { isKeyPressed |= engine::Input::Current().Take(engine::Key::Escape); };
  const engine::Connection keys = engine::World::Current().onInput.Connect({screen.Get(), takeKey}); // before the pages
  co_await engine::Until([&] { return over.IsGiven() || Utility::IsTouchBegan() || isKeyPressed; });
}
