#pragma once

namespace skip {

// What is counted and reported of an offer after a fall, whichever screen makes it.
namespace ReviveReports {
void Opened();
void PauseAsked();  // a quiet pause, to go on or for the next song
void PauseAskedToGoOn();
void WentOnByPause();
void CoinAsked();
void WentOnByCoin();
void Retried();
void Declined();
}  // namespace ReviveReports

}  // namespace skip
