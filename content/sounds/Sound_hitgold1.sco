; Gold under the pebble.
i "Glass" 0    0.5 0 [79+$KEY] 0.4
i "Glass" 0.04 0.7 0 [91+$KEY] 0.4
