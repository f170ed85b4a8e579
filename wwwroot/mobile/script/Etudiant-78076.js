// Only for the students' space on phones.
