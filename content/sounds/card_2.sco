; A card shows what it is worth.
i "Glass" 0    0.7 0 81 0.4
i "Glass" 0.07 1.1 0 88 0.45
