; The lake begins to glow.
i "Wash"  0    1.4 0 62 0.45 118
i "Glass" 0    0.9 0 74 0.35
i "Glass" 0.14 0.9 0 81 0.35
i "Glass" 0.28 1.6 0 86 0.45
