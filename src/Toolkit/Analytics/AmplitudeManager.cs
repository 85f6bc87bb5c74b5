/*
 * Gates and forwards analytics calls, and answers which experiments are on. Initialize starts the
 * analytics service; SetupAmplitude then fits tracking to the user's age, sets the user's
 * properties and starts the experiments. Events and user properties pass only when the service is
 * started and the environment is production. Changing the tracking options ends the session and
 * starts the service anew.
 */
using Ravura.Services.UserProfile;

namespace Modules.Amplitude;

/// <summary>Tells the analytics service what users do, and the program which experiments a user takes part in.</summary>
public sealed class AmplitudeManager(
    IAnalyticsService analytics, AmplitudeExperiment experiment, IRavura ravura, AnalyticsSettings settings) : IStartable
{
    public const int AGE_LIMIT = 13;

    private const string INSTANCE_NAME = "disabledIpTracking";
    private const string ENABLED = "treatment";

    private static readonly Dictionary<string, bool> RESTRICTED_TRACKING_OPTIONS = new() { ["disableIPAddress"] = true, ["disableCity"] = true };
    private static readonly Dictionary<string, bool> UNRESTRICTED_TRACKING_OPTIONS = new() { ["disableIPAddress"] = true };

    /// <summary>
    /// Raised after the event has been handed to the service, so listeners don't hear of events
    /// that were held back.
    /// </summary>
    public event Action<string>? EventLogged;

    public event Action<string, IReadOnlyDictionary<string, object>>? EventWithPropertiesLogged;

    public bool IsInitialized { get; private set; }

    public bool UseRestrictedTrackingOptions { get; private set; }

    /// <summary>To add to requests whose answer depends on the user's experiments.</summary>
    public IReadOnlyDictionary<string, string>? MlExperimentVariantsHeader
    {
        // Reading this has a side effect: while there are no variants, each read tries to log an
        // event. The result is null until the experiments have started.
        get
        {
            if (experiment.Variants is null or { Count: 0 }) LogEvent("experiment_flags_empty");
            return experiment.MLVariantsHeader;
        }
    }

    /// <summary>
    /// Outside production the service is still started, but events and user properties are held
    /// back.
    /// </summary>
    private bool CanSendEvents => IsInitialized && ravura.Environment == QMEnvironment.Production;

    public void Initialize()
    {
        if (IsInitialized) return;

        analytics.Start(settings.AnalyticsKey, UseRestrictedTrackingOptions ? RESTRICTED_TRACKING_OPTIONS : UNRESTRICTED_TRACKING_OPTIONS);
        IsInitialized = true;
        // Has to follow the setting of IsInitialized, because ChangeCoppaControl does nothing
        // before that.
        ChangeCoppaControl(UseRestrictedTrackingOptions);
    }

    /// <summary>Takes over the user who has signed in; children are tracked less.</summary>
    public Task SetupAmplitude(int userAge)
    {
        // Age 12 is restricted and 13 is not. This comes before the user's properties are set,
        // since it may end the session and start another one.
        ApplyTrackingOptions(isRestricted: userAge < AGE_LIMIT);
        if (CanSendEvents && ravura.Profile is { } profile)
        {
            analytics.SetUserId(profile.Id.ToString());
            analytics.SetUserProperty("User ID", profile.Id);
            analytics.SetUserProperty("Group ID", profile.GroupId);
            analytics.SetUserProperty("Build Version", ravura.Version);
        }

        // Runs in every environment and without a profile as well. The result is false if the
        // experiment service didn't start.
        return experiment.Initialize(settings.ExperimentsKey, INSTANCE_NAME.ToLowerInvariant());
    }

    public void LogEvent(string eventName)
    {
        if (!CanSendEvents) return;

        analytics.LogEvent(eventName);
        EventLogged?.Invoke(eventName);
    }

    public void LogEventWithEventProperties(string eventName, IReadOnlyDictionary<string, object> properties)
    {
        if (!CanSendEvents) return;

        analytics.LogEvent(eventName, properties);
        EventWithPropertiesLogged?.Invoke(eventName, properties);
    }

    public void ChangeCoppaControl(bool enable)
    {
        if (CanSendEvents) analytics.EnableCoppaControl(enable);
    }

    public void SendUserCurrentLevelProperty(int level)
    {
        if (CanSendEvents) analytics.SetUserProperty("User Level", level);
    }

    public void SendUserCurrencyProperties(UserBalance userBalance)
    {
        if (!CanSendEvents) return;

        analytics.SetUserProperty("Hard Currency", userBalance.HardCurrencyAmount);
        analytics.SetUserProperty("Soft Currency", userBalance.SoftCurrencyAmount);
    }

    public void UploadEventsNow()
    {
        // Needs only a started service, not production, unlike the logging methods.
        if (IsInitialized) analytics.UploadEventsNow();
    }

    public string GetDeviceId() => analytics.DeviceId;

    public string? GetVariantValue(string key) => experiment.GetVariantValue(key);

    public string? GetVariantPayload(string key) => experiment.GetPayloadValue(key);

    public IReadOnlyDictionary<string, string>? GetVariantsList() => experiment.GetVariantsList();

    public bool IsShoppingCartFeatureEnabled() => IsOn(AmplitudeExperimentConstants.ExperimentKeys.SHOPPING_CART);

    public bool IsOnboardingQuestsFeatureEnabled() => IsOn(AmplitudeExperimentConstants.ExperimentKeys.ONBOARDING_QUESTS);

    public bool IsForMeFeatureEnabled() => true;

    public bool GetInAppReviewEnabled() => IsOn(AmplitudeExperimentConstants.ExperimentKeys.IN_APP_REVIEW_ANDROID);

    public bool GetFeedFollowTriggerButtonEnabled() => IsOn(AmplitudeExperimentConstants.ExperimentKeys.FEED_FOLLOW_TRIGGER_BUTTON);

    public bool IsGamifiedFeedEnabled() => IsOn(AmplitudeExperimentConstants.ExperimentKeys.GAMIFIED_FEED);

    /// <summary>
    /// Only the exact value "treatment" counts as on; a missing variant is null and so counts as
    /// off.
    /// </summary>
    private bool IsOn(string experimentKey) => GetVariantValue(experimentKey) == ENABLED;

    private void ApplyTrackingOptions(bool isRestricted)
    {
        // With unchanged options nothing is started here, not even a service that isn't running
        // yet; that takes a call to Initialize.
        if (isRestricted == UseRestrictedTrackingOptions) return;

        if (IsInitialized) analytics.EndSession();
        // Initialize returns at once while this is true, and it reads
        // UseRestrictedTrackingOptions, so both must be set before the call.
        IsInitialized = false;
        UseRestrictedTrackingOptions = isRestricted;
        Initialize();
    }
}
