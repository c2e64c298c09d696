#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "StoryScript.h"
#include "records/enums/Adventure.h"
#include "tools/packer/Conversion.h"

class ContentTexts;

// Finds what the game would drop or trip over in a script: commands and parameters that don't exist, assets that are
// missing, controls that no page has, texts too long for their window.
class StoryCheck {
 public:
  StoryCheck(const StoryScript& script, const ContentTexts& texts, Conversion& conversion)
      : script_(script), texts_(texts), conversion_(conversion) {}
  void Run();

 private:
  void CheckRow(const StoryScript::Row& row);
  void CheckParameter(AdvParamType kind, const std::string& parameter, int line);
  void CheckPages(const StoryScript::Row& row);
  void CheckText(std::string_view speaker, std::string_view text, int line);
  bool HasWord(std::string_view before, std::string_view word);
  std::string ExplainedPage() const;
  const std::string& PagesText(); // of that page, or of all

  const StoryScript& script_;
  const ContentTexts& texts_;
  Conversion& conversion_;
  std::string pagesText_;
};
