/*
 * Registers the component under its name, with width as its one field.
 */
#include "shell/SegmentWidth.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<SegmentWidth> registered{"SegmentWidth",
                                                 {Field("width", &SegmentWidth::width)}};

}  // namespace skip
