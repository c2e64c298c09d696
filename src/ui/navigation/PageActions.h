#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <string_view>
#include <utility>

#include "ui/navigation/PageEvent.h"

// What a page does on which event, for pages with four and more of them:
//
//   bool ShopTop::OnEvent(PageEvent& ev) {
//     static const PageActions<ShopTop> actions{{"Buy", &ShopTop::Buy}, {"Tab", &ShopTop::ChangeTab}};
//     return actions.Run(*this, ev) || Page::OnEvent(ev);
//   }
template <class Page>
class PageActions {
 public:
  // A void one is all that the event does. Others answer true when that was all, or let it go on where it leads.
  struct Action {
    Action(void (Page::*does)()) : run([does](Page& page, PageEvent&) { return (page.*does)(), true; }) {}
    Action(void (Page::*does)(PageEvent& ev))
        : run([does](Page& page, PageEvent& ev) { return (page.*does)(ev), true; }) {}
    Action(bool (Page::*decides)(PageEvent& ev)) : run(decides) {}

    std::function<bool(Page& page, PageEvent& ev)> run;
  };

  PageActions(std::initializer_list<std::pair<const std::string_view, Action>> actions) : actions_(actions) {}

  bool Run(Page& page, PageEvent& ev) const {
    const auto action = actions_.find(ev.name);
    return action != actions_.end() && action->second.run(page, ev);
  }

 private:
  std::map<std::string_view, Action> actions_;
};
