@like Run/CharacterSolid
@queue 3000
@blend alpha
