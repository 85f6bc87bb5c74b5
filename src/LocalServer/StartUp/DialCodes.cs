using LocalServer.World;
using Newtonsoft.Json;

namespace LocalServer.StartUp;

/// <summary>What is dialled before a country's numbers, from the list that the app offers.</summary>
public class DialCodes(WorldFolder content)
{
    private sealed record Country(string IsoCode2, int DialCode);

    private readonly Lazy<Dictionary<string, int>> _codes = new(() =>
        JsonConvert.DeserializeObject<List<Country>>(File.ReadAllText(Path.Combine(content.Path, "app/resources/CountryCodes.json")))!
            .ToDictionary(country => country.IsoCode2, country => country.DialCode, StringComparer.OrdinalIgnoreCase));

    public int? Get(string country) => _codes.Value.TryGetValue(country, out var code) ? code : null;
}
