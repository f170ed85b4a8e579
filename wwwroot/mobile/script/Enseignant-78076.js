// Only for the teachers' space on phones.
