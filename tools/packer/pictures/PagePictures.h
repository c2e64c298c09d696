#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "Pictures.h"
#include "tools/packer/pages/PageFields.h"

// Gives pages what they need to know of pictures, by a name in a source *.svg or by the path that the game asks for.
class PagePictures {
 public:
  explicit PagePictures(std::shared_ptr<const Pictures> pictures) : pictures_(std::move(pictures)) {}

  // Null when there is none.
  const PagePicture* Find(std::string_view name);
  // Tells apart all that pages can know of them.
  std::string Digest() const;

 private:
  std::shared_ptr<const Pictures> pictures_;
  std::map<std::string, PagePicture, std::less<>> found_;
};
