using Engine.Files;
using Newtonsoft.Json;

namespace Modules.Amplitude;

/// <summary>Keys of the services, and the experiments that this program takes part in without one.</summary>
public sealed record AnalyticsSettings(string AnalyticsKey, string ExperimentsKey, Dictionary<string, string> Experiments)
{
    public static AnalyticsSettings Load() =>
        JsonConvert.DeserializeObject<AnalyticsSettings>(File.ReadAllText(ContentFolder.PathOf("app/settings/analytics.json")))!;
}
