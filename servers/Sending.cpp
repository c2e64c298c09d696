/*
 * Sends an answer after applying the fault's effects in a fixed order: padding, packing, cutting,
 * then delay.
 */
#include "Sending.h"

#include <algorithm>

#include <zlib.h>

namespace servers {
namespace {

std::string Gzip(std::string_view bytes) {
  constexpr int gzipHeader = 16 + MAX_WBITS;
  z_stream stream{};
  deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, gzipHeader, 8, Z_DEFAULT_STRATEGY);
  // deflateBound gives the most that the packed bytes can take, so a single deflate call with
  // Z_FINISH has room for them.
  std::string packed(deflateBound(&stream, uLong(bytes.size())), '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = uInt(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = uInt(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

} // namespace

void Send(Connection& connection, HttpAnswer answer, const Fault& fault) {
  if (fault.hangup) return connection.Close();
  // Never shortens the body. With megabytes = 3 it grows to 3 * 1048576 bytes, before any packing.
  answer.body.resize(std::max(answer.body.size(), size_t(fault.megabytes) << 20), ' ');
  if (fault.gzip) {
    answer.body = Gzip(answer.body);
    answer.headers += "Content-Encoding: gzip\r\n";
  }
  // Made from the whole body, even if only half of it follows.
  connection.Send(answer.Head());
  connection.Send(std::string_view(answer.body).substr(0, answer.body.size() / (fault.half ? 2 : 1)));
  if (fault.half) connection.Close();
  if (const double late = fault.late + answer.late; late > 0) connection.HoldBack(late);
  if (fault.silent) connection.HoldBackForGood();
}

} // namespace servers
