/*
 * Holds the experiment keys, the source of a user's variants, and a wrapper that remembers them
 * for request headers. AmplitudeExperiment.Initialize starts the service, then stores its list and
 * builds the header from the entries for machine-learning experiments. Lookups of a single key go
 * straight to the service and don't use the stored values.
 */
namespace Modules.Amplitude;

public static class AmplitudeExperimentConstants
{
    public static class ExperimentKeys
    {
        public const string SHOPPING_CART = "shopping-cart";
        public const string ONBOARDING_QUESTS = "onboarding-quests";
        public const string FOR_ME = "for-me-feed";
        public const string IN_APP_REVIEW_ANDROID = "request-in-app-review-android";
        public const string FEED_FOLLOW_TRIGGER_BUTTON = "feed-follow-trigger-button";
        public const string GAMIFIED_FEED = "gamified-kavomi";
        public const string PREMIUM_SOUNDS = "premium-sounds";
        public const string SKIP_ONBOARDING_TEMPLATE_SELECTION = "skip-onboarding-template-carousel";
    }
}

/// <summary>Gives each user the variants of the features that are being tried out.</summary>
public interface IExperimentService
{
    Task<bool> StartAsync(string apiKey, string instanceName);

    string? GetVariantValue(string key);

    string? GetPayloadValue(string key);

    IReadOnlyDictionary<string, string>? GetVariantsList();
}

/// <summary>Answers with the variants of the settings file.</summary>
public sealed class ExperimentsFromSettings(AnalyticsSettings settings) : IExperimentService
{
    public Task<bool> StartAsync(string apiKey, string instanceName) => Task.FromResult(true);

    /// <summary>
    /// An unknown key gives null, which AmplitudeManager treats as a feature that is off.
    /// </summary>
    public string? GetVariantValue(string key) => settings.Experiments.GetValueOrDefault(key);

    public string? GetPayloadValue(string key) => null;

    public IReadOnlyDictionary<string, string> GetVariantsList() => settings.Experiments;
}

/// <summary>The variants as they were when the service last started, and the header that tells the backend of them.</summary>
public sealed class AmplitudeExperiment(IExperimentService service)
{
    private const string ML_EXPERIMENT_PREFIX = "ml_";
    private const string HEADER = "X-Kavomi-Experiments";

    /// <summary>
    /// Null until a start succeeds, and also afterwards if the service has no list.
    /// </summary>
    public IReadOnlyDictionary<string, string>? Variants { get; private set; }

    public IReadOnlyDictionary<string, string>? MLVariantsHeader { get; private set; }

    public async Task<bool> Initialize(string apiKey, string instanceName)
    {
        // A failed start leaves the variants and header of an earlier successful one in place.
        if (!await service.StartAsync(apiKey, instanceName)) return false;

        Variants = service.GetVariantsList();
        // The prefix is matched without regard to case, but the key goes into the header as it is
        // spelled.
        var variants = (Variants ?? new Dictionary<string, string>())
            .Where(entry => entry.Key.StartsWith(ML_EXPERIMENT_PREFIX, StringComparison.OrdinalIgnoreCase));
        // With ml_rank = a, ml_feed = b and shopping-cart = treatment, the header value is
        // "ml_rank=a,ml_feed=b". If no key matches, the header is still there with an empty value,
        // so after a successful start the dictionary is not null.
        MLVariantsHeader = new Dictionary<string, string> { [HEADER] = string.Join(',', variants.Select(entry => $"{entry.Key}={entry.Value}")) };
        return true;
    }

    public string? GetVariantValue(string key) => service.GetVariantValue(key);

    public string? GetPayloadValue(string key) => service.GetPayloadValue(key);

    public IReadOnlyDictionary<string, string>? GetVariantsList() => service.GetVariantsList();
}
