#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "records/data/Common.h"

class TemplateLinker;
class UserTitleIcon;

// The titles that somebody wears beside their name. Widgets without a title are hidden.
void ShowTitles(const std::vector<engine::Ref<UserTitleIcon>>& icons, const cache::SelectUserTitleCacheList& titles);
void ShowTitles(const std::vector<engine::Ref<TemplateLinker>>& linkers, const cache::SelectUserTitleCacheList& titles);
// Of two who meet: the first half of the widgets is for the player, the others are for their opponent.
void ShowTitlesOfBoth(const std::vector<engine::Ref<TemplateLinker>>& linkers,
                      const cache::SelectUserTitleCacheList& own, const cache::SelectUserTitleCacheList& others);
cache::SelectUserTitleCacheList OwnTitles();
