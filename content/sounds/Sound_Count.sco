; Three, two, one.
i "Pebble" 0 0.3 0 74 0.6
i "Glass"  0 0.4 0 86 0.35
