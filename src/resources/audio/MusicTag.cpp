/*
 * Gathers title, artist, album, year and picture from a music file by way of TagLib. Read takes
 * the texts from the file's general tag and its property map, and sends them through Words, which
 * leaves one short line of UTF-8. Pictures have no place common to the formats, so the PictureIn
 * that takes a file finds out its kind and hands over to the one for that kind of tag. Where no
 * picture is found, empty bytes come back, and nothing is kept between calls.
 */
#include "resources/audio/MusicTag.h"

#include <apefile.h>
#include <apetag.h>
#include <asftag.h>
#include <attachedpictureframe.h>
#include <fileref.h>
#include <flacfile.h>
#include <id3v2tag.h>
#include <mp4tag.h>
#include <mpegfile.h>
#include <tfilestream.h>
#include <tpropertymap.h>
#include <unicode/brkiter.h>
#include <wavfile.h>
#include <wavpackfile.h>
#include <xiphcomment.h>

#include <algorithm>

namespace skip {

namespace {

// With all their accents.
std::string FirstLetters(const std::string& text) {
  // Counted as a reader sees them: a letter together with its accents is one, however many bytes
  // it takes.
  constexpr int kMost = 200;
  auto letters = icu::UnicodeString::fromUTF8(text);
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<icu::BreakIterator> ends(
      icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), status));
  ends->setText(letters);
  // Steps over 200 boundaries from the start. A text of 199 characters has too few and goes back
  // as it came; one of 200 is cut at its own end, which changes nothing.
  const int end = ends->next(kMost);
  if (end == icu::BreakIterator::DONE) return text;
  std::string first;
  letters.truncate(end);
  return letters.toUTF8String(first);
}

// On one line that a screen can show, whatever the file holds.
std::string Words(const TagLib::String& told) {
  std::string text = FirstLetters(told.to8Bit(/*unicode=*/true));
  // Unsigned, because the bytes of letters beyond ASCII could otherwise be negative and would
  // count as less than a space.
  std::ranges::replace_if(
      text, [](unsigned char letter) { return letter < ' '; }, ' ');
  // In a text of nothing but spaces none is found, and npos + 1 is 0: all of it goes. Read needs
  // that emptiness to pass on to the next artist.
  return text.erase(text.find_last_not_of(' ') + 1);
}

TagLib::ByteVector FirstOf(const TagLib::List<TagLib::FLAC::Picture*>& pictures) {
  return pictures.isEmpty() ? TagLib::ByteVector() : pictures.front()->data();
}

TagLib::ByteVector PictureIn(const TagLib::ID3v2::Tag* tag) {
  if (!tag) return {};
  const auto frames = tag->frameList("APIC");
  const auto* first = frames.isEmpty()
                          ? nullptr
                          : dynamic_cast<TagLib::ID3v2::AttachedPictureFrame*>(frames.front());
  return first ? first->picture() : TagLib::ByteVector();
}

TagLib::ByteVector PictureIn(const TagLib::MP4::Tag& tag) {
  const auto pictures = tag.item("covr").toCoverArtList();
  return pictures.isEmpty() ? TagLib::ByteVector() : pictures.front().data();
}

TagLib::ByteVector PictureIn(const TagLib::ASF::Tag& tag) {
  const auto pictures = tag.attribute("WM/Picture");
  return pictures.isEmpty() ? TagLib::ByteVector() : pictures.front().toPicture().picture();
}

// Behind the name that its file had.
TagLib::ByteVector PictureIn(const TagLib::APE::Tag* tag) {
  if (!tag) return {};
  const TagLib::ByteVector named = tag->itemListMap()["COVER ART (FRONT)"].binaryData();
  // Behind "a.jpg" and its zero byte, find gives 5 and the picture begins at 6. Without a zero it
  // gives -1, and the whole is taken.
  return named.mid(named.find('\0') + 1);
}

// FLAC, MP3, WAV, APE and WavPack are asked as files, since their general tag joins several kinds
// and no cast would reach the right one. Ogg, MP4 and ASF are known by the tag itself.
TagLib::ByteVector PictureIn(TagLib::File& file) {
  if (auto* flac = dynamic_cast<TagLib::FLAC::File*>(&file)) return FirstOf(flac->pictureList());
  if (auto* ogg = dynamic_cast<TagLib::Ogg::XiphComment*>(file.tag()))
    return FirstOf(ogg->pictureList());
  if (auto* mp3 = dynamic_cast<TagLib::MPEG::File*>(&file)) return PictureIn(mp3->ID3v2Tag());
  if (auto* wav = dynamic_cast<TagLib::RIFF::WAV::File*>(&file)) return PictureIn(wav->ID3v2Tag());
  if (auto* m4a = dynamic_cast<TagLib::MP4::Tag*>(file.tag())) return PictureIn(*m4a);
  if (auto* wma = dynamic_cast<TagLib::ASF::Tag*>(file.tag())) return PictureIn(*wma);
  if (auto* ape = dynamic_cast<TagLib::APE::File*>(&file)) return PictureIn(ape->APETag());
  if (auto* wv = dynamic_cast<TagLib::WavPack::File*>(&file)) return PictureIn(wv->APETag());
  return PictureIn(dynamic_cast<TagLib::ID3v2::Tag*>(file.tag()));  // AIFF
}

}  // namespace

MusicTag MusicTag::Read(const std::string& path) {
  TagLib::FileStream stream(path.c_str(), /*openReadOnly=*/true);
  // Does not own the stream, which must therefore be declared first, to go last.
  const TagLib::FileRef file(&stream, /*readAudioProperties=*/false);
  if (file.isNull() || !file.tag()) return {};
  const TagLib::Tag& told = *file.tag();
  MusicTag tag{Words(told.title()), {}, Words(told.album()), {}, {}};
  // Several artists, which the tag itself runs together; or else whose album it is.
  TagLib::PropertyMap all = file.file()->properties();
  // The first that is not empty after Words wins. Two entries "A" and "B" become "A, B".
  for (const auto& artist :
       {all["ARTIST"].toString(", "), told.artist(), all["ALBUMARTIST"].toString(", ")})
    if (tag.artist.empty()) tag.artist = Words(artist);
  // TagLib says 0 where no year is given.
  if (told.year() > 0) tag.year = std::to_string(told.year());
  const TagLib::ByteVector picture = PictureIn(*file.file());
  tag.picture.assign(picture.begin(), picture.end());
  return tag;
}

}  // namespace skip
