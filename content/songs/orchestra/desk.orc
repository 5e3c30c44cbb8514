; The mixing desk: a strip for each track, the echo and the one hall that all
; songs share, and the way out.

gkCut[] init 64
gkPump init 0
gaMixLeft init 0
gaMixRight init 0
gaEchoLeft init 0
gaEchoRight init 0
gaHallLeft init 0
gaHallRight init 0

; A hit of a pumping track: whatever ducks makes room for it and swells back.
instr Pump
  kDown transeg 0, 0.006, 0, 1, 0.04, 0, 1, 0.3, 2, 0
  gkPump = max(gkPump, kDown * (0.4 + 0.6 * p4))
endin

; Opens or closes a track's filter. Afterwards it stands where the track wants it.
instr Sweep
  kCut expseg p5, p3, p6
  gkCut[p4] = kCut
endin

; track level pan room echo duck cut
instr +Strip
  iLevel = ampdbfs(p5)
  iPan = p6 / 100
  kCut portk gkCut[p4] > 0 ? gkCut[p4] : p10, 0.01, p10
  gkCut[p4] = 0
  aLeft = gaLeft[p4]
  aRight = gaRight[p4]
  if kCut < 18000 then
    aLeft butterlp butterlp(aLeft, kCut), kCut
    aRight butterlp butterlp(aRight, kCut), kCut
  endif
  aGain interp iLevel * (1 - gkPump * p9 / 100)
  aLeft *= aGain * min(1, 1 - iPan)
  aRight *= aGain * min(1, 1 + iPan)
  gaMixLeft += aLeft
  gaMixRight += aRight
  gaHallLeft += aLeft * p7 / 100
  gaHallRight += aRight * p7 / 100
  gaEchoLeft += aLeft * p8 / 100
  gaEchoRight += aRight * p8 / 100
  gaLeft[p4] = a(0)
  gaRight[p4] = a(0)
endin

; Dotted eighths from side to side, each one darker.
instr +Echo
  iTime = $BEAT * 0.75
  aLeft init 0
  aRight init 0
  aFromRight delay aRight, iTime
  aFromLeft delay aLeft, iTime
  aLeft = gaEchoLeft + 0.42 * butterlp(aFromRight, 3200)
  aRight = gaEchoRight * 0.3 + 0.42 * butterlp(aFromLeft, 3200)
  aOutLeft butterhp aFromRight, 250
  aOutRight butterhp aFromLeft, 250
  gaMixLeft += aOutLeft
  gaMixRight += aOutRight
  gaHallLeft += aOutLeft * 0.25
  gaHallRight += aOutRight * 0.25
  gaEchoLeft = 0
  gaEchoRight = 0
endin

; A valley with a lake in it: late, wide, soft at the top, and without the bass
; that would make it muddy.
instr +Hall
  aLeft delay butterhp(gaHallLeft, 220), 0.028
  aRight delay butterhp(gaHallRight, 220), 0.034
  aLeft, aRight reverbsc aLeft, aRight, 0.88, 7500, sr, 0.6
  gaMixLeft += aLeft * 0.95
  gaMixRight += aRight * 0.95
  gaHallLeft = 0
  gaHallRight = 0
endin

instr +Master
  ; Bass belongs to the middle: the sides keep only what lies above it.
  aMiddle = (gaMixLeft + gaMixRight) * 0.5
  aSide butterhp (gaMixLeft - gaMixRight) * 0.5, 150
  aMiddle butterhp aMiddle, 28
  aLeft = aMiddle + aSide
  aRight = aMiddle - aSide
  outch 1, aLeft, 2, aRight, 3, gaStones
  gaMixLeft = 0
  gaMixRight = 0
  gaStones = 0
  gkPump = 0
endin
