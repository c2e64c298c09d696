#include "UnplacedFields.h"

#include "PageTemplate.h"

std::set<UnplacedField> FindUnplacedFields(const ContentTexts& texts) {
  const PageKinds kinds(texts);
  std::set<UnplacedField> found;
  for (const ContentTexts::File& file : texts.Find(".page.txt")) {
    if (file.name.starts_with("sample")) continue; // only in pictures
    // How large pictures are doesn't matter here.
    PageTemplate page(ReadTextLines(file.text, file.path), kinds, [](std::string_view) { return nullptr; });
    found.merge(page.unplaced);
  }
  return found;
}
