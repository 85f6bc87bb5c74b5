/*
 * Builds the list of countries once, from the platform's cultures and the table
 * "people/countries", and looks them up by two-letter code. Where the platform knows no cultures,
 * the table alone fills the list, so it has to hold "GB", which Get falls back on.
 */
using System.Globalization;
using LocalServer.World;
using Ravura.Models.ClientServer;

namespace LocalServer.StartUp;

/// <summary>All countries that the platform knows, with the rules of those that have their own. Some platforms know none.</summary>
public class Countries
{
    private const int USUAL_AGE_OF_CONSENT = 13;

    private readonly Dictionary<string, CountryInfo> _byCode;

    public Countries(WorldTables tables)
    {
        // A code that stands twice in the table throws here.
        var rules = tables.All<CountryInfo>("people/countries").ToDictionary(country => country.Iso2Code);
        // Many cultures share a region, as de-CH and fr-CH share CH, so only the first of each
        // code stays. The length test drops regions such as "001", the world. Ids are places in
        // the sorted list: a new country moves the ids of all that sort after it.
        All =
        [
            .. CultureInfo.GetCultures(CultureTypes.SpecificCultures)
                .Where(culture => culture.Name.Length > 0)
                .Select(culture => new RegionInfo(culture.Name))
                .Select(region => (Iso2Code: region.TwoLetterISORegionName, Iso3Code: region.ThreeLetterISORegionName))
                .Concat(rules.Values.Select(country => (country.Iso2Code, country.Iso3Code)))
                .Where(country => country.Iso2Code.Length == 2)
                .DistinctBy(country => country.Iso2Code)
                .OrderBy(country => country.Iso2Code, StringComparer.Ordinal)
                .Select((country, index) => new CountryInfo
                {
                    Id = index + 1,
                    Iso2Code = country.Iso2Code,
                    Iso3Code = country.Iso3Code,
                    EnableMusic = rules.GetValueOrDefault(country.Iso2Code)?.EnableMusic ?? true,
                    AgeOfConsent = rules.GetValueOrDefault(country.Iso2Code)?.AgeOfConsent ?? USUAL_AGE_OF_CONSENT,
                }),
        ];
        // Ignores case, so "gb" and "GB" find the same country.
        _byCode = All.ToDictionary(country => country.Iso2Code, StringComparer.OrdinalIgnoreCase);
    }

    public List<CountryInfo> All { get; }

    /// <summary>Answers for any device's code; one that is not known counts as the United Kingdom.</summary>
    public CountryInfo Get(string code) => _byCode.GetValueOrDefault(code) ?? _byCode["GB"];
}
