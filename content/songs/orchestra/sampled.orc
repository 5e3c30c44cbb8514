; Instruments that should sound real, from the sound font.

opcode Preset, i, ii
  iProgram, iBank xin
  iHandle sfpreset iProgram, iBank, giFont, iBank + iProgram
  xout iHandle
endop

; The font's sample at the pitch and loudness of the note. It swells for iAttack
; and dies away for iRelease seconds. Some samples begin with silence: iSkip of
; their frames are left out. iCents mends the tuning.
opcode Sampled, aa, iiiiioo
  iPreset, iPitch, iLoudness, iAttack, iRelease, iSkip, iCents xin
  iAmp = 1.5 * iLoudness ^ 1.6
  aLeft, aRight sfplay3 127 * iLoudness, iPitch, iAmp / 32768, cent(iCents), iPreset, 0, iSkip
  kHeld linsegr 0, iAttack, 1, iRelease, 0
  aHeld interp kHeld
  ; The font's microphones stand far apart; closer ones survive a small speaker.
  xout (aLeft * 0.72 + aRight * 0.28) * aHeld, (aRight * 0.72 + aLeft * 0.28) * aHeld
endop

; How far a sampled instrument opens up: soft notes are darker, high ones brighter.
opcode Brightness, i, iiii
  iPitch, iLoudness, iSoft, iLoud xin
  xout iSoft + (iLoud - iSoft) * iLoudness * iLoudness + cpsmidinn(iPitch) * 1.4
endop

giGrand Preset 0, 0
giRhodes Preset 4, 0
giClavinet Preset 7, 0
giCelesta Preset 8, 0
giGlockenspiel Preset 9, 0
giMusicBox Preset 10, 0
giVibraphone Preset 11, 0
giMarimba Preset 12, 0
giChimes Preset 14, 0
giAccordion Preset 21, 0
giGuitar Preset 24, 0
giUpright Preset 32, 0
giFingered Preset 33, 0
giViolin Preset 40, 0
giViola Preset 41, 0
giCello Preset 42, 0
giPizzicato Preset 45, 0
giHarp Preset 46, 0
giStrings Preset 48, 0
giVoices Preset 52, 0
giFlute Preset 73, 0
giHorn Preset 60, 0
giKalimba Preset 108, 0

; A piano with felt between hammer and string: soft notes are nearly round.
instr Felt
  aLeft, aRight Sampled giGrand, p5, p6, 0.001, 0.5
  iBright Brightness p5, p6, 900, 5600
  aLeft butterlp aLeft, iBright
  aRight butterlp aRight, iBright
  ; The key on its way down.
  aKey butterbp rand:a(0.05 * p6), 180, 120
  aKey *= expseg:a(1, 0.05, 0.001, 1, 0.001)
  Send p4, aLeft * 1.6 + aKey, aRight * 1.6 + aKey
endin

instr Grand
  aLeft, aRight Sampled giGrand, p5, p6, 0.001, 0.35
  iBright Brightness p5, p6, 1500, 12000
  Send p4, butterlp:a(aLeft, iBright) * 1.4, butterlp:a(aRight, iBright) * 1.4
endin

; An electric piano through a slow tremolo that wanders from side to side.
instr Rhodes
  aLeft, aRight Sampled giRhodes, p5, p6, 0.001, 0.25
  iBright Brightness p5, p6, 700, 5000
  aLeft butterlp aLeft, iBright
  aRight butterlp aRight, iBright
  kSway lfo 0.18, 4.6
  Send p4, aLeft * (0.8 + kSway), aRight * (0.8 - kSway)
endin

; Strings under small hammers: a short bark, then a dry hum.
instr Clavinet
  aLeft, aRight Sampled giClavinet, p5, p6, 0.001, 0.05
  kBright expseg 1200 + 7000 * p6, 0.12, 900 + 1500 * p6, 1, 700
  Send p4, butterlp:a(aLeft, kBright) * 2, butterlp:a(aRight, kBright) * 2
endin

instr MusicBox
  aLeft, aRight Sampled giMusicBox, p5, p6, 0.001, 1.2, 120
  ; The comb of the box answers with a hint of glass an octave above.
  aGlass oscili 0.05 * p6, cpsmidinn(p5 + 12)
  aGlass *= expseg:a(1, 0.5, 0.01, 1, 0.001)
  Send p4, aLeft * 2.6 + aGlass, aRight * 2.6 + aGlass
endin

instr Celesta
  aLeft, aRight Sampled giCelesta, p5, p6, 0.001, 0.6
  Send p4, aLeft * 1.2, aRight * 1.2
endin

instr Glockenspiel
  aLeft, aRight Sampled giGlockenspiel, p5, p6, 0.001, 1, 370
  Send p4, aLeft * 1.6, aRight * 1.6
endin

instr Vibraphone
  aLeft, aRight Sampled giVibraphone, p5, p6, 0.001, 0.8, 60
  kSway lfo 0.12, 5
  Send p4, aLeft * (1.2 + kSway), aRight * (1.2 - kSway)
endin

; Tall bells in a tower across the ice.
instr Chimes
  aLeft, aRight Sampled giChimes, p5, p6, 0.001, 2.5
  Send p4, butterlp:a(aLeft, 5000) * 1.3, butterlp:a(aRight, 5000) * 1.3
endin

; Soft mallets when played softly, wood when struck.
instr Marimba
  aLeft, aRight Sampled giMarimba, p5, p6, 0.001, 0.3
  iBright Brightness p5, p6, 600, 9000
  Send p4, butterlp:a(aLeft, iBright) * 1.2, butterlp:a(aRight, iBright) * 1.2
endin

instr Guitar
  aLeft, aRight Sampled giGuitar, p5, p6, 0.001, 0.4, 260
  iBright Brightness p5, p6, 1200, 9000
  Send p4, butterlp:a(aLeft, iBright) * 2, butterlp:a(aRight, iBright) * 2
endin

; A finger resting on the octave: the pluck of the string, then only its partials.
instr Harmonics
  aLeft, aRight Sampled giGuitar, p5, p6, 0.001, 1, 260
  iPitch = cpsmidinn(p5)
  aTone oscili 0.22 * p6, iPitch
  aUpper oscili 0.11 * p6, iPitch * 2.003
  aRing = (aTone * expseg:a(1, 1.6, 0.1, 3, 0.001) + aUpper * expseg:a(1, 0.5, 0.05, 2, 0.001))
  aRing *= linsegr:a(0, 0.002, 1, 1, 0)
  Send p4, aRing + butterhp:a(aLeft, iPitch * 1.5) * 0.8, aRing + butterhp:a(aRight, iPitch * 1.5) * 0.8
endin

instr Upright
  aLeft, aRight Sampled giUpright, p5, p6, 0.001, 0.12, 240
  aBoth = (aLeft + aRight) * 0.9
  aBoth butterlp aBoth, 900 + 2500 * p6
  Send p4, aBoth, aBoth
endin

instr Fingered
  aLeft, aRight Sampled giFingered, p5, p6, 0.001, 0.08, 950
  aBoth = (aLeft + aRight) * 0.9
  aBoth butterlp aBoth, 700 + 2600 * p6
  Send p4, aBoth, aBoth
endin

; Bows take a moment to speak, the quieter the longer. No stones on these.
instr Violin
  aLeft, aRight Sampled giViolin, p5, p6, 0.16 - 0.1 * p6, 0.3
  Send p4, butterlp:a(aLeft, 5200), butterlp:a(aRight, 5200)
endin

instr Viola
  aLeft, aRight Sampled giViola, p5, p6, 0.16 - 0.1 * p6, 0.3
  Send p4, butterlp:a(aLeft, 4600), butterlp:a(aRight, 4600)
endin

instr Cello
  aLeft, aRight Sampled giCello, p5, p6, 0.16 - 0.1 * p6, 0.35
  Send p4, butterlp:a(aLeft, 3800) * 1.2, butterlp:a(aRight, 3800) * 1.2
endin

instr Strings
  aLeft, aRight Sampled giStrings, p5, p6, 0.35 - 0.25 * p6, 0.7
  iBright Brightness p5, p6, 1200, 7000
  Send p4, butterlp:a(aLeft, iBright) * 1.3, butterlp:a(aRight, iBright) * 1.3
endin

instr Pizzicato
  aLeft, aRight Sampled giPizzicato, p5, p6, 0.001, 0.4, 190, p5 > 75 ? 20 : -9
  Send p4, aLeft * 1.5, aRight * 1.5
endin

instr Harp
  aLeft, aRight Sampled giHarp, p5, p6, 0.001, 1.2
  Send p4, aLeft * 1.3, aRight * 1.3
endin

instr Voices
  aLeft, aRight Sampled giVoices, p5, p6, 0.4 - 0.2 * p6, 0.9
  iBright Brightness p5, p6, 900, 4200
  Send p4, butterlp:a(aLeft, iBright) * 1.2, butterlp:a(aRight, iBright) * 1.2
endin

instr Flute
  aLeft, aRight Sampled giFlute, p5, p6, 0.03, 0.2
  Send p4, aLeft * 0.8, aRight * 0.8
endin

instr Accordion
  aLeft, aRight Sampled giAccordion, p5, p6, 0.02, 0.1
  iBright Brightness p5, p6, 1400, 6000
  Send p4, butterlp:a(aLeft, iBright) * 5, butterlp:a(aRight, iBright) * 5
endin

; A ship's horn, far out.
instr Horn
  aLeft, aRight Sampled giHorn, p5, p6, 0.12, 0.5
  iBright Brightness p5, p6, 500, 3000
  Send p4, butterlp:a(aLeft, iBright) * 1.3, butterlp:a(aRight, iBright) * 1.3
endin

instr Kalimba
  aLeft, aRight Sampled giKalimba, p5, p6, 0.001, 0.5
  Send p4, aLeft * 5, aRight * 5
endin
