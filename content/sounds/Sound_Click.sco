; Every button: a pebble, and the lake noticing it.
i "Pebble" 0     0.2 0 86 0.45
i "Drop"   0.012 0.2 0 81 0.35
