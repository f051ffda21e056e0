@like Interface
@stencil write 0
@color-write off
@property _StencilRef float 0
