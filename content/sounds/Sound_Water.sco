; One soft note of the lake.
i "Drop" 0 0.4 0 74 0.6
