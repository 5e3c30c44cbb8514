#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Sequence.h"

namespace skip {

class Camera;
class RawImage;

// Shows on an image what a camera sees now, so that another scene can come through
// it. Ends when the image stands, or soon where nothing is drawn.
Sequence KeepPicture(Ref<Camera> camera, Ref<RawImage> image);

}  // namespace skip
