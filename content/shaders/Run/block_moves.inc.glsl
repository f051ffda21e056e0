// Things on the track move a little by themselves, each at a time of its own: items swing, whoever lives breathes.
vec3 swung(vec3 point) {
  float angle = _Swing * sin(fogRange.w * 3.0 + worldPoint(vec3(0.0)).x * 0.8), s = sin(angle), c = cos(angle);
  return vec3(point.x * c - point.z * s, point.y, point.x * s + point.z * c);
}

vec3 placeOfBlock() {
  float breath = _Breath * sin(fogRange.w * 7.0);
  return worldPoint(swung(a_position * vec3(1.0 - breath * 0.6, 1.0 + breath, 1.0 - breath * 0.6)));
}
