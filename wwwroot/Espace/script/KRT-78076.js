// Only for timetables within other sites.
