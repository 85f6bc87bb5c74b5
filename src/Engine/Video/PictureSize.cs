namespace Engine;

/// <summary>The size in pixels at which a picture is needed.</summary>
public readonly record struct PictureSize(int Width, int Height);
