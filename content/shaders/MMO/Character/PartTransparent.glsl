@like MMO/Character/Part
@queue 3000
@blend alpha
