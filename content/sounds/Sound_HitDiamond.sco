; A gem picked up on the road.
i "Glass" 0 0.35 0 [91+$KEY] 0.35
