#include "analysis/DIYSongData.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <type_traits>

#include "data/tables/PlayerSongRecord.h"
#include "engine/audio/Clip.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"

namespace skip {

namespace {

constexpr std::string_view kHead = "skipstone heard 1\n";  // counts up when the form changes
// Counts up when music is heard otherwise: then the player's songs get their better road.
constexpr int kEars = 3;
constexpr int kLoudest = 1 << 24;  // half an hour of the loudest noise comes to less

// The same walk over a record writes and reads it.
class Writer {
 public:
  explicit Writer(std::string& to) : to(to) {}
  template <class T>
  void Value(const T& value) {
    static_assert(std::is_trivially_copyable_v<T>);
    to.append(reinterpret_cast<const char*>(&value), sizeof value);
  }
  template <class List>
  void Items(const List& list) {
    Value(static_cast<std::uint32_t>(list.size()));
    to.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof list[0]);
  }

 private:
  std::string& to;
};

class Reader {
 public:
  explicit Reader(std::string_view from) : from(from) {}
  bool whole = true;  // nothing was missing so far
  bool AtEnd() const { return from.empty(); }

  template <class T>
  void Value(T& value) {
    Take(&value, sizeof value);
  }
  template <class List>
  void Items(List& list) {
    std::uint32_t count = 0;
    Value(count);
    if (count > from.size() / sizeof list[0]) whole = false;
    if (!whole) return;
    list.resize(count);
    Take(list.data(), count * sizeof list[0]);
  }

 private:
  void Take(void* to, std::size_t size) {
    whole = whole && size <= from.size();
    if (!whole || size == 0) return;
    std::memcpy(to, from.data(), size);
    from.remove_prefix(size);
  }
  std::string_view from;
};

template <class Data, class Way>
void Walk(Data& data, Way& way) {
  way.Value(data.length);
  way.Value(data.sample);
  way.Items(data.name);
  for (auto& band : data.analyses) {
    way.Items(band.name);
    for (auto* values : {&band.magnitude, &band.magnitudeSmooth, &band.flux, &band.magnitudeAvg})
      way.Items(*values);
    way.Items(band.onsets);
  }
  way.Items(data.beats);
  way.Items(data.changes);
}

bool FitsTogether(const DIYSongData& data) {
  const auto inside = [&](const auto& list) {
    return std::ranges::all_of(
        list, [&](const auto& entry) { return entry.index >= 0 && entry.index < data.length; });
  };
  const auto whole = [&](const AnalysisData& band) {
    const auto size = static_cast<std::size_t>(data.length);
    return band.magnitude.size() == size && band.magnitudeSmooth.size() == size &&
           band.flux.size() == size && band.magnitudeAvg.size() == size && inside(band.onsets);
  };
  return data.length >= 0 && std::ranges::all_of(data.analyses, whole) && inside(data.beats) &&
         inside(data.changes);
}

}  // namespace

std::string DIYSongData::PathOf(const std::string& name) {
  return Files::Join(engine().files->Folder(), HeardFileOf(name)).value_or("");
}

int DIYSongData::SampleOf(const Clip& clip) {
  constexpr int kEvery = 8, kPiece = 8192;  // seconds, samples
  constexpr double kFineness = 4;
  std::vector<float> piece(static_cast<std::size_t>(kPiece) * clip.Channels());
  double loudness = 0;
  for (int second = 0; static_cast<float>(second) < clip.Length(); second += kEvery) {
    clip.Read(second * clip.Rate(), kPiece, piece.data());
    for (const float sample : piece) loudness += std::abs(sample);
  }
  return kEars * kLoudest + static_cast<int>(kFineness * loudness);
}

// On another processor, or with another version of the decoder, single samples of a file come
// out otherwise. Were it all of them, the number would move by one; another take moves it by
// hundreds.
bool DIYSongData::IsSampleOf(int known, const Clip& clip) {
  return std::abs(std::int64_t{known} - SampleOf(clip)) <= 2;
}
bool DIYSongData::IsTakeOf(int known, const Clip& clip) {
  const auto is = [known](const Clip& heard) {
    return std::abs(known % kLoudest - SampleOf(heard) % kLoudest) <= 2;
  };
  return is(clip) || is(clip.WithSkippedEnd());  // songs once went on to a hidden track
}

void DIYSongData::Serialize(const std::string& path) const {
  std::string content(kHead);
  Writer writer(content);
  Walk(*this, writer);
  if (!path.empty()) Files::WritePath(path, content);
}

std::optional<DIYSongData> DIYSongData::Deserialize(const std::string& path) {
  const auto content = Files::ReadPath(path);
  if (!content) return {};
  const std::string_view text(reinterpret_cast<const char*>(content->data()), content->size());
  if (!text.starts_with(kHead)) return {};
  DIYSongData data;
  Reader reader(text.substr(kHead.size()));
  Walk(data, reader);
  if (!reader.whole || !reader.AtEnd() || !FitsTogether(data)) return {};
  return data;
}

}  // namespace skip
