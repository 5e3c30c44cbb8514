; Something opens: only fifths, which fit major and minor.
i "Pebble" 0    0.3 0 [60+$KEY] 0.7
i "Pebble" 0.09 0.3 0 [67+$KEY] 0.7
i "Glass"  0.18 0.8 0 [79+$KEY] 0.4
i "Glass"  0.26 0.9 0 [84+$KEY] 0.4
i "Glass"  0.34 1.5 0 [91+$KEY] 0.45
i "Wash"   0.1  1.0 0 80 0.2 112
