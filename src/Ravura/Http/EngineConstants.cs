namespace Ravura.Http;

/// <summary>What the engine says about itself, read on the main thread and then safe to read on any.</summary>
public static class EngineConstants
{
    public static string EngineVersion { get; } = typeof(EngineConstants).Assembly.GetName().Version!.ToString(3);
}
