#pragma once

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
  using Action = bool (Page::*)(PageEvent& ev); // true when that was all: the event leads nowhere

  PageActions(std::initializer_list<std::pair<const std::string_view, Action>> actions) : actions_(actions) {}

  bool Run(Page& page, PageEvent& ev) const {
    const auto action = actions_.find(ev.name);
    return action != actions_.end() && (page.*action->second)(ev);
  }

 private:
  std::map<std::string_view, Action> actions_;
};
