R"glsl(
@like Unlit
@queue 3000
@blend alpha
@depth-write off
)glsl"
