; A light bursts over the water.
i "Pebble" 0    0.3 0 45 0.9
i "Wash"   0    1.6 0 104 0.6 72
i "Glass"  0.12 0.8 0 100 0.2
i "Glass"  0.2  0.8 0 103 0.18
