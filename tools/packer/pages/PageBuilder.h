#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "PageKinds.h"
#include "PageObject.h"

// Makes the objects of a page out of its lines and the kinds that these name.
class PageBuilder {
 public:
  explicit PageBuilder(const PageKinds& kinds) : kinds_(kinds) {}

  // The lines must outlive what comes of them. Null when nothing can be made of them.
  std::unique_ptr<PageObject> Build(const std::vector<PageLine>& lines);

  std::vector<std::string> complaints;
  std::set<std::string> missing; // classes that the game doesn't have yet

 private:
  std::unique_ptr<PageObject> BuildKind(const std::string& kind, const std::vector<std::string>& variants,
                                        const PageValues& given);
  std::unique_ptr<PageObject> BuildPlain(const std::string& component, const PageValues& given);
  void AddVariant(const std::string& name, PageValues& values);

  void Attach(PageObject& object, const PageLine& line, const PageValues& values, PageObject& owner);
  void AttachObjects(PageObject& object, const PageLine& line, const PageValues& values, PageObject& owner);
  void AddTween(PageObject& object, const PageLine& line);
  bool AddPart(PageObject& object, std::string_view names);
  void Set(PageObject& object, std::string_view field, const PageValue& value, size_t firstPart = 0);

  PageValues ValuesOf(const PageLine& line, const PageValues& values);
  PageValue Fill(const PageValue& value, const PageValues& values, std::string_view except = "");
  void Complain(const std::string& problem);

  const PageKinds& kinds_;
  std::string_view place_; // of the line that is read
  std::string feature_;    // the folder of the page: $feature
  int depth_ = 0;
};
