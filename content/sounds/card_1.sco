; A card is turned.
i "Wash"   0    0.22 0 84 0.5 104
i "Pebble" 0.05 0.2  0 81 0.3
