/*
 * Collects the finished pages in memory, while packets wait in the stream until a page is ended.
 */
#pragma once

#include <ogg/ogg.h>

#include <string>

// Writes the packets of one stream as the pages of a file.
class OggPages {
 public:
  explicit OggPages(int serial) { ogg_stream_init(&stream_, serial); }
  ~OggPages() { ogg_stream_clear(&stream_); }
  OggPages(const OggPages&) = delete;
  OggPages& operator=(const OggPages&) = delete;

  void add(ogg_packet& packet) { ogg_stream_packetin(&stream_, &packet); }
  // Forces out all that waits, as several pages if need be; without packets it adds nothing.
  // Packets added later are missing from the text until the next call.
  void endPage() {
    ogg_page page;
    while (ogg_stream_flush(&stream_, &page)) {
      text_.append(reinterpret_cast<char*>(page.header), static_cast<std::size_t>(page.header_len));
      text_.append(reinterpret_cast<char*>(page.body), static_cast<std::size_t>(page.body_len));
    }
  }
  const std::string& text() const { return text_; }

 private:
  ogg_stream_state stream_;
  std::string text_;
};
