/*
 * Offers ready-made calls for common messages and hands a fitting configuration to the
 * SnackBarManager. Where a token is kept, Replace hides the bar of the last request before it asks
 * for the new one; the other calls go straight to Show, and their bars may wait in the manager's
 * queue. Kinds that share a token field replace one another. A duration of null leaves the time to
 * the manager.
 */
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.SnackBarSystem;

/// <summary>Shows the snack bars that are needed again and again. A message takes the place of another of its kind.</summary>
public sealed class SnackBarHelper(SnackBarManager snackBarManager)
{
    /// <summary>For a few words that need no answer.</summary>
    public const float BRIEF_TIME = 2f;

    private const float SHORT_TIME = 3f;
    private const float SHARED_TIME = 5f;
    private const float LONG_TIME = 10f;

    /// <summary>
    /// Shared by the plain, dark, short and messages-locked bars, so a new one of these four
    /// removes the last, whichever it was.
    /// </summary>
    private SnackBarToken? _informationSnackBarToken;
    private SnackBarToken? _assetLoadingSnackBarToken;
    /// <summary>
    /// Held for both Success and SuccessDark, so either replaces the other.
    /// </summary>
    private SnackBarToken? _successSnackBarToken;
    private SnackBarToken? _purchaseSuccessSnackBarToken;
    private SnackBarToken? _purchaseFailedSnackBarToken;
    private SnackBarToken? _failedSnackBarToken;

    public bool IsInformationShowing => snackBarManager.IsShowing(SnackBarType.Information);

    public void ShowInformationSnackBar(string message, float? duration = null) =>
        ShowInformation(new InformationSnackBarConfiguration { Title = message, Time = duration });

    /// <summary>
    /// A repeat of the message in view is dropped without the blink that ShowInformation gives;
    /// once its bar has begun to leave, the same text is shown anew.
    /// </summary>
    public void ShowInformationDarkSnackBar(string message, float? duration = null)
    {
        var configuration = new InformationDarkSnackBarConfiguration { Title = message, Time = duration };
        if (!snackBarManager.IsSaying(configuration)) Replace(ref _informationSnackBarToken, configuration);
    }

    public void ShowInformationShortSnackBar(string message, float? duration = null) =>
        ShowInformation(new InformationShortSnackBarConfiguration { Title = message, Time = duration });

    public void ShowMessagesLockedSnackBar(string message, float? duration = null) =>
        ShowInformation(new MessagesLockedSnackBarConfiguration { Title = message, Time = duration });

    public void ShowAssetLoadingSnackBar(float? duration = null) =>
        Replace(ref _assetLoadingSnackBarToken, new AssetLoadingSnackBarConfiguration { Time = duration });

    public void ShowAssetInaccessibleSnackBar() => ShowInformationSnackBar(Terms.Current.Get("ASSETS_GONE"), SHORT_TIME);

    public void ShowCharacterLoadingFailedSnackBar() => ShowInformationSnackBar(Terms.Current.Get("CHARACTER_LOADING_FAILED"));

    public void ShowProfileBlockedSnackBar() => ShowInformationSnackBar(Terms.Current.Get("PROFILE_HIDDEN"), SHORT_TIME);

    public void ShowSuccessSnackBar(string message, float? duration = null) =>
        Replace(ref _successSnackBarToken, new SuccessSnackBarConfiguration { Title = message, Time = duration });

    public void ShowSuccessDarkSnackBar(string message, float? duration = null) =>
        Replace(ref _successSnackBarToken, new SuccessDarkSnackBarConfiguration { Title = message, Time = duration });

    /// <summary>
    /// No token is kept, so a second call does not displace the first; its bar waits its turn in
    /// the manager.
    /// </summary>
    public void ShowSeasonLikesSnackBar(long? notificationId, long? questId, string message, float? duration = null) =>
        snackBarManager.Show(
            new SeasonLikesSnackBarConfiguration { NotificationId = notificationId, QuestId = questId, Title = message, Time = duration });

    public void ShowOnboardingSeasonLikesSnackBar()
    {
        if (!snackBarManager.IsShowing(SnackBarType.OnboardingSeasonLikes))
            snackBarManager.Show(new OnboardingSeasonLikesSnackBarConfiguration());
    }

    public void ShowInviterFollowedSnackBar(string nickname, Action? onClick) =>
        snackBarManager.Show(new InviterFollowedSnackbarConfiguration(nickname, onClick));

    public void ShowPurchaseSuccessSnackBar(string title) =>
        Replace(ref _purchaseSuccessSnackBarToken, new PurchaseSuccessSnackBarConfiguration { Title = title, Time = SHORT_TIME });

    public void ShowPurchaseFailedSnackBar(string title) =>
        Replace(ref _purchaseFailedSnackBarToken, new PurchaseFailedSnackBarConfiguration { Title = title, Time = LONG_TIME });

    public void ShowFailSnackBar(string message, float? duration = null) =>
        Replace(ref _failedSnackBarToken, new FailSnackBarConfiguration { Title = message, Time = duration });

    /// <summary>Tells that a request has failed, and writes down why. One that succeeded or was cancelled is passed over.</summary>
    public void ShowIfFailed(Result result, string reason, string message)
    {
        if (!result.IsError) return;

        // The reason is joined to the error text as it is, so it has to bring its own space or
        // colon at the end. The user is shown message instead.
        Log.Error(reason + result.ErrorMessage);
        ShowFailSnackBar(message);
    }

    public void ShowVideoSharedToCrewSnackBar(Action? onViewButton) =>
        snackBarManager.Show(new VideoSharedToChatSnackbarConfiguration
        {
            Title = Terms.Current.Get("SHARED_TO_CREW"), Time = SHARED_TIME, OnViewButton = onViewButton,
        });

    /// <summary>
    /// Works through the kept tokens, not by searching the manager for the kind. Information also
    /// hides a dark, short or messages-locked bar if that was the last one, as they share its
    /// token. Undefined and VideoPublished are passed over; a kind without a case throws,
    /// InformationDark for example.
    /// </summary>
    public void HideSnackBar(SnackBarType snackBarType)
    {
        switch (snackBarType)
        {
            case SnackBarType.Undefined or SnackBarType.VideoPublished:
                break;
            case SnackBarType.Information:
                _informationSnackBarToken?.TryHide();
                break;
            case SnackBarType.AssetLoading:
                _assetLoadingSnackBarToken?.TryHide();
                break;
            case SnackBarType.Success or SnackBarType.SuccessDark:
                _successSnackBarToken?.TryHide();
                break;
            case SnackBarType.Fail:
                _failedSnackBarToken?.TryHide();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(snackBarType), snackBarType, null);
        }
    }

    /// <summary>
    /// Compares kind and title with the bar in view: the same words make it blink, and its running
    /// time goes on unchanged.
    /// </summary>
    private void ShowInformation(SnackBarConfiguration configuration)
    {
        if (snackBarManager.IsSaying(configuration)) snackBarManager.PlayBlinking();
        else Replace(ref _informationSnackBarToken, configuration);
    }

    /// <summary>
    /// Hides first: a waiting bar leaves the queue at once and frees its place, while one in view
    /// starts to go out and the new one has to wait until it has gone. The new token may be null,
    /// and then the next call has nothing to hide.
    /// </summary>
    private void Replace(ref SnackBarToken? token, SnackBarConfiguration configuration)
    {
        token?.TryHide();
        token = snackBarManager.Show(configuration);
    }
}
