; What the lake answers with: the instruments of the sound effects. They play on
; the album's desk, in its hall, next to everything that the songs are played on.

; Struck glass. Its upper tones are not in tune with the lowest, and gone sooner.
instr Glass
  iPitch = cpsmidinn(p5)
  aRing oscili 1, iPitch
  aSecond oscili 0.4, iPitch * 2.32
  aThird oscili 0.2, iPitch * 4.25
  aFourth oscili 0.1, iPitch * 6.63
  aRing *= expseg:a(1, p3 * 0.5, 0.12, p3 * 0.5, 0.001)
  aSecond *= expseg:a(1, p3 * 0.25, 0.05, p3 * 0.75, 0.001)
  aThird *= expseg:a(1, p3 * 0.1, 0.03, p3 * 0.9, 0.001)
  aFourth *= expseg:a(1, 0.03, 0.01, p3, 0.001)
  aTap butterbp rand:a(0.5), 5200, 3000
  aTap *= expseg:a(1, 0.006, 0.001, 1, 0.001)
  aLeft = (aRing + aSecond + aFourth + aTap) * 0.3 * p6
  aRight = (aRing + aThird + aFourth + aTap) * 0.3 * p6
  Send p4, aLeft, aRight
endin

; A drop falls into still water: the bubble under it sings upwards.
instr Drop
  iPitch = cpsmidinn(p5)
  kRise expseg iPitch * 0.72, 0.045, iPitch, 0.12, iPitch * 1.05, 1, iPitch * 1.05
  aBubble oscili 0.5 * p6, kRise
  aBubble *= expseg:a(0.4, 0.002, 1, 0.05, 0.35, 0.16, 0.001, 1, 0.001)
  aSkin butterhp rand:a(0.25 * p6), 3000
  aSkin *= expseg:a(1, 0.004, 0.001, 1, 0.001)
  Send p4, aBubble + aSkin, aBubble + aSkin
endin

; A smooth stone touches another.
instr Pebble
  iPitch = cpsmidinn(p5)
  aKnock oscili 0.6, iPitch
  aUpper oscili 0.3, iPitch * 2.76
  aKnock *= expseg:a(1, 0.045, 0.05, 0.08, 0.001, 1, 0.001)
  aUpper *= expseg:a(1, 0.02, 0.05, 0.05, 0.001, 1, 0.001)
  aSound = (aKnock + aUpper) * p6 * 0.7
  Send p4, aSound, aSound
endin

; A throat like a small drum: quick beats that fall together, and bend up at the end.
instr Croak
  iPitch = cpsmidinn(p5)
  kBend expseg iPitch * 0.8, p3 * 0.6, iPitch, p3 * 0.4, iPitch * 1.2
  aThroat vco2 0.5, kBend, 2, 0.3
  aThroat butterbp aThroat, kBend * 3, kBend * 2.5
  kFlutter oscili 0.5, 46
  aSwell linseg 0, p3 * 0.1, 1, p3 * 0.5, 0.8, p3 * 0.4, 0
  aSound = aThroat * (0.5 + kFlutter) * aSwell * p6
  Send p4, aSound, aSound
endin

; Water moves aside: from the first pitch to the second, as slowly as it lasts.
instr Wash
  kPlace expseg cpsmidinn(p5), p3, cpsmidinn(p7)
  aLeft butterbp rand:a(1), kPlace, kPlace * 0.6
  aRight butterbp rand:a(1, 0.6), kPlace * 1.07, kPlace * 0.6
  aSwell transeg 0.25, p3 * 0.25, 0, 1, p3 * 0.75, -3, 0
  Send p4, aLeft * aSwell * p6 * 0.6, aRight * aSwell * p6 * 0.6
endin

; Hands by the shore, too far away to be counted.
instr Applause
  aLeft dust 0.9, 420
  aRight dust 0.9, 420
  aLeft butterbp aLeft, 1500, 1500
  aRight butterbp aRight, 1700, 1500
  aSwell transeg 0.05, p3 * 0.2, 2, 1, p3 * 0.8, -2, 0
  Send p4, aLeft * aSwell * p6 * 2.5, aRight * aSwell * p6 * 2.5
endin
