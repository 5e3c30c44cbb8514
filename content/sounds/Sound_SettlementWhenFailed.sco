; Half a road is a road, too: three notes that leave the door open.
i "Felt"  0    1.2 0 69 0.6
i "Felt"  0.22 1.2 0 65 0.55
i "Felt"  0.44 1.8 0 67 0.5
i "Glass" 0.44 1.5 0 79 0.15
i "Felt"  0.44 1.8 0 60 0.4
