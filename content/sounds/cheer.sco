; Three stars: the whole shore has listened.
i "Applause" 0    3.2 0 60 0.5
i "Voices"   0    1.8 0 62 0.6
i "Voices"   0    1.8 0 69 0.6
i "Voices"   0    1.8 0 74 0.6
i "Voices"   0    1.8 0 78 0.55
i "Glass"    0    1.2 0 86 0.45
i "Glass"    0.12 1.2 0 90 0.4
i "Glass"    0.24 1.2 0 93 0.4
i "Glass"    0.36 2.0 0 98 0.4
