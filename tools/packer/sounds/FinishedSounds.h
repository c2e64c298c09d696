#pragma once

#include <string>

#include "tools/packer/Conversion.h"
#include "tools/packer/SourceKind.h"

// Making sounds takes seconds. What was made is kept, named after all that it was made of, this code included.
class FinishedSounds {
 public:
  using Make = void (*)(const Source& source, Conversion& conversion);

  static inline std::string folder;    // where they are kept; nowhere while it is empty
  static inline bool isSketch = false; // music is silent, and there at once

  // Takes the source's sounds from the folder, or makes them. For any thread.
  static void Convert(const Source& source, Conversion& conversion, Make make);
  // Makes on all cores what the folder lacks for the sources of a content folder.
  static void MakeAll(const std::string& content);

 private:
  static std::string PathFor(const Source& source);
  static void DeleteOld();
};
