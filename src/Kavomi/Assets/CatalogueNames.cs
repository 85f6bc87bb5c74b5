namespace UIManaging.Localization;

/// <summary>
/// Names of categories, places, clothes and other things that videos are made of, and what challenges are called and ask for. The
/// server has them in English.
/// </summary>
public sealed class CatalogueNameLocalization : LocalizationMapping;

internal static class CatalogueNameExtensions
{
    private static readonly CatalogueNameLocalization NAMES = new();

    public static string Localized(this string? catalogueName) => catalogueName is null ? "" : NAMES.GetLocalized(catalogueName);
}
