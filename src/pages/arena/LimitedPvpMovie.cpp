#include "pages/arena/LimitedPvpMovie.h"

#include "engine/tasks/Answer.h"
#include "shared/menus/Header.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"
#include "ui/root/UIManager.h"

engine::Task<> LimitedPvpMovie::Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered) {
  if (!screen || name.empty()) co_return;
  MovieManager& movies = *MovieManager::instance();
  movies.settings.Clear();
  movies.settings.nameList = {name};
  movies.settings.targetImage = screen;
  movies.settings.bgmCtrl = false; // the cup's music is below
  engine::Hold cover = UIManager::instance()->HoldCover(true);
  if (Header* header = Header::Instance()) header->ShowHeader(false, false);
  Show(screen);
  screen->SetEnabled(false);

  const engine::Answer<bool> over;
  const auto end = [close = over.Closer()](ZunMovie*) { close(); };
  const engine::Ref<ZunMovie> movie = movies.Play({screen.Get(), end}, {}, {screen.Get(), end});
  const engine::Hold playing([movie] {
    if (movie) movie->PlayEnd();
  });
  co_await engine::Until([&] { return over.IsGiven() || screen->GetTexture(); });
  screen->SetEnabled(true);
  cover.GiveBack();
  covered.GiveBack();
  co_await over;
  Hide(screen);
  SoundManagerEx::instance()->ChangeBGM(SoundSettings::instance()->BGM.limitedPvp);
}
