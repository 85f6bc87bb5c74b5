namespace Engine.Windowing;

/// <summary>The machine cannot show pictures; the message tells the user why.</summary>
public class GraphicsUnavailableException(string message) : Exception(message);
