#include "UnplacedFields.h"

#include "PageTemplate.h"

std::map<std::string, std::set<UnplacedField>> FindUnplacedFields(const ContentTexts& texts) {
  const PageKinds kinds(texts);
  std::map<std::string, std::set<UnplacedField>> found;
  for (const ContentTexts::File& file : texts.Find(".page.txt")) {
    if (file.name.starts_with("sample")) continue; // only in pictures
    // How large pictures are doesn't matter here.
    const PageTemplate page(ReadTextLines(file.text, file.path), kinds, [](std::string_view) { return nullptr; });
    for (const UnplacedField& field : page.unplaced) {
      found[field.place.substr(0, field.place.rfind('/'))].insert(field);
    }
  }
  return found;
}
