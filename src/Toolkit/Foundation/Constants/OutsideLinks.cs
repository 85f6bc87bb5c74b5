/*
 * Reads "links.json" once and shares the result through Current, so a change to the file counts
 * only after a restart. Each entry is required: a missing or null one makes the load fail.
 */
using Newtonsoft.Json;

namespace Common;

/// <summary>The app's addresses and ids outside of it, as the settings file "links.json" gives them.</summary>
[JsonObject(ItemRequired = Required.Always)]
internal record OutsideLinks(
    string TermsOfUse,
    string PrivacyPolicy,
    string OpenSource,
    string Discord,
    string TikTok,
    string Instagram,
    string Faq,
    string WebPage,
    string TesterForm,
    string Appeal,
    string AppStore,
    string Invitations,
    string MusicSubscription,
    string SharedVideoHost,
    string FeedbackAddress,
    string GoogleServerClientId,
    Dictionary<string, string> BioLinkDomains)
{
    public static OutsideLinks Current { get; } = Read();

    /// <summary>
    /// An empty file deserializes to null, hence the exception. Thrown while Current is
    /// initialized, any failure here reaches callers as a TypeInitializationException, and later
    /// uses fail again without another read.
    /// </summary>
    private static OutsideLinks Read()
    {
        var path = Path.Combine(WorldSettings.FindContent(), "app/settings/links.json");
        return JsonConvert.DeserializeObject<OutsideLinks>(File.ReadAllText(path))
            ?? throw new InvalidDataException($"{path} is empty");
    }
}
