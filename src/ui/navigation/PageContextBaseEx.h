#pragma once

#include <string_view>
#include <vector>

#include "ui/navigation/PageContextBase.h"

// Goes back several pages at once, to a page by its name, and goes on there. False when the context has no such page.
// An empty name means one page back.
namespace PageContextBaseEx {

// The page reached gets the event.
bool BackToAndSendEvent(PageContextBase& context, std::string_view page_name, std::string_view ev_name, int id = 0,
                        const engine::Callback<void()>& cb = {});
bool BackToAndSendEvent(PageContextBase& context, std::string_view page_name, PageBase::AutoEventData ev,
                        const engine::Callback<void()>& cb = {});
// The callback runs when the pages are closed; at once when there is none to close.
bool BackToCallback(PageContextBase& context, int back_count, const engine::Callback<void()>& cb = {},
                    bool need_fadeout = false);
bool BackToCallback(PageContextBase& context, std::string_view page_name, const engine::Callback<void()>& cb = {},
                    bool need_fadeout = false);

// As soon as the page system is quiet, and whatever plays in the context is over. PlayAutoEvents would forget the
// callback then.
void PlayInTurn(PageContextBase& context, const engine::Callback<void()>& cb);
void PlayInTurn(PageContextBase& context, std::vector<PageBase::AutoEventData> events,
                const engine::Callback<void()>& cb = {}, bool need_fadeout = false);

} // namespace PageContextBaseEx
