; A landing: short and soft, above the music without covering it.
i "Pebble" 0     0.2 0 [79+$KEY] 0.5
i "Drop"   0.004 0.2 0 [84+$KEY] 0.5
