/*
 * Decodes an Ogg Vorbis file that lies in memory, with libvorbisfile reading through the callbacks
 * in Memory. The constructor opens it and learns rate, channels and length; comments, Seek and
 * Read need that to have worked, as file_ is null otherwise.
 */
#include "engine/sound/VorbisReader.h"

#include <algorithm>
#include <cstring>

#include <vorbis/vorbisfile.h>

#include "engine/text/Numbers.h"

namespace engine {

struct VorbisReader::Memory {
  static size_t Read(void* to, size_t size, size_t count, void* source) {
    Memory& memory = *static_cast<Memory*>(source);
    const size_t length = std::min(size * count, memory.bytes.size() - memory.at);
    std::memcpy(to, memory.bytes.data() + memory.at, length);
    memory.at += length;
    return length / size;
  }
  static int Seek(void* source, ogg_int64_t offset, int from) {
    Memory& memory = *static_cast<Memory*>(source);
    const auto size = static_cast<ogg_int64_t>(memory.bytes.size());
    const ogg_int64_t start = from == SEEK_CUR ? static_cast<ogg_int64_t>(memory.at) : from == SEEK_END ? size : 0;
    // Compared without adding first, which could overflow. It also keeps at within the bytes, on
    // which the subtraction in Read depends.
    if (offset < -start || offset > size - start) return -1;
    memory.at = static_cast<size_t>(start + offset);
    return 0;
  }
  static long Tell(void* source) { return static_cast<long>(static_cast<Memory*>(source)->at); }

  std::string_view bytes;
  size_t at = 0;
};

// The bytes are not copied and must outlive the reader. Memory has its own allocation because the
// library keeps a pointer to it.
VorbisReader::VorbisReader(std::string_view file)
    : memory_(new Memory{.bytes = file}), file_(std::make_unique<OggVorbis_File>()) {
  if (ov_open_callbacks(memory_.get(), file_.get(), nullptr, 0, {Memory::Read, Memory::Seek, nullptr, Memory::Tell})) {
    // A failed open has cleaned up already, so the destructor must not call ov_clear.
    file_.reset();
    return;
  }
  const vorbis_info& info = *ov_info(file_.get(), -1);
  rate_ = static_cast<int>(info.rate);
  channels_ = info.channels;
  const bool isPlain = ov_streams(file_.get()) == 1 && channels_ <= 2 && rate_ > 0;
  // Only a single stream of one or two channels gets its length here, and SoundFile::Open asks for
  // one above 0.
  if (isPlain) length_ = std::max<int64_t>(ov_pcm_total(file_.get(), -1), 0);
}

VorbisReader::~VorbisReader() {
  if (file_) ov_clear(file_.get());
}

std::optional<double> VorbisReader::Comment(const char* name) const {
  return ParseDouble(TextComment(name));
}

std::string_view VorbisReader::TextComment(const char* name) const {
  const char* text = vorbis_comment_query(ov_comment(file_.get(), -1), name, 0);
  return text ? text : "";
}

bool VorbisReader::Seek(int64_t frame) {
  return ov_pcm_seek(file_.get(), frame) == 0;
}

int VorbisReader::Read(float* left, float* right, int count) {
  int done = 0;
  while (done < count) {
    float** sides = nullptr;
    int section = 0;
    const long read = ov_read_float(file_.get(), &sides, count - done, &section);
    // A gap in the data is passed over; the end gives 0 and errors are negative.
    if (read == OV_HOLE) continue;
    if (read <= 0) break;
    std::copy_n(sides[0], read, left + done);
    // One channel goes to both sides.
    std::copy_n(sides[channels_ - 1], read, right + done);
    done += static_cast<int>(read);
  }
  return done;
}

} // namespace engine
