/*
 * Builds the triangles of models from lines and functions. An Outline gives a Rim, and Sweep sets
 * one row of vertices along that rim for each profile point; Net fills a grid from a function
 * instead. Both append their vertices row by row and then call Join, which adds the triangles and
 * has SmoothNormals work out the normals of the new shape alone. All of it goes into one
 * Triangles, so indices count from where the shape's own vertices begin.
 */
#include "Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

namespace skip {

namespace {
// The sign is put back afterwards because std::pow gives NaN for a negative base with a fractional
// exponent. Exponents below 1 push values outwards: 0.25 with 0.5 becomes 0.5.
float Bend(float value, float power) {
  return std::copysign(std::pow(std::abs(value), power), value);
}

void SetColor(MeshVertex& vertex, const Color& color) {
  const float parts[] = {color.r, color.g, color.b, color.a};
  std::transform(parts, parts + 4, vertex.color, [](float part) {
    return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
  });
}

// Corners at one place share a normal, also where the picture's edges meet.
void SmoothNormals(Triangles& all, std::size_t firstVertex, std::size_t firstIndex) {
  std::map<std::array<long, 3>, Vec3> sums;
  const auto key = [&](std::uint32_t index) {
    const Vec3& at = all.vertices[index].position;
    return std::array{std::lround(at.x * 1e4f), std::lround(at.y * 1e4f), std::lround(at.z * 1e4f)};
  };
  for (std::size_t i = firstIndex; i < all.indices.size(); i += 3) {
    const auto corner = [&](std::size_t n) { return all.vertices[all.indices[i + n]].position; };
    // Left unscaled, the cross product is as long as twice the triangle's area, so large faces
    // weigh more than slivers.
    const Vec3 face = glm::cross(corner(1) - corner(0), corner(2) - corner(0));
    for (std::size_t n = 0; n < 3; ++n) sums[key(all.indices[i + n])] += face;
  }
  for (std::size_t i = firstVertex; i < all.vertices.size(); ++i) {
    const Vec3 sum = sums[key(static_cast<std::uint32_t>(i))];
    // Corners without a triangle have no sum to scale and look straight up.
    all.vertices[i].normal = glm::length(sum) > 0 ? glm::normalize(sum) : Vec3(0, 1, 0);
  }
}

// Joins rows of points. With columns to the right, rows that come nearer look up.
void Join(int rows, int columns, std::size_t first, Triangles& to) {
  const std::size_t firstIndex = to.indices.size();
  for (int row = 0; row + 1 < rows; ++row)
    for (int column = 0; column + 1 < columns; ++column) {
      const auto at = [&](int r, int c) {
        return static_cast<std::uint32_t>(first + static_cast<std::size_t>(r * columns + c));
      };
      const std::uint32_t corners[] = {at(row, column),     at(row, column + 1),
                                       at(row + 1, column), at(row + 1, column),
                                       at(row, column + 1), at(row + 1, column + 1)};
      for (int i = 0; i < 6; i += 3) {
        const Vec3 a = to.vertices[corners[i]].position, b = to.vertices[corners[i + 1]].position,
                   c = to.vertices[corners[i + 2]].position;
        if (glm::length(glm::cross(b - a, c - a)) > 1e-9f)  // none in the middle of a disc
          to.indices.insert(to.indices.end(), corners + i, corners + i + 3);
      }
    }
  SmoothNormals(to, first, firstIndex);
}
}  // namespace

Vec2 Outline::At(float turn) const {
  const float angle = turn * 2 * kPi;
  // The two waves add up to 1 at most, so the outline stays between 1 - wobble and 1 + wobble of
  // its size. Both go round a whole number of times, so the line meets itself after a full turn.
  const float grow =
      1 + wobble * (0.6f * std::sin(angle * 3 + 0.7f) + 0.4f * std::sin(angle * 5 + 2.1f));
  return half * Vec2(Bend(std::cos(angle), 2 / power), Bend(std::sin(angle), 2 / power)) * grow;
}

Vec2 Outline::Normal(float turn) const {
  const float step = 1e-3f;
  const Vec2 along = At(turn + step) - At(turn - step);
  return glm::length(along) > 0 ? glm::normalize(Vec2(along.y, -along.x)) : Vec2(0);
}

Rim Outline::Along(float from, float to) const {
  // Points lie where the line bends: that keeps all straight pieces equally near to it.
  constexpr int steps = 2000;
  const auto turn = [&](int step) { return from + (to - from) * static_cast<float>(step) / steps; };
  std::vector<float> way = {0};
  Vec2 before = Normal(from);
  for (int i = 1; i <= steps; ++i) {
    const Vec2 out = Normal(turn(i));
    const float bend = glm::distance(out, before),
                length = glm::distance(At(turn(i)), At(turn(i - 1)));
    // Equal shares of this sum keep the pieces about equally far from the curve: where it bends
    // four times as sharply, points stand twice as close, and straight stretches add next to
    // nothing.
    way.push_back(way.back() + std::sqrt(bend * length));
    before = out;
  }
  Rim rim;
  for (int i = 0; i <= segments; ++i) {
    const float share = way.back() * static_cast<float>(i) / static_cast<float>(segments);
    // Leaving the last entry out of the search means that a share lifted above it by rounding
    // still gives step 2000.
    const auto step = std::lower_bound(way.begin(), way.end() - 1, share) - way.begin();
    const float at = turn(static_cast<int>(step));
    rim.push_back({At(at), Normal(at), Vec2(0)});
  }
  return rim;
}

Rim Outline::Around() const { return Along(0, 1); }

Rim Outline::Bay(float length) const {
  Rim rim = Along(0.5f, 1);
  // The middle moves along with the end points, so a smaller share pulls them in sideways only: at
  // share 0.5 this one lies at (-half.x / 2, length).
  rim.insert(rim.begin(), {{-half.x, length}, {-1, 0}, {0, length}});
  rim.push_back({{half.x, length}, {1, 0}, {0, length}});
  return rim;
}

Rim Outline::Bank(float length, float side) const {
  // The sign turns the direction, too: the right side runs into the distance and the left one
  // back, the same way round as Around, so the triangles of both face alike.
  const float end = length / 2 * side;
  return {{{half.x * side, -end}, {side, 0}, {0, -end}},
          {{half.x * side, end}, {side, 0}, {0, end}}};
}

void Sweep(const Rim& rim, const Vec2& half, const std::vector<ProfilePoint>& profile,
           Mapping mapping, const Tint& tint, Triangles& to) {
  // How far each point is from the first, along the surface on the side of x.
  std::vector<float> way = {0};
  for (std::size_t i = 1; i < profile.size(); ++i) {
    const auto flat = [&](const ProfilePoint& point) {
      return Vec2(point.share * half.x + point.out, point.height);
    };
    way.push_back(way.back() + glm::distance(flat(profile[i - 1]), flat(profile[i])));
  }

  const std::size_t first = to.vertices.size();
  for (std::size_t i = 0; i < profile.size(); ++i)
    for (std::size_t k = 0; k < rim.size(); ++k) {
      const Vec2 at = rim[k].middle + (rim[k].at - rim[k].middle) * profile[i].share +
                      rim[k].out * profile[i].out;
      const float turn = static_cast<float>(k) / static_cast<float>(rim.size() - 1);
      const float share = way.back() > 0 ? way[i] / way.back() : 0;
      MeshVertex vertex;
      vertex.position = {at.x, profile[i].height, at.y};
      // Plan maps the size to 0 to 1, with the far side at 0: half.x 2 and at.x 1 give 0.75
      // across. Points beyond half leave that range.
      vertex.uv =
          mapping == Mapping::Wrap ? Vec2(turn, share) : Vec2(0.5f) + at / half * Vec2(0.5f, -0.5f);
      const Color color = tint(share), own = profile[i].color;
      SetColor(vertex, {color.r * own.r, color.g * own.g, color.b * own.b, color.a * own.a});
      to.vertices.push_back(vertex);
    }
  const std::size_t firstIndex = to.indices.size();
  Join(static_cast<int>(profile.size()), static_cast<int>(rim.size()), first, to);
  // From the edge to the middle: turning the whole list round turns the triangles, too.
  std::reverse(to.indices.begin() + static_cast<std::ptrdiff_t>(firstIndex), to.indices.end());
  // Reversed, a b c d e f reads f e d c b a; swapping the ends of each three gives d e f a b c, so
  // the order changes but each triangle faces as before.
  for (std::size_t i = firstIndex; i < to.indices.size(); i += 3)
    std::swap(to.indices[i], to.indices[i + 2]);
}

void Net(int across, int along, const std::function<Vec3(float, float)>& place, const Tint& tint,
         Triangles& to) {
  const std::size_t first = to.vertices.size();
  // The row with v = 1 comes first, since Join's winding depends on the order of rows. With along
  // 2, v runs 1, 0.5, 0. Both counts divide, so they must be at least 1.
  for (int row = along; row >= 0; --row)
    for (int column = 0; column <= across; ++column) {
      const float u = static_cast<float>(column) / static_cast<float>(across),
                  v = static_cast<float>(row) / static_cast<float>(along);
      MeshVertex vertex;
      vertex.position = place(u, v);
      vertex.uv = {u, 1 - v};
      SetColor(vertex, tint(v));
      to.vertices.push_back(vertex);
    }
  Join(along + 1, across + 1, first, to);
}

}  // namespace skip
