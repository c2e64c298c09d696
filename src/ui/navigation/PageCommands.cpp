#include "ui/navigation/PageCommands.h"

#include <map>

#include "engine/ui/UiComponent.h"

namespace {

struct Known {
  PageCommand::When when;
  PageCommand::Action action;
};

std::multimap<std::string_view, Known>& Commands() {
  static std::multimap<std::string_view, Known> commands;
  return commands;
}

template <class Fits>
void Run(PageContext& context, const std::vector<CommandData>& commands, const PageData* page, Fits fits) {
  for (const CommandData& command : commands) {
    const auto [begin, end] = Commands().equal_range(command.name);
    for (auto known = begin; known != end; ++known) {
      if (!fits(known->second.when)) continue;
      engine::RunCaught("page command", [&] { known->second.action(context, command, page); });
    }
  }
}

} // namespace

PageCommand::PageCommand(std::string_view name, When when, Action action) {
  Commands().emplace(name, Known{when, action});
}

void PageCommand::RunBefore(PageContext& context, const std::vector<CommandData>& commands, const PageData* page) {
  Run(context, commands, page, [](When when) { return when == When::Before; });
}

void PageCommand::RunAfter(PageContext& context, const std::vector<CommandData>& commands, const PageData* page,
                           bool is_new) {
  Run(context, commands, page,
      [is_new](When when) { return when == When::After || (is_new && when == When::AfterNew); });
}

void PageCommand::RunChangeEnd(PageContext& context, const std::vector<CommandData>& commands) {
  Run(context, commands, nullptr, [](When when) { return when == When::ChangeEnd; });
}
