@like Run/Glow
@queue 3500
@depth always
