R"glsl(
@like Interface
@depth less-equal
)glsl"
