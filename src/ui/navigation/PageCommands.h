#pragma once

#include <string_view>
#include <vector>

#include "ui/navigation/CommandData.h"

class PageContext;
struct PageData;

// What a page or page scene may order by a name in its definition: music, a background, a stage. Whoever carries it out
// names it in the .cpp file, once for each moment at which it acts:
//
//   const PageCommand se("SE", PageCommand::When::After, [](PageContext&, const CommandData& command, const PageData*)
//   {
//     SoundManagerEx::instance()->PlaySE(command.GetString(0));
//   });
class PageCommand {
 public:
  enum class When {
    Before,    // the screen is covered, or the page is being initialised
    After,     // memory has been cleared; also when the player comes back to the page
    AfterNew,  // the same, but only for what opens anew
    ChangeEnd, // only for scenes: the page stands there
  };
  // The page is null for the commands of a scene.
  using Action = void (*)(PageContext& context, const CommandData& command, const PageData* page);

  PageCommand(std::string_view name, When when, Action action);

  // In the order of the list; other names are for somebody else.
  static void RunBefore(PageContext& context, const std::vector<CommandData>& commands, const PageData* page);
  static void RunAfter(PageContext& context, const std::vector<CommandData>& commands, const PageData* page,
                       bool is_new);
  static void RunChangeEnd(PageContext& context, const std::vector<CommandData>& commands);
};
