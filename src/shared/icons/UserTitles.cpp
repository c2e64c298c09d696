/*
 * Spreads a player's chosen titles over a row of widgets by position: the first title goes to the
 * first widget, and so on. The overload for linkers turns them into icons and hands these to the
 * one for icons, which calls Setup and Load on each. Titles beyond the last widget are not shown.
 */
#include "shared/icons/UserTitles.h"

#include <algorithm>

#include "core/objects/TemplateLinker.h"
#include "game/home/UserManager.h"
#include "shared/icons/UserTitleIcon.h"
#include "ui/Widgets.h"

namespace {

bool HasTitle(const cache::SelectUserTitleCacheList& titles, size_t place) {
  const auto& chosen = titles.select_user_title_list;
  // An entry with id 0 counts as an empty place, just like one past the end of the list.
  return place < chosen.size() && chosen[place].select_user_title_id > 0;
}

} // namespace

void ShowTitles(const std::vector<engine::Ref<UserTitleIcon>>& icons, const cache::SelectUserTitleCacheList& titles) {
  const auto& chosen = titles.select_user_title_list;
  for (size_t i = 0; i < icons.size(); i++) {
    const bool isThere = HasTitle(titles, i);
    Show(icons[i], isThere);
    if (!isThere || !icons[i]) continue;
    icons[i]->Setup(chosen[i].select_user_title_id, chosen[i].select_user_title_param);
    icons[i]->Load({});
  }
}

void ShowTitles(const std::vector<engine::Ref<TemplateLinker>>& linkers,
                const cache::SelectUserTitleCacheList& titles) {
  std::vector<engine::Ref<UserTitleIcon>> icons;
  for (const auto& linker : linkers) {
    // icons.size() is the index of this linker, as one icon is added per turn. The push must
    // therefore happen even for a linker without a title.
    Show(linker, HasTitle(titles, icons.size())); // the others leave no gap
    icons.push_back(ShowLinked<UserTitleIcon>(linker));
  }
  ShowTitles(icons, titles);
}

void ShowTitlesOfBoth(const std::vector<engine::Ref<TemplateLinker>>& linkers,
                      const cache::SelectUserTitleCacheList& own, const cache::SelectUserTitleCacheList& others) {
  // An odd count gives the extra widget to the opponent: of five, two are the player's and three
  // the other's. Each half starts again from its list's first title.
  const auto half = linkers.begin() + std::ssize(linkers) / 2;
  ShowTitles(std::vector(linkers.begin(), half), own);
  ShowTitles(std::vector(half, linkers.end()), others);
}

cache::SelectUserTitleCacheList OwnTitles() {
  const UserManager& player = *UserManager::instance();
  const auto ids = player.userTitleList(), params = player.userTitleParamList();
  cache::SelectUserTitleCacheList titles;
  // Ids and parameters are paired by index, up to the shorter list: three ids with two parameters
  // give two titles.
  for (size_t i = 0; i < std::min(ids.size(), params.size()); i++) {
    titles.select_user_title_list.push_back({ids[i], params[i]});
  }
  return titles;
}
