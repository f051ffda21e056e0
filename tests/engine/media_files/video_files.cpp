#include "tests/engine/media_files/video_files.h"

#include <theora/theoraenc.h>

#include "tools/sound_maker/ogg_pages.h"

std::string theoraFile(const std::vector<int>& brightness) {
  constexpr int kWidth = 32, kHeight = 16;
  th_info info;
  th_info_init(&info);
  info.frame_width = info.pic_width = kWidth;
  info.frame_height = info.pic_height = kHeight;
  info.fps_numerator = 10;
  info.fps_denominator = 1;
  info.pixel_fmt = TH_PF_420;
  info.quality = 40;
  info.keyframe_granule_shift = 6;
  th_enc_ctx* encoder = th_encode_alloc(&info);
  th_comment comment;
  th_comment_init(&comment);

  OggPages pages(2);
  ogg_packet packet;
  for (int i = 0; th_encode_flushheader(encoder, &comment, &packet) > 0; ++i) {
    pages.add(packet);
    if (i == 0) pages.endPage();  // the first one stands alone, so that readers see what the file holds
  }
  pages.endPage();
  for (std::size_t i = 0; i < brightness.size(); ++i) {
    std::vector<unsigned char> light(kWidth * kHeight, static_cast<unsigned char>(brightness[i]));
    std::vector<unsigned char> color(kWidth * kHeight / 4, 128);
    th_ycbcr_buffer picture = {{kWidth, kHeight, kWidth, light.data()},
                               {kWidth / 2, kHeight / 2, kWidth / 2, color.data()},
                               {kWidth / 2, kHeight / 2, kWidth / 2, color.data()}};
    th_encode_ycbcr_in(encoder, picture);
    while (th_encode_packetout(encoder, i + 1 == brightness.size(), &packet) > 0) pages.add(packet);
    pages.endPage();
  }
  th_comment_clear(&comment);
  th_info_clear(&info);
  th_encode_free(encoder);
  return pages.text();
}

std::string joinedFile(const std::string& video, const std::string& sound) {
  const std::size_t videoStart = video.find("OggS", 4), soundStart = sound.find("OggS", 4);
  return video.substr(0, videoStart) + sound.substr(0, soundStart) + video.substr(videoStart) +
         sound.substr(soundStart);
}
