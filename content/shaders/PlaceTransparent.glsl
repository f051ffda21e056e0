@like Place
@queue 3000
@blend alpha
