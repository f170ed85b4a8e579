// Only for the guests' space.
