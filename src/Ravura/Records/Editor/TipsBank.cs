using Engine;

namespace Models;

/// <summary>The tips that are shown while a page loads.</summary>
public class TipsBank : DataAsset
{
    [Expected] private List<string> _tips = null!;

    private int _lastIndex;

    /// <summary>A tip at random, never the same twice in a row.</summary>
    public string GetRandomTip() => _tips.Count > 0 ? _tips[Roll()] : "";

    private int Roll()
    {
        if (_tips.Count == 1) return 0;

        var index = Random.Shared.Next(_tips.Count - 1);
        return _lastIndex = index < _lastIndex ? index : index + 1;
    }
}
