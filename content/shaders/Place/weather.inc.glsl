float patches(vec2 place) {
  return 0.5 + 0.25 * (sin(place.x + 1.7 * sin(place.y * 0.7)) + sin(place.y * 1.3 + 1.3 * sin(place.x * 0.9)));
}

// Rings that drops draw on what lies flat: one drop after the other in each square.
float rings(vec2 place, float time) {
  float sum = 0.0;
  for (int i = 0; i < 2; ++i) {
    vec2 square = floor(place);
    float luck = fract(sin(dot(square, vec2(12.9898, 78.233)) + float(i)) * 43758.5453);
    float age = fract(time * 1.1 + luck);
    vec2 middle = vec2(0.5) + 0.25 * vec2(sin(luck * 40.0), cos(luck * 70.0));
    float wide = 0.25 * age;
    sum += (1.0 - age) * (1.0 - smoothstep(0.0, 0.05, abs(length(fract(place) - middle) - wide)));
    place = place * 1.3 + 0.37;
  }
  return sum;
}
