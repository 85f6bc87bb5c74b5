namespace Engine.UI;

/// <summary>The fonts that the look names: families with their weights, and those that help out for letters a family lacks.</summary>
internal sealed class FontLibrary
{
    private readonly Dictionary<string, SortedList<int, FontFace>> _families = [];
    private readonly List<SortedList<int, FontFace>> _helpers = [];

    /// <param name="family">The name by which styles ask for it.</param>
    /// <param name="weight">400 for regular, 700 for bold.</param>
    /// <param name="path">The font file.</param>
    /// <param name="isHelper">Also used for letters that other families lack.</param>
    public void Add(string family, int weight, string path, bool isHelper)
    {
        if (FontFace.Load(path) is not { } face)
        {
            Log.Error($"The font '{path}' cannot be read.");
            return;
        }

        if (!_families.TryGetValue(family, out var weights))
        {
            _families[family] = weights = [];
            if (isHelper) _helpers.Add(weights);
        }

        weights[weight] = face;
    }

    /// <summary>The face of the nearest weight; null when there is no font at all.</summary>
    public FontFace? Find(string family, int weight)
    {
        if (_families.TryGetValue(family, out var weights)) return Nearest(weights, weight);
        return _families.Count > 0 ? Nearest(_families.Values.First(), weight) : null;
    }

    /// <summary>The first face that has the letter; the given one when none has.</summary>
    public FontFace FindFor(int codepoint, FontFace preferred, int weight, bool wantsEmoji)
    {
        if (wantsEmoji)
        {
            foreach (var helper in _helpers)
            {
                if (Nearest(helper, weight) is { IsEmoji: true } face && face.Has(codepoint)) return face;
            }
        }

        if (preferred.Has(codepoint)) return preferred;
        foreach (var helper in _helpers)
        {
            if (Nearest(helper, weight) is var face && face.Has(codepoint)) return face;
        }

        return preferred;
    }

    private static FontFace Nearest(SortedList<int, FontFace> weights, int weight)
    {
        var best = weights.Values[0];
        var distance = int.MaxValue;
        foreach (var (known, face) in weights)
        {
            if (Math.Abs(known - weight) >= distance) continue;

            (best, distance) = (face, Math.Abs(known - weight));
        }

        return best;
    }
}
