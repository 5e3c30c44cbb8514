; For setting the delay of the sound: two quiet ticks, then the beat, exactly
; 2 s after the beginning. The clip is made to be looped every 3 s.
i "Pebble" 0.66667 0.2 0 79 0.2
i "Pebble" 1.33333 0.2 0 79 0.2
i "Pebble" 2       0.3 0 86 0.9
i "Glass"  2       0.5 0 91 0.5
e 3
