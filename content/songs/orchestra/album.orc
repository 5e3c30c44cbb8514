; The album's orchestra. Every song and every sound effect is played on it.
;
; A note arrives as   i "Instrument" start length track pitch loudness slideFrom
; and leaves through Send, into the channel of its track on the mixing desk. A
; note that has a stone comes with half a track more.

sr = 48000
ksmps = 32
nchnls = 3      ; the mix, and the beginnings of the notes that have a stone
0dbfs = 1

; What plays no samples does without the font: opening it takes longer than most sounds last.
#ifdef SOUNDFONT
giFont sfload "$SOUNDFONT"
#end

gaLeft[] init 64
gaRight[] init 64
gaStones init 0

opcode Send, 0, iaa
  iChannel, aLeft, aRight xin
  iTrack = int(iChannel)
  gaLeft[iTrack] = gaLeft[iTrack] + aLeft
  gaRight[iTrack] = gaRight[iTrack] + aRight
  ; The builder listens here whether a stone lies where its note begins.
  if frac(iChannel) > 0 && timeinsts:k() < 0.1 then
    gaStones = gaStones + aLeft + aRight
  endif
endop

#ifdef SOUNDFONT
#include "sampled.orc"
#end
#include "synths.orc"
#ifdef SOUNDFONT
#include "drums.orc"
#end
; Last, because Csound plays instruments in the order it reads them.
#include "desk.orc"
