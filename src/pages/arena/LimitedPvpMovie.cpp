/*
 * Plays a film of the cup on the given picture with the header hidden, then switches to the cup's
 * music; without a picture or name it does nothing.
 */
#include "pages/arena/LimitedPvpMovie.h"

#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/PageFilm.h"

engine::Task<> LimitedPvpMovie::Play(engine::Ref<RawImageEx> screen, std::string name, engine::Hold covered) {
  if (!screen || name.empty()) co_return;
  VisibleHeader(false, false);
  co_await PageFilm::Play(screen, name, std::move(covered));
  SoundManagerEx::instance()->ChangeBGM(SoundSettings::Current().BGM.limitedPvp);
}
