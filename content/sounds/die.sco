; A deep splash.
i "Wash" 0    1.1 0 84 0.9 46
i "Drop" 0    0.5 0 50 0.9
i "Drop" 0.16 0.5 0 45 0.6
