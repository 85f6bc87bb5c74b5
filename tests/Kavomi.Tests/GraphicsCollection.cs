namespace Kavomi.Tests;

/// <summary>Tests that open a window: one after the other, since there is only one OpenGL context.</summary>
[CollectionDefinition("Graphics", DisableParallelization = true)]
public class GraphicsCollection;
