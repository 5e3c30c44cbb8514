; A star picked up on the road: the key's fifth, then the fifth above it.
i "Glass" 0    0.6 0 [79+$KEY] 0.5
i "Glass" 0.05 1.1 0 [86+$KEY] 0.55
i "Drop"  0    0.3 0 [67+$KEY] 0.4
