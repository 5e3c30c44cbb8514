; Drums. The pitch of the track picks the drum of a kit: C2 kick, D2 snare,
; F#2 hi-hat, A#2 open hi-hat and so on, as on any keyboard.

giStandardKit Preset 0, 128
giRoomKit Preset 8, 128
giPowerKit Preset 16, 128
giElectroKit Preset 24, 128
giBrushKit Preset 40, 128
giConcertKit Preset 48, 128

opcode Drum, aa, iii
  iPreset, iDrum, iLoudness xin
  iAmp = 2.2 * iLoudness ^ 1.5
  aLeft, aRight sfplay3 127 * iLoudness, iDrum, iAmp / 32768, 1, iPreset
  xout aLeft, aRight
endop

instr StandardKit
  p3 = 2
  aLeft, aRight Drum giStandardKit, p5, p6
  Send p4, aLeft, aRight
endin

instr RoomKit
  p3 = 2
  aLeft, aRight Drum giRoomKit, p5, p6
  Send p4, aLeft, aRight
endin

instr PowerKit
  p3 = 2
  aLeft, aRight Drum giPowerKit, p5, p6
  Send p4, aLeft, aRight
endin

instr ElectroKit
  p3 = 2
  aLeft, aRight Drum giElectroKit, p5, p6
  Send p4, aLeft, aRight
endin

instr BrushKit
  p3 = 2
  aLeft, aRight Drum giBrushKit, p5, p6
  Send p4, aLeft, aRight
endin

instr ConcertKit
  p3 = 3.5
  aLeft, aRight Drum giConcertKit, p5, p6
  Send p4, aLeft, aRight
endin

; A snare in a large room whose door is shut on the echo.
instr GatedSnare
  p3 = 0.6
  aLeft, aRight Drum giPowerKit, p5, p6
  aRoomLeft, aRoomRight reverbsc aLeft, aRight, 0.93, 9000
  aDoor linseg 1, 0.24, 0.8, 0.03, 0, 1, 0
  Send p4, aLeft + aRoomLeft * aDoor * 1.4, aRight + aRoomRight * aDoor * 1.4
endin

; The kick that a warm club runs on.
instr ClubKick
  p3 = 0.5
  aBody oscili 1, expseg:k(210, 0.02, 88, 0.07, 50, 1, 46)
  aBody = tanh(aBody * 1.8) * expseg:a(1, 0.14, 0.6, 0.18, 0.02, 0.2, 0.001)
  aClick butterhp rand:a(0.5), 2500
  aClick *= expseg:a(1, 0.008, 0.001, 1, 0.001)
  aSound = (aBody * 0.75 + aClick * 0.4) * p6
  Send p4, aSound, aSound
endin

; Several hands that are not quite together.
instr ClubClap
  p3 = 0.5
  aHands expseg 1, 0.009, 0.1, 0.0005, 1, 0.009, 0.1, 0.0005, 1, 0.02, 0.25, 0.2, 0.001
  aLeft butterbp rand:a(1), 1250, 900
  aRight butterbp rand:a(1, 0.4), 1350, 900
  Send p4, aLeft * aHands * p6 * 1.1, aRight * aHands * p6 * 1.1
endin

; Closed at F#2, open at A#2.
instr ClubHat
  p3 = 0.5
  iLength = p5 == 46 ? 0.26 : 0.045
  aMetal vco2 0.25, 5320, 10
  aMore vco2 0.25, 7890, 10
  aSound butterhp aMetal * aMore * 3 + rand:a(0.45), 7200
  aSound *= expseg:a(1, iLength, 0.02, 0.2, 0.001)
  Send p4, aSound * p6, aSound * p6
endin
