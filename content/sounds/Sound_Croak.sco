; A small frog answers a landing, on the fifth of the key as every landing does:
; two short notes that bend up, over the knock of the stone.
i "Pebble" 0     0.2  0 [79+$KEY] 0.3
i "Croak"  0     0.16 0 [67+$KEY] 0.5
