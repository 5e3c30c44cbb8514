; Up from the ground of the lake, once more.
i "Wash"  0    0.9 0 55 0.4 100
i "Drop"  0    0.3 0 62 0.5
i "Drop"  0.1  0.3 0 69 0.5
i "Drop"  0.2  0.3 0 74 0.55
i "Drop"  0.3  0.3 0 78 0.6
i "Glass" 0.42 1.4 0 81 0.5
i "Glass" 0.42 1.4 0 86 0.35
