using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.FollowersManagement;

namespace UIManaging.Common;

/// <summary>Shows how long ago a user did something, with a portrait that leads to the user's profile.</summary>
public abstract class UserTimestampItemView<T> : BaseContextDataView<T> where T : UserTimestampItemModel
{
    [Expected] private Label _timeStampText = null!;
    [Expected] private Button _thumbnailButton = null!;
    [Optional] private SceneObject? _loadingCircle;

    private readonly DelayedRetry _retry;
    private readonly LatestAttempt _loading = new();
    private bool _isLoaded;

    protected UserTimestampItemView() => _retry = new DelayedRetry(this, Load);

    [Expected] protected UserPortraitView UserThumbnail { get; private set; } = null!;

    [Inject] protected IRavura Ravura { get; private set; } = null!;

    [Inject] protected PageManager PageManager { get; private set; } = null!;

    [Inject] protected FollowersManager FollowersManager { get; private set; } = null!;

    /// <summary>Kept while the view is used for the same user again, else null until it has come.</summary>
    protected Profile? UserProfile { get; private set; }

    /// <summary>Cancelled when the view gets another model or is hidden.</summary>
    protected CancellationToken Loading { get; private set; }

    protected override void OnInitialized()
    {
        if (UserProfile?.MainGroupId != ContextData!.GroupId) UserProfile = null;
        _timeStampText.Text = ContextData.TimeStampText;
        _thumbnailButton.OnClick += OnThumbnailClicked;
        Load();
    }

    protected override void BeforeCleanup()
    {
        _retry.Reset();
        _loading.Cancel();
        _thumbnailButton.OnClick -= OnThumbnailClicked;
        UserThumbnail.CleanUp();
    }

    protected override void OnEnabled()
    {
        if (IsInitialized && !_isLoaded && !_loading.IsUnderWay) Load();
    }

    protected override void OnDisabled() => _loading.Cancel();

    /// <summary>Loads the profile; items that need more await it here.</summary>
    protected virtual async Task LoadContextData()
    {
        if (UserProfile is null && ContextData!.GroupId != 0)
        {
            var token = Loading;
            var result = await Ravura.GetProfile(ContextData.GroupId, token);
            token.ThrowIfCancellationRequested();
            RetryIfLost(result);
            UserProfile = result.Profile;
        }

        _loadingCircle?.SetActive(false);
        if (UserProfile is null) OnUserProfileDownloadFailed();
        else OnUserProfileDownloadSuccess();
    }

    /// <summary>Without a connection nobody can tell whether something still exists.</summary>
    /// <exception cref="OperationCanceledException">There was no answer, so all of this is loaded once more, later.</exception>
    protected void RetryIfLost(Result result)
    {
        if (!result.IsLost) return;

        _retry.Schedule();
        throw new OperationCanceledException();
    }

    protected virtual void OnUserProfileDownloadSuccess() => UserThumbnail.InitializeFromProfile(UserProfile);

    protected virtual void OnUserProfileDownloadFailed() { }

    protected void PrefetchUser() => PrefetchDataForUser(ContextData!.GroupId);

    protected void PrefetchDataForUser(long groupId)
    {
        if (PageManager.IsChangingPage) return;

        var model = ContextData!;
        model.OnMovingToProfileStart();
        PageManager.MoveNext(
            new UserProfileArgs(groupId, ""),
            new PageTransitionArgs { SaveCurrentPageToHistory = true, TransitionFinishedCallback = model.OnMovingToProfileFinished });
    }

    private void OnThumbnailClicked()
    {
        if (UserProfile is not null) PrefetchUser();
    }

    private async void Load()
    {
        var token = Loading = _loading.Begin();
        _isLoaded = false;
        _loadingCircle?.SetActive(true);
        try
        {
            await LoadContextData();
            _isLoaded |= !token.IsCancellationRequested;
        }
        catch (OperationCanceledException)
        {
            // The view shows something else by now, or nothing, or it tries again.
        }
    }
}
