; Gems that arrive.
i "Glass" 0    0.5 0 [91+$KEY] 0.4
i "Glass" 0.06 0.7 0 [98+$KEY] 0.45
