#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// Reads the pictures of a movie that lies in memory: an Ogg file with a Theora stream. Damaged parts are left out.
class MovieReader {
 public:
  // The file must outlive its reader.
  explicit MovieReader(std::string_view file);
  ~MovieReader();

  bool IsOpen() const;
  int Width() const;
  int Height() const;

  struct Frame {
    double end = 0;                // seconds since the start of the movie
    std::vector<std::byte> pixels; // as a texture takes them: four bytes each, from the bottom upwards
  };
  // Decodes the next picture, but passes over all that are over at that time; false at the end.
  bool Read(Frame& frame, double from = 0);

 private:
  struct Stream;
  std::unique_ptr<Stream> stream_;
};

} // namespace engine
