/*
 * Unpacks with zlib into a text that grows up to the limit, first expecting a header and then,
 * from the beginning again, raw deflate data.
 */
#include "net/http/Unpack.h"

#include <algorithm>

#include <zlib.h>

namespace {

std::optional<std::string> Inflate(std::string_view packed, size_t limit, int windowBits) {
  z_stream stream{};
  if (inflateInit2(&stream, windowBits) != Z_OK) return std::nullopt;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = uInt(packed.size());

  std::string unpacked;
  int result = Z_OK;
  while (result == Z_OK && unpacked.size() < limit) {
    const size_t done = unpacked.size();
    // The room at least doubles each round, up to the limit: 100 packed bytes get 1424 at first,
    // then 2848.
    unpacked.resize(std::min(limit, std::max(done * 2, packed.size() * 4 + 1024)));
    stream.next_out = reinterpret_cast<Bytef*>(unpacked.data() + done);
    stream.avail_out = uInt(unpacked.size() - done);
    result = inflate(&stream, Z_NO_FLUSH);
    unpacked.resize(stream.total_out);
  }
  inflateEnd(&stream);
  // Input that is cut off ends in an error of zlib, and reaching the limit too early leaves Z_OK;
  // both give nothing.
  return result == Z_STREAM_END ? std::optional(std::move(unpacked)) : std::nullopt;
}

} // namespace

std::optional<std::string> Unpack(std::string_view packed, size_t limit) {
  // Adding 32 lets zlib tell a gzip from a zlib header by itself; a negative value means that
  // there is none.
  constexpr int anyHeader = 32 + MAX_WBITS;
  constexpr int noHeader = -MAX_WBITS;
  std::optional<std::string> unpacked = Inflate(packed, limit, anyHeader);
  return unpacked ? unpacked : Inflate(packed, limit, noHeader);
}
