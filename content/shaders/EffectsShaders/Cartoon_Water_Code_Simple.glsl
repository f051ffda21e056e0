@like Water
