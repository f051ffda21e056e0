@like Particle
@blend add
@fragment
in vec2 v_uv;
in vec4 v_color;
in vec3 v_world;
void main() { fragColor = texture(_MainTex, v_uv) * v_color; }
