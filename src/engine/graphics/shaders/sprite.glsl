R"glsl(
@shader Sprite
@like UnlitTransparent
@cull off
)glsl"
