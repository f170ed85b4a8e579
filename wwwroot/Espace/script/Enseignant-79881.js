// Only for the teachers' space.
