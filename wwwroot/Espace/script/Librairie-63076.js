// What every space builds on.
