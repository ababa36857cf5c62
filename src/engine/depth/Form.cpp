#include "depth/Form.h"

#include <array>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr int CornerSteps = 5, EdgeSteps = 3;
constexpr int Around = 4 * (CornerSteps + 1);
constexpr float QuarterTurn = std::numbers::pi_v<float> / 2;

// One line round a form. `out` leads away from its outline, `tilt` is 0 where it faces the player and 1 where
// it faces sideways.
struct Rib {
  float out;
  float side;  // 1 at the front, -1 at the back
  float rise;
  Vec2 normal;  // outwards and to the front
};

// Lays a skin over the ribs, which go from the front's middle, or the opening, to the back.
void AddSkin(FormMesh& mesh, std::span<const Rib> ribs, float rounding) {
  mesh.rounding = rounding;
  for (const Rib& rib : ribs) {
    for (int quarter = 0; quarter < 4; ++quarter) {
      Vec2 side{quarter == 0 || quarter == 3 ? 1.0f : -1.0f, quarter < 2 ? 1.0f : -1.0f};
      for (int step = 0; step <= CornerSteps; ++step) {
        float angle = (static_cast<float>(quarter) + static_cast<float>(step) / CornerSteps) * QuarterTurn;
        Vec2 way{std::cos(angle), std::sin(angle)};
        Vec2 inset = way * (rounding + rib.out) - side * rounding;
        Vec2 normal = way * rib.normal.x;
        mesh.corners.push_back(
            {{side.x, side.y, rib.side}, {inset.x, inset.y, rib.rise}, {normal.x, normal.y, rib.normal.y}});
      }
    }
  }
  for (int rib = 0; rib + 1 < static_cast<int>(ribs.size()); ++rib) {
    for (int i = 0; i < Around; ++i) {
      int a = rib * Around + i, b = rib * Around + (i + 1) % Around;
      for (int corner : {a, a + Around, b + Around, a, b + Around, b})
        mesh.triangles.push_back(static_cast<uint16_t>(corner));
    }
  }
}

FormMesh Bar() {
  constexpr float rounding = 0.26f, edge = 0.15f;
  std::vector<Rib> ribs;
  for (int step = 0; step <= EdgeSteps; ++step) {
    float angle = static_cast<float>(step) / EdgeSteps * QuarterTurn;
    Vec2 normal{std::sin(angle), std::cos(angle)};
    ribs.push_back({edge * (normal.x - 1), 1, edge * (normal.y - 1), normal});
  }
  ribs.push_back({0, -1, edge, {1, 0}});
  ribs.push_back({-edge, -1, 0, {0.5f, -0.85f}});
  FormMesh mesh;
  AddSkin(mesh, ribs, rounding);
  auto middle = static_cast<uint16_t>(mesh.corners.size());
  mesh.corners.push_back({{0, 0, 1}, {}, {0, 0, 1}});
  for (int i = 0; i < Around; ++i)
    for (int corner : {static_cast<int>(middle), i, (i + 1) % Around})
      mesh.triangles.push_back(static_cast<uint16_t>(corner));
  return mesh;
}

FormMesh Frame() {
  constexpr float rounding = 0.22f, width = 0.2f, edge = 0.07f;
  std::vector<Rib> ribs{{0, -1, 0, {-1, 0}}};
  for (int step = 0; step <= EdgeSteps; ++step) {
    float angle = static_cast<float>(step) / EdgeSteps * QuarterTurn;
    Vec2 normal{-std::cos(angle), std::sin(angle)};
    ribs.push_back({edge * (1 + normal.x), 1, edge * (normal.y - 1), normal});
  }
  for (int step = 0; step <= EdgeSteps; ++step) {
    float angle = static_cast<float>(step) / EdgeSteps * QuarterTurn;
    Vec2 normal{std::sin(angle), std::cos(angle)};
    ribs.push_back({width + edge * (normal.x - 1), 1, edge * (normal.y - 1), normal});
  }
  ribs.push_back({width, -1, 0, {1, 0}});
  FormMesh mesh;
  AddSkin(mesh, ribs, rounding);
  return mesh;
}

FormMesh Plate() {
  FormMesh mesh;
  for (Vec2 side : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, 1}})
    mesh.corners.push_back({{side.x, side.y, 1}, {}, {0, 0, 1}});
  mesh.triangles = {0, 1, 2, 0, 2, 3};
  return mesh;
}

// An uneven wedge. Its faces are flat, so each catches the light at another moment.
FormMesh Shard() {
  constexpr std::array<Vec3, 6> points{{{-1, -0.7f, 0.5f},
                                        {0.9f, -0.5f, 0.7f},
                                        {0.1f, 1, 0.4f},
                                        {-0.8f, -0.9f, -0.5f},
                                        {1, -0.2f, -0.5f},
                                        {-0.2f, 0.7f, -0.7f}}};
  constexpr std::array<std::array<size_t, 3>, 8> faces{
      {{0, 1, 2}, {3, 5, 4}, {0, 3, 4}, {0, 4, 1}, {1, 4, 5}, {1, 5, 2}, {2, 5, 3}, {2, 3, 0}}};
  FormMesh mesh;
  for (auto& face : faces) {
    Vec3 normal = Cross(points[face[1]] - points[face[0]], points[face[2]] - points[face[0]]);
    normal = normal * (1 / normal.Length());
    for (size_t point : face) {
      mesh.triangles.push_back(static_cast<uint16_t>(mesh.corners.size()));
      mesh.corners.push_back({points[point], {}, normal});
    }
  }
  return mesh;
}

}  // namespace

std::span<const std::string_view> NamesOf(Form) {
  static constexpr std::string_view names[] = {"bar", "frame", "plate", "shard"};
  return names;
}

FormMesh FormMesh::Of(Form form) {
  switch (form) {
    case Form::Bar:
      return Bar();
    case Form::Frame:
      return Frame();
    case Form::Plate:
      return Plate();
    case Form::Shard:
      return Shard();
  }
  return {};
}

}  // namespace engine
