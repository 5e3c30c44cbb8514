; A new level: the water rises by a step, and everything on it.
i "Harp"  0    1.2 0 62 0.6
i "Harp"  0.10 1.2 0 69 0.6
i "Harp"  0.20 1.2 0 74 0.6
i "Harp"  0.30 1.5 0 78 0.65
i "Glass" 0.42 1.8 0 86 0.45
i "Glass" 0.42 1.8 0 93 0.35
i "Drop"  0    0.4 0 74 0.5
i "Drop"  0.2  0.4 0 81 0.45
