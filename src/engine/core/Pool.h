#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/Prototype.h"

namespace skip {

// Keeps finished copies of a template and hands them out again, so that tiles
// and effects cost nothing while a song runs. A reused copy keeps the state of
// its components (callers reset what matters); only its scale starts afresh, and
// nothing of its former life moves it any more.
class Pool {
 public:
  Pool();
  ~Pool();

  // An idle copy or a new one, placed before it is activated: locally under a
  // parent, else in the world. None for an empty template.
  Object* Spawn(const Template& original, Object* parent = nullptr, const Vec3& position = Vec3(0),
                const Quat& rotation = Quat(1, 0, 0, 0));
  // Any object can be an original, also one of a live layout. Copies are active whatever it is.
  Object* Spawn(Object& original, Object* parent = nullptr, const Vec3& position = Vec3(0),
                const Quat& rotation = Quat(1, 0, 0, 0));
  // Makes sure that this many copies wait.
  void Prepare(const Template& original, int count);

  // Back to the idle ones. Twice does no harm; an object that is not the pool's is destroyed.
  void Recycle(Object* copy);
  // The original is going: its idle copies go too.
  void Forget(const Object& original);
  // No copy waits any more: what they once took for granted has changed.
  void Clear();

 private:
  struct Shelf;
  struct Owned {
    Ref<Object> copy;
    Shelf* shelf;
  };
  Shelf& ShelfOf(const Object& original);
  Object* Take(Shelf& shelf, Object* parent, const Vec3& position, const Quat& rotation);
  Object& MakeIdle(Shelf& shelf);
  Object& HiddenRoot();

  std::unordered_map<const Object*, std::unique_ptr<Shelf>> shelves;  // by original
  std::unordered_map<const Object*, Owned> owned;
  Ref<Object> hiddenRoot;
};

}  // namespace skip
