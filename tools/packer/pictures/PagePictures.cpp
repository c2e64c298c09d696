/*
 * Looks up pictures by name and keeps each answer, found or not, so a repeated name costs one
 * search of the map.
 */
#include "PagePictures.h"

#include "engine/text/Numbers.h"
#include "tools/packer/AssetPlace.h"
#include "tools/packer/Digest.h"

const PagePicture* PagePictures::Find(std::string_view name) {
  auto found = found_.find(name);
  if (found == found_.end()) {
    const WantedPicture* wanted = pictures_->Find(name);
    PagePicture picture;
    if (wanted) {
      const PictureSheet::Frame frame = pictures_->FrameOf(*wanted);
      picture = {frame.size, frame.border, AssetPlace(wanted->path).Reference()};
    }
    // A missing picture is kept too, with an empty reference that the return below turns into
    // null. Map elements don't move, so earlier pointers stay valid.
    found = found_.emplace(name, std::move(picture)).first;
  }
  return found->second.reference.empty() ? nullptr : &found->second;
}

std::string PagePictures::Digest() const {
  ::Digest digest;
  for (const WantedPicture& wanted : pictures_->All()) {
    const auto [size, border] = pictures_->FrameOf(wanted);
    digest.Add(wanted.path);
    for (float number : {size.x, size.y, border.x, border.y, border.z, border.w})
      digest.Add(" " + engine::ToText(number));
  }
  return digest.Text();
}
