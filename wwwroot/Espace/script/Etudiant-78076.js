// Only for the students' space.
