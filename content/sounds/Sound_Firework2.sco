; A second one, further away.
i "Pebble" 0    0.3 0 41 0.7
i "Wash"   0    2.0 0 98 0.45 64
i "Glass"  0.15 0.8 0 96 0.16
i "Glass"  0.24 0.8 0 98 0.14
i "Glass"  0.33 0.8 0 91 0.12
