@like Water
@property _ReflectionShare float 0.8
