R"glsl(
@color-write off
@cull off

@vertex
void main() { gl_Position = viewProjection * vec4(worldPoint(a_position), 1.0); }

@fragment
void main() { fragColor = vec4(1.0); }
)glsl"
