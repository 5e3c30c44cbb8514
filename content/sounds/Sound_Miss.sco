; The pebble sinks. Nobody is blamed.
i "Wash"  0    0.9 0 88 0.8 52
i "Drop"  0    0.4 0 62 0.9
i "Drop"  0.11 0.4 0 57 0.7
i "Drop"  0.26 0.5 0 50 0.6
