/*
 * Withholds its object while no adverts are offered. NewDay runs the same check, as a card that
 * stays enabled would otherwise keep yesterday's answer.
 */
#include "ui/parts/CardOffer.h"

#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "shell/MessageNames.h"
#include "shell/doors/Adverts.h"

namespace skip {

static const Registered<CardOffer> registered{"CardOffer"};

void CardOffer::OnCreated() {
  engine().messages->Listen(MessageNames::NewDay, *this, &CardOffer::OnEnabled);
}

void CardOffer::OnEnabled() { object().Withhold(!adverts().AreOffered()); }

}  // namespace skip
