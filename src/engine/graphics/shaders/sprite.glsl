R"glsl(
@like UnlitTransparent
@cull off
)glsl"
