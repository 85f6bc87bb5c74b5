namespace Engine.UI;

/// <summary>The fonts that the look names: families with their weights, and those that help out for letters a family lacks.</summary>
internal sealed class FontLibrary
{
    private readonly Dictionary<string, SortedList<int, string>> _families = [];
    private readonly List<SortedList<int, string>> _helpers = [];
    private readonly Dictionary<string, string> _unwanted = [];

    /// <param name="family">The name by which styles ask for it.</param>
    /// <param name="weight">400 for regular, 700 for bold.</param>
    /// <param name="path">The font file; it is opened when its first letter is needed.</param>
    /// <param name="isHelper">Also used for letters that other families lack.</param>
    /// <param name="unwanted">Letters of the file that helpers draw better.</param>
    public void Add(string family, int weight, string path, bool isHelper, string unwanted = "")
    {
        _unwanted[path] = unwanted;
        if (!_families.TryGetValue(family, out var weights))
        {
            _families[family] = weights = [];
            if (isHelper) _helpers.Add(weights);

            // The first one is asked first whenever a letter is missing, and the file of all emoji takes long to read.
            if (isHelper && _helpers.Count == 1) _ = Task.Run(() => FontFace.Load(path));
        }

        weights[weight] = path;
    }

    /// <summary>The face of the nearest weight; null when there is no font at all.</summary>
    public FontFace? Find(string family, int weight)
    {
        if (_families.TryGetValue(family, out var weights) && Nearest(weights, weight) is { } face) return face;

        foreach (var other in _families.Values)
        {
            if (Nearest(other, weight) is { } substitute) return substitute;
        }

        return null;
    }

    /// <summary>Letters of the face that helpers draw better.</summary>
    public string GetUnwanted(FontFace face) => _unwanted.GetValueOrDefault(face.Path, "");

    /// <summary>The first face that has the letter; the given one when none has.</summary>
    public FontFace FindFor(int codepoint, FontFace preferred, int weight, bool wantsEmoji)
    {
        if (wantsEmoji && FindHelper(codepoint, weight, onlyEmoji: true) is { } emoji) return emoji;
        var isWanted = preferred.Has(codepoint) && !GetUnwanted(preferred).Contains((char)codepoint);
        return isWanted ? preferred : FindHelper(codepoint, weight, onlyEmoji: false) ?? preferred;
    }

    private FontFace? FindHelper(int codepoint, int weight, bool onlyEmoji)
    {
        foreach (var helper in _helpers)
        {
            if (Nearest(helper, weight) is { } face && (face.IsEmoji || !onlyEmoji) && face.Has(codepoint)) return face;
        }

        return null;
    }

    private static FontFace? Nearest(SortedList<int, string> weights, int weight)
    {
        var best = weights.Values[0];
        var distance = int.MaxValue;
        foreach (var (known, path) in weights)
        {
            if (Math.Abs(known - weight) >= distance) continue;

            (best, distance) = (path, Math.Abs(known - weight));
        }

        return FontFace.Load(best);
    }
}
