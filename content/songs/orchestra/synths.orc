; Instruments that no orchestra has.

; Three saws a hair apart, one of them on the other side.
opcode Saws, aa, ki
  kPitch, iSpread xin
  aMiddle vco2 0.33, kPitch
  aLeft vco2 0.33, kPitch * cent(iSpread)
  aRight vco2 0.33, kPitch * cent(-iSpread)
  xout aMiddle + aLeft, aMiddle + aRight
endop

; A warm cloud of saws; its light wanders.
instr WarmPad
  aLeft, aRight Saws cpsmidinn(p5), 9
  kLight lfo 0.18, 0.13 + 0.01 * (p5 % 5)
  kBright = (500 + 2200 * p6 * p6) * (1 + kLight)
  aHeld linsegr 0, 0.5 - 0.3 * p6, 1, 1.1, 0
  aHeld *= 0.6 * p6
  Send p4, butterlp:a(butterlp:a(aLeft, kBright), kBright * 1.6) * aHeld, butterlp:a(butterlp:a(aRight, kBright), kBright * 1.6) * aHeld
endin

; Wet fingers on the rims of glasses.
instr GlassPad
  iPitch = cpsmidinn(p5)
  kBeat lfo 0.25, 0.7 + 0.07 * (p5 % 7)
  aOne oscili 0.2, iPitch
  aTwo oscili 0.2, iPitch * cent(5)
  aUpper oscili 0.05 * (1 + kBeat * 2), iPitch * 2.001
  aThird oscili 0.025 * (1 - kBeat * 2), iPitch * 3.003
  aBreath butterbp rand:a(0.25), iPitch * 2, iPitch * 0.05
  aHeld linsegr 0, 0.45, 1, 1.3, 0
  aHeld *= p6
  Send p4, (aOne + aUpper + aBreath) * aHeld, (aTwo + aThird + aBreath) * aHeld
endin

; A short bright string of electricity.
instr Pluck
  aLeft, aRight Saws cpsmidinn(p5), 7
  kBright expseg 2500 + 9500 * p6, 0.13, 900 + 1500 * p6, 0.5, 400
  aHeld expsegr 0.001, 0.001, 1, 0.7, 0.08, 0.8, 0.01, 0.12, 0.001
  aHeld *= p6
  Send p4, moogladder2:a(aLeft, kBright, 0.25) * aHeld, moogladder2:a(aRight, kBright, 0.25) * aHeld
endin

; Chords of a warm club: saws, a filter that opens with each stroke.
instr Stab
  aLeft, aRight Saws cpsmidinn(p5), 12
  kBright expseg 900 + 4200 * p6, 0.16, 700 + 1200 * p6, 1, 500
  aHeld linsegr 0, 0.002, 1, 0.12, 0.7, 0.15, 0
  aHeld *= 0.7 * p6
  Send p4, butterlp:a(aLeft, kBright) * aHeld, butterlp:a(aRight, kBright) * aHeld
endin

; A small bell of glass.
instr Bell
  iPitch = cpsmidinn(p5)
  kIndex expseg 2.6 * p6 + 0.1, 0.35, 0.5, 2, 0.05
  aLeft foscili 0.3 * p6, iPitch, 1, 3.5, kIndex
  aRight foscili 0.3 * p6, iPitch * cent(3), 1, 3.5, kIndex
  aHeld expsegr 0.01, 0.001, 1, 0.9, 0.25, 3, 0.002, 0.8, 0.001
  Send p4, aLeft * aHeld, aRight * aHeld
endin

; Somebody sings on the edge of breathing.
instr Breath
  kVibrato linseg 0, 0.25, 0, 0.4, 1
  kPitch = cpsmidinn(p5) * cent(lfo:k(14, 5.1) * kVibrato)
  kPitch *= expseg:k(cpsmidinn(p7) / cpsmidinn(p5), 0.045, 1, 1, 1)
  aReed vco2 0.5, kPitch, 12
  aEdge vco2 0.22, kPitch, 2, 0.36
  aVoice butterlp aReed + aEdge, 900 + 3800 * p6
  aAir butterbp rand:a(1.4), kPitch * 2, kPitch
  kAir expseg 1, 0.07, 0.22, 2, 0.18
  aHeld linsegr 0, 0.004, 1, 0.09, 0.75, 0.14, 0
  aSound = (aVoice + aAir * kAir * 0.3) * aHeld * p6 * 0.62
  Send p4, aSound, aSound
endin

; Two lips and a good mood: each note is reached from just below.
instr Whistle
  kPitch expseg cpsmidinn(p5) * 0.95, 0.045, cpsmidinn(p5), 1, cpsmidinn(p5)
  kVibrato linseg 0, 0.18, 0, 0.25, 16
  kPitch *= cent(lfo:k(kVibrato, 5.6))
  aTone oscili 0.42, kPitch
  aAir butterbp rand:a(1.6), kPitch * 1.02, 260
  aHeld linsegr 0, 0.004, 1, 0.07, 0
  aSound = (aTone + aAir * 0.25) * aHeld * p6
  Send p4, aSound, aSound
endin

; A lead that glides from note to note over the water.
instr Slide
  iFrom = cpsmidinn(p7)
  iTo = cpsmidinn(p5)
  kVibrato linseg 0, 0.35, 0, 0.6, 1
  kPitch = expseg:k(iFrom, 0.09, iTo, 1, iTo) * cent(lfo:k(12, 4.8) * kVibrato)
  aLeft, aRight Saws kPitch, 6
  aLow vco2 0.25, kPitch / 2, 10
  kBright expseg 7500 * p6 + 900, 0.35, 3000 * p6 + 700, 2, 2300 * p6 + 600
  aHeld linsegr 0, 0.003, 1, 0.12, 0.72, 0.22, 0
  aHeld *= 0.75 * p6
  Send p4, moogladder2:a(aLeft + aLow, kBright, 0.15) * aHeld, moogladder2:a(aRight + aLow, kBright, 0.15) * aHeld
endin

; Round and heavy, with enough of an edge to be heard on small speakers.
instr RoundBass
  iPitch = cpsmidinn(p5)
  aDeep oscili 0.5, iPitch
  aEdge vco2 0.3, iPitch, 12
  aBuzz vco2 0.16, iPitch
  kBright expseg 1700 * p6 + 200, 0.12, 420, 1, 260
  aHeld linsegr 0, 0.003, 1, 0.05, 0
  aSound = tanh((aDeep + butterlp:a(aEdge + aBuzz, kBright)) * (0.8 + p6)) * aHeld * 0.62 * sqrt(p6)
  Send p4, aSound, aSound
endin

; Two saws that rub against each other over a pure deep tone.
instr DeepBass
  iPitch = cpsmidinn(p5)
  aOne vco2 0.4, iPitch * cent(11)
  aTwo vco2 0.4, iPitch * cent(-11)
  kMove lfo 0.35, $BEAT / 4
  aRub moogladder2 aOne + aTwo, (260 + 900 * p6) * (1 + kMove), 0.2
  aDeep oscili 0.55, iPitch
  aHeld linsegr 0, 0.003, 1, 0.06, 0
  aSound = tanh((aRub + aDeep) * 1.2) * aHeld * 0.6 * sqrt(p6)
  Send p4, aSound, aSound
endin

; Wind that rises for as long as the note lasts.
instr Riser
  kUp expseg 300, p3, 7000
  kLouder expseg 0.02, p3, 1
  aLeft butterbp rand:a(1), kUp, kUp * 0.5
  aRight butterbp rand:a(1, 0.7), kUp * 1.1, kUp * 0.5
  aHeld linsegr 0, 0.05, 1, 0.15, 0
  Send p4, aLeft * kLouder * aHeld * p6 * 0.5, aRight * kLouder * aHeld * p6 * 0.5
endin

; Something large falls into the lake far away.
instr Splash
  p3 = 4
  aDeep oscili 0.8, expseg:k(95, 0.25, 38, 4, 30)
  aDeep *= expseg:a(1, 0.8, 0.1, 3.2, 0.001)
  aLeft butterlp rand:a(0.6), expseg:k(9000, 1.5, 500, 3, 200)
  aRight butterlp rand:a(0.6, 0.3), expseg:k(9000, 1.5, 500, 3, 200)
  aSpray expseg 0.8, 0.5, 0.12, 3.5, 0.001
  Send p4, (aDeep + aLeft * aSpray) * p6, (aDeep + aRight * aSpray) * p6
endin

; Small waves against a boat, for beginnings and endings.
instr Lake
  kSwell jspline 0.5, 0.15, 0.5
  kSwell = 0.6 + kSwell
  aLeft butterbp rand:a(0.5), 420 + 260 * kSwell, 500
  aRight butterbp rand:a(0.5, 0.2), 460 + 240 * kSwell, 520
  aHeld linsegr 0, 1.5, 1, 2, 0
  Send p4, aLeft * kSwell * aHeld * p6, aRight * kSwell * aHeld * p6
endin
