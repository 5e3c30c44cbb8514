#include "ui/parts/CardOffer.h"

#include "engine/core/Registered.h"
#include "shell/doors/Adverts.h"

namespace skip {

static const Registered<CardOffer> registered{"CardOffer"};

void CardOffer::OnEnabled() {
  if (!adverts().AreOffered()) object().SetActive(false);
}

}  // namespace skip
