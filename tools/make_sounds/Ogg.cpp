#include "Ogg.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace {

class Encoder {
 public:
  Encoder(const std::filesystem::path& file, int channels, float quality) : m_file(file, std::ios::binary) {
    vorbis_info_init(&m_info);
    if (vorbis_encode_init_vbr(&m_info, channels, kRate, quality) != 0)
      throw std::runtime_error("no Ogg encoder for " + file.string());
    vorbis_comment_init(&m_comment);
    vorbis_analysis_init(&m_state, &m_info);
    vorbis_block_init(&m_state, &m_block);
    ogg_stream_init(&m_stream, 1);
    writeHeaders();
  }
  Encoder(const Encoder&) = delete;
  ~Encoder() {
    ogg_stream_clear(&m_stream);
    vorbis_block_clear(&m_block);
    vorbis_dsp_clear(&m_state);
    vorbis_comment_clear(&m_comment);
    vorbis_info_clear(&m_info);
  }

  void write(const Channels& channels) {
    constexpr size_t kStep = 4096;
    const size_t length = channels.front().size();
    for (size_t at = 0; at < length; at += kStep) {
      const size_t count = std::min(kStep, length - at);
      float** buffer = vorbis_analysis_buffer(&m_state, static_cast<int>(count));
      for (size_t i = 0; i < channels.size(); ++i) std::copy_n(&channels[i][at], count, buffer[i]);
      vorbis_analysis_wrote(&m_state, static_cast<int>(count));
      writeBlocks();
    }
    vorbis_analysis_wrote(&m_state, 0);
    writeBlocks();
    m_file.close();
    if (!m_file) throw std::runtime_error("a sound could not be written");
  }

 private:
  void writeHeaders() {
    ogg_packet packets[3];
    vorbis_analysis_headerout(&m_state, &m_comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&m_stream, &packet);
    while (ogg_stream_flush(&m_stream, &m_page)) writePage();
  }

  void writeBlocks() {
    ogg_packet packet;
    while (vorbis_analysis_blockout(&m_state, &m_block) == 1) {
      vorbis_analysis(&m_block, nullptr);
      vorbis_bitrate_addblock(&m_block);
      while (vorbis_bitrate_flushpacket(&m_state, &packet)) {
        ogg_stream_packetin(&m_stream, &packet);
        while (ogg_stream_pageout(&m_stream, &m_page)) writePage();
      }
    }
  }

  void writePage() {
    m_file.write(reinterpret_cast<const char*>(m_page.header), m_page.header_len);
    m_file.write(reinterpret_cast<const char*>(m_page.body), m_page.body_len);
  }

  std::ofstream m_file;
  vorbis_info m_info;
  vorbis_comment m_comment;
  vorbis_dsp_state m_state;
  vorbis_block m_block;
  ogg_stream_state m_stream;
  ogg_page m_page;
};

}  // namespace

void writeOgg(const std::filesystem::path& file, const Channels& channels, float quality) {
  Encoder(file, static_cast<int>(channels.size()), quality).write(channels);
}
