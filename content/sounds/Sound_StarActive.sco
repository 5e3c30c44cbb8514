; A star lights up on the result.
i "Glass" 0    0.9 0 81 0.5
i "Glass" 0.05 1.2 0 88 0.45
i "Glass" 0.10 1.4 0 93 0.35
i "Wash"  0    0.8 0 100 0.12 122
