R"glsl(
@shader ToonTransparent
@like Toon
@queue 3000
@blend alpha
)glsl"
