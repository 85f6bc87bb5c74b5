namespace UIManaging.Common;

/// <summary>The large badge of a creator's rank. Beside names stands the small <see cref="RankBadgeView"/>.</summary>
public sealed class RankMedal : Component
{
    /// <summary>The newcomer, then the ranks by their names: rookie, performer, director, star, superstar, legend.</summary>
    private static readonly (string Symbol, string Color)[] RANKS =
    [
        ("plant-fill", "mint"), ("flower-lotus-fill", "bronze"), ("mask-happy-fill", "silver"), ("film-slate-fill", "sun"), ("star-fill", "sky"),
        ("shooting-star-fill", "lilac"), ("crown-fill", "pink"),
    ];

    [Expected] private Image _ground = null!;
    [Expected] private Icon _symbol = null!;

    public static Color ColorOf(int rank) => Look.Current.GetColor(Of(rank).Color);

    public static string SymbolOf(int rank) => Of(rank).Symbol;

    /// <summary>Rank 0 is that of newcomers.</summary>
    public void Show(int rank)
    {
        (_symbol.Symbol, _symbol.Color) = (Of(rank).Symbol, Look.Current.GetColor("ink"));
        (_ground.Color, _ground.GradientColor) = (Look.Current.GetColor("cloud"), ColorOf(rank));
    }

    public void ShowLocked()
    {
        (_symbol.Symbol, _symbol.Color) = ("lock-key-fill", Look.Current.GetColor("shade"));
        (_ground.Color, _ground.GradientColor) = (Look.Current.GetColor("raised"), null);
    }

    private static (string Symbol, string Color) Of(int rank) => RANKS[Math.Clamp(rank, 0, RANKS.Length - 1)];
}
