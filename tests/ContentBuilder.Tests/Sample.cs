using ContentBuilder.Figures;
using Engine;

namespace ContentBuilder.Tests;

/// <summary>The sources of the sample world, and its figure, which takes some seconds and is therefore built once.</summary>
internal static class Sample
{
    private static readonly Lazy<FigureModel> BUILT = new(() => new FigureModel(PathOf("avatars")));

    public static FigureModel Figure => BUILT.Value;

    public static string PathOf(string source) => Path.Combine(WorldSettings.FindContent(), "world", source);
}
