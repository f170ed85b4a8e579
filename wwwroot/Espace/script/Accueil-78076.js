// Only for the home page.
