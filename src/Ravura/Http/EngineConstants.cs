using Engine;

namespace Ravura.Http;

/// <summary>What the engine says about itself.</summary>
public static class EngineConstants
{
    public static string EngineVersion { get; } = typeof(World).Assembly.GetName().Version!.ToString(3);
}
