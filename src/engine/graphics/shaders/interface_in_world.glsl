R"glsl(
@shader InterfaceInWorld
@like Interface
@depth less-equal
)glsl"
