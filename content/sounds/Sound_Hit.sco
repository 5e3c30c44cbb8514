; A landing: short and soft, above the music without covering it. Both sounds are
; the fifth of the key, the one note that fits nearly every chord of a song.
i "Pebble" 0     0.2 0 [79+$KEY] 0.5
i "Drop"   0.004 0.2 0 [91+$KEY] 0.4
