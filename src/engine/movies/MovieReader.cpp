#include "engine/movies/MovieReader.h"

#include <algorithm>
#include <cstring>

#include <theora/theoradec.h>

namespace engine {

struct MovieReader::Stream {
  explicit Stream(std::string_view file) : rest(file) {
    ogg_sync_init(&sync);
    th_info_init(&info);
    th_comment_init(&comment);
    ReadHeaders();
  }
  ~Stream() {
    if (decoder) th_decode_free(decoder);
    if (setup) th_setup_free(setup);
    th_comment_clear(&comment);
    th_info_clear(&info);
    if (isFound) ogg_stream_clear(&stream);
    ogg_sync_clear(&sync);
  }
  Stream(const Stream&) = delete;
  Stream& operator=(const Stream&) = delete;

  // The next page of any stream; false at the end of the file.
  bool NextPage(ogg_page& page) {
    while (ogg_sync_pageout(&sync, &page) != 1) {
      if (rest.empty()) return false;
      constexpr size_t portion = 1 << 14;
      const size_t length = std::min(portion, rest.size());
      std::memcpy(ogg_sync_buffer(&sync, long(length)), rest.data(), length);
      ogg_sync_wrote(&sync, long(length));
      rest.remove_prefix(length);
    }
    return true;
  }

  // The next packet of the pictures.
  bool NextPacket(ogg_packet& packet) {
    int found;
    while ((found = ogg_stream_packetout(&stream, &packet)) != 1) {
      if (found < 0) continue; // a gap: the next one follows
      ogg_page page;
      do {
        if (!NextPage(page)) return false;
      } while (ogg_page_serialno(&page) != stream.serialno);
      ogg_stream_pagein(&stream, &page);
    }
    return true;
  }

  // The streams of a file all begin at its start. The first whose head is that of pictures is ours.
  void ReadHeaders() {
    ogg_page page;
    ogg_packet packet;
    while (!isFound && NextPage(page) && ogg_page_bos(&page)) {
      ogg_stream_init(&stream, ogg_page_serialno(&page));
      ogg_stream_pagein(&stream, &page);
      isFound = ogg_stream_packetout(&stream, &packet) == 1 && th_decode_headerin(&info, &comment, &setup, &packet) > 0;
      if (!isFound) ogg_stream_clear(&stream);
    }
    if (!isFound) return;
    int more = 1;
    while (more > 0 && NextPacket(packet)) more = th_decode_headerin(&info, &comment, &setup, &packet);
    const bool isPicture = info.pic_width > 0 && info.pic_height > 0 && info.fps_numerator > 0;
    if (more != 0 || !isPicture) return;
    decoder = th_decode_alloc(&info, setup);
    isPending = decoder != nullptr; // the packet that ended the headers is the first picture
    pending = packet;
  }

  bool Decode(ogg_packet& packet, double& end) {
    ogg_int64_t place = 0;
    const int result = th_decode_packetin(decoder, &packet, &place);
    end = th_granule_time(decoder, place);
    return result == 0 || result == TH_DUPFRAME;
  }

  std::string_view rest;
  ogg_sync_state sync{};
  ogg_stream_state stream{};
  bool isFound = false;
  th_info info{};
  th_comment comment{};
  th_setup_info* setup = nullptr;
  th_dec_ctx* decoder = nullptr;
  ogg_packet pending{};
  bool isPending = false;
};

namespace {

constexpr std::byte ToByte(int value) {
  return static_cast<std::byte>(std::clamp(value, 0, 255));
}

// Video colours (ITU-R BT.601) as those of a texture, in 65,536ths.
void ToColors(const th_info& info, const th_ycbcr_buffer& planes, std::vector<std::byte>& pixels) {
  const int width = int(info.pic_width), height = int(info.pic_height);
  const int halvesX = info.pixel_fmt != TH_PF_444, halvesY = info.pixel_fmt == TH_PF_420;
  pixels.resize(size_t(width) * size_t(height) * 4);
  for (int row = 0; row < height; row++) {
    const int y = row + int(info.pic_y);
    const auto line = [&](int plane, int place) {
      return planes[plane].data + ptrdiff_t(planes[plane].stride) * place;
    };
    const unsigned char *light = line(0, y), *blue = line(1, y >> halvesY), *red = line(2, y >> halvesY);
    std::byte* to = pixels.data() + size_t(height - 1 - row) * size_t(width) * 4;
    for (int column = 0; column < width; column++, to += 4) {
      const int x = column + int(info.pic_x);
      const int l = 76309 * (light[x] - 16) + 32768, b = blue[x >> halvesX] - 128, r = red[x >> halvesX] - 128;
      to[0] = ToByte((l + 104597 * r) >> 16);
      to[1] = ToByte((l - 25675 * b - 53279 * r) >> 16);
      to[2] = ToByte((l + 132201 * b) >> 16);
      to[3] = std::byte{255};
    }
  }
}

} // namespace

MovieReader::MovieReader(std::string_view file) : stream_(std::make_unique<Stream>(file)) {}
MovieReader::~MovieReader() = default;

bool MovieReader::IsOpen() const {
  return stream_->decoder != nullptr;
}

int MovieReader::Width() const {
  return int(stream_->info.pic_width);
}

int MovieReader::Height() const {
  return int(stream_->info.pic_height);
}

bool MovieReader::Read(Frame& frame, double from) {
  if (!IsOpen()) return false;
  ogg_packet packet;
  do {
    if (std::exchange(stream_->isPending, false)) {
      packet = stream_->pending;
    } else if (!stream_->NextPacket(packet)) {
      return false;
    }
  } while (!stream_->Decode(packet, frame.end) || frame.end <= from);
  th_ycbcr_buffer planes;
  th_decode_ycbcr_out(stream_->decoder, planes);
  ToColors(stream_->info, planes, frame.pixels);
  return true;
}

} // namespace engine
