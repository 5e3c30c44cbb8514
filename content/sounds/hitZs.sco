; A wide stone full of gems: fifths of the key in splinters.
i "Glass" 0     0.5 0 [79+$KEY] 0.35
i "Glass" 0.022 0.6 0 [86+$KEY] 0.33
i "Glass" 0.044 0.7 0 [91+$KEY] 0.3
i "Glass" 0.066 0.8 0 [98+$KEY] 0.25
