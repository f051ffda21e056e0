@like Toon
@queue 3000
@blend alpha
