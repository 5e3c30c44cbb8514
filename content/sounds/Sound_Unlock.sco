; Something opens.
i "Pebble" 0    0.3 0 62 0.7
i "Pebble" 0.09 0.3 0 69 0.7
i "Glass"  0.18 0.8 0 81 0.4
i "Glass"  0.26 0.9 0 85 0.4
i "Glass"  0.34 1.5 0 88 0.45
i "Wash"   0.1  1.0 0 80 0.2 112
