using System.Globalization;
using LocalServer.World;
using Ravura.Models.ClientServer;

namespace LocalServer.StartUp;

/// <summary>All countries that the platform knows, with the rules of those that have their own.</summary>
public class Countries
{
    private const int USUAL_AGE_OF_CONSENT = 13;

    private readonly Dictionary<string, CountryInfo> _byCode;

    public Countries(WorldTables tables)
    {
        var rules = tables.All<CountryInfo>("people/countries").ToDictionary(country => country.Iso2Code);
        All =
        [
            .. CultureInfo.GetCultures(CultureTypes.SpecificCultures)
                .Select(culture => new RegionInfo(culture.Name))
                .Where(region => region.TwoLetterISORegionName.Length == 2)
                .DistinctBy(region => region.TwoLetterISORegionName)
                .OrderBy(region => region.TwoLetterISORegionName, StringComparer.Ordinal)
                .Select((region, index) => new CountryInfo
                {
                    Id = index + 1,
                    Iso2Code = region.TwoLetterISORegionName,
                    Iso3Code = region.ThreeLetterISORegionName,
                    EnableMusic = rules.GetValueOrDefault(region.TwoLetterISORegionName)?.EnableMusic ?? true,
                    AgeOfConsent = rules.GetValueOrDefault(region.TwoLetterISORegionName)?.AgeOfConsent ?? USUAL_AGE_OF_CONSENT,
                }),
        ];
        _byCode = All.ToDictionary(country => country.Iso2Code, StringComparer.OrdinalIgnoreCase);
    }

    public List<CountryInfo> All { get; }

    /// <summary>Answers for any device's code; one that is not known counts as the United Kingdom.</summary>
    public CountryInfo Get(string code) => _byCode.GetValueOrDefault(code) ?? _byCode["GB"];
}
