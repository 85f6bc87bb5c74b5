namespace Engine;

/// <summary>One decoded picture.</summary>
/// <param name="Pixels">RGBA, the bottom row first. Whoever has taken the picture gives the memory back to its stream.</param>
/// <param name="Clock">When the picture is due; goes on counting when the film begins anew.</param>
/// <param name="Position">Where in the film the picture stands.</param>
/// <param name="Run">How often the film had run through before.</param>
internal sealed record VideoFrame(byte[] Pixels, double Clock, double Position, int Run);
