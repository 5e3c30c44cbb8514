; Further than ever before.
i "Glass" 0    1.0 0 74 0.4
i "Glass" 0.09 1.0 0 79 0.42
i "Glass" 0.18 1.0 0 83 0.45
i "Glass" 0.27 1.6 0 86 0.5
i "Glass" 0.45 2.0 0 91 0.45
i "Harp"  0.45 1.5 0 67 0.5
i "Harp"  0.45 1.5 0 74 0.5
i "Wash"  0.35 1.4 0 90 0.15 118
