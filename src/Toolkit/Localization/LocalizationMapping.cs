using System.Text.RegularExpressions;

namespace UIManaging.Localization;

/// <summary>Translates names that a server gives. "T-shirts" in ClothesLocalization is the term CLOTHES_T_SHIRTS.</summary>
public abstract partial class LocalizationMapping : LocalizedTexts
{
    /// <summary>The name itself where nobody has translated it.</summary>
    public string GetLocalized(string key)
    {
        var term = $"{TermOf("")}_{Separators().Replace(key, "_").Trim('_').ToUpperInvariant()}";
        return Terms.Current.Has(term) ? Terms.Current.Get(term) : key;
    }

    [GeneratedRegex(@"\W+")]
    private static partial Regex Separators();
}
