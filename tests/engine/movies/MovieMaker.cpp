/*
 * Encodes one flat picture per colour with Theora and joins the packets into an Ogg file in
 * memory. A sound is first written as a whole Ogg file and cut into pages, so that its first page
 * can go between the movie's first header and the others. Its remaining pages follow the headers,
 * before the pictures.
 */
#include "MovieMaker.h"

#include <stdexcept>

#include <theora/theoraenc.h>

#include "tools/packer/sounds/OggWriter.h"

namespace engine {

namespace {

void Append(std::string& file, const ogg_page& page) {
  file.append(reinterpret_cast<const char*>(page.header), size_t(page.header_len));
  file.append(reinterpret_cast<const char*>(page.body), size_t(page.body_len));
}

// The pages of a file, one by one.
std::vector<std::string> PagesOf(std::string file) {
  std::vector<std::string> pages;
  ogg_sync_state sync;
  ogg_sync_init(&sync);
  file.copy(ogg_sync_buffer(&sync, long(file.size())), file.size());
  ogg_sync_wrote(&sync, long(file.size()));
  // A page only points into the buffer of sync, so it is copied before the next one is taken out.
  for (ogg_page page; ogg_sync_pageout(&sync, &page) == 1;) Append(pages.emplace_back(), page);
  ogg_sync_clear(&sync);
  return pages;
}

} // namespace

std::string MakeMovie(int width, int height, const std::vector<Color32>& colors, const synth::Sound* sound) {
  th_info info;
  th_info_init(&info);
  // Theora codes whole blocks of 16 pixels: 50 x 30 becomes a frame of 64 x 32, of which the
  // picture size below marks the visible part.
  info.frame_width = ogg_uint32_t(width + 15) / 16 * 16;
  info.frame_height = ogg_uint32_t(height + 15) / 16 * 16;
  info.pic_width = ogg_uint32_t(width);
  info.pic_height = ogg_uint32_t(height);
  info.fps_numerator = 10;
  info.fps_denominator = 1;
  info.quality = 60;
  info.pixel_fmt = TH_PF_420;
  th_enc_ctx* encoder = th_encode_alloc(&info);
  if (!encoder) throw std::runtime_error("no movie of that size");
  th_comment comment;
  th_comment_init(&comment);
  ogg_stream_state stream;
  ogg_stream_init(&stream, 77);

  std::vector<std::string> sounds = sound ? PagesOf(synth::WriteOgg(*sound, 0.3f)) : std::vector<std::string>();
  std::string file;
  ogg_packet packet;
  ogg_page page;
  // Ends a page even if it isn't full. The first header needs a page of its own, and each picture
  // is written as soon as it is encoded.
  const auto flush = [&] {
    while (ogg_stream_flush(&stream, &page) > 0) Append(file, page);
  };
  for (bool isFirst = true; th_encode_flushheader(encoder, &comment, &packet) > 0; isFirst = false) {
    ogg_stream_packetin(&stream, &packet);
    if (!isFirst) continue;
    flush(); // the heads of all streams come first
    if (sound) file += sounds.front();
  }
  flush();
  for (size_t i = 1; i < sounds.size(); i++) file += sounds[i];

  for (size_t i = 0; i < colors.size(); i++) {
    const Color32& color = colors[i];
    // RGB to YCbCr in the narrow range of video, in whole numbers: white gets a brightness of 16 +
    // 219 = 235.
    const unsigned char values[] = {
        static_cast<unsigned char>(16 + (66 * color.r + 129 * color.g + 25 * color.b) / 256),
        static_cast<unsigned char>(128 + (-38 * color.r - 74 * color.g + 112 * color.b) / 256),
        static_cast<unsigned char>(128 + (112 * color.r - 94 * color.g - 18 * color.b) / 256)};
    std::vector<unsigned char> pixels[3];
    th_ycbcr_buffer planes;
    for (int plane = 0; plane < 3; plane++) {
      // With 4:2:0 the two colour planes have half the width and half the height.
      const int share = plane == 0 ? 1 : 2;
      planes[plane] = {int(info.frame_width) / share, int(info.frame_height) / share, int(info.frame_width) / share,
                       nullptr};
      pixels[plane].assign(size_t(planes[plane].width) * size_t(planes[plane].height), values[plane]);
      planes[plane].data = pixels[plane].data();
    }
    th_encode_ycbcr_in(encoder, planes);
    // The encoder has to be emptied after each picture, and the last one marks the end of the
    // stream.
    while (th_encode_packetout(encoder, i + 1 == colors.size(), &packet) > 0) {
      ogg_stream_packetin(&stream, &packet);
      flush();
    }
  }
  ogg_stream_clear(&stream);
  th_comment_clear(&comment);
  th_info_clear(&info);
  th_encode_free(encoder);
  return file;
}

} // namespace engine
