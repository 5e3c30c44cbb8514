; Every button: a pebble, and the lake noticing it. It answers the song behind the menu.
i "Pebble" 0     0.2 0 [84+$KEY] 0.45
i "Drop"   0.012 0.2 0 [79+$KEY] 0.35
