using Common;
using Modules.AssetsStoraging.Core;
using Ravura.Models.VideoServer;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage;

namespace Modules.FeaturesOpening;

/// <summary>Says whether the user may begin a level yet. New users publish some videos before.</summary>
public interface IAppFeaturesManager
{
    event Action Initialized;

    /// <summary>A video that has just been published was the last one needed.</summary>
    event Action CreationNewLevelUnlocked;

    bool IsInitialized { get; }

    bool IsCreationNewLevelAllowed { get; }

    /// <summary>0 or less when the number is reached.</summary>
    int ChallengesRemainedForEnablingNewLevelCreation { get; }

    Task Initialize();
}

public sealed class AppFeaturesManager(LocalUserDataHolder localUser, IPublishVideoHelper publishVideoHelper, IStorageRavura ravura)
    : IAppFeaturesManager, IStartupPrefetch, IUserDataOwner
{
    /// <summary>The pictures of the popups that tell of it.</summary>
    private static readonly string[] IMAGE_KEYS =
        [Constants.FileKeys.LEVEL_CREATION_LOCKED_BG, Constants.FileKeys.LEVEL_CREATION_UNLOCKED_BG];

    private bool _isInitialized;

    /// <summary>Whoever is not known to have been locked out hears no news of it.</summary>
    private bool _wasLocked;

    public event Action? Initialized;

    public event Action? CreationNewLevelUnlocked;

    public bool IsInitialized => localUser.FeatureSettings is not null;

    public bool IsCreationNewLevelAllowed => localUser.FeatureSettings?.AllowCreatingNewLevel ?? false;

    public int ChallengesRemainedForEnablingNewLevelCreation =>
        localUser.FeatureSettings is { } settings ? settings.RequiredVideoCount - settings.CurrentVideoCount : 0;

    public async Task Initialize()
    {
        if (_isInitialized) return;

        _isInitialized = true;
        await localUser.RefreshUserInfoAsync();
        var hasLoggedOut = !_isInitialized;
        if (hasLoggedOut) return;

        if (!IsCreationNewLevelAllowed)
        {
            _wasLocked = IsInitialized;
            publishVideoHelper.VideoPublished += OnVideoPublished;
            localUser.UserBalanceUpdated += TellWhenUnlocked;
            FetchImages();
        }

        Initialized?.Invoke();
    }

    public void ClearUserData()
    {
        StopWaiting();
        _isInitialized = false;
    }

    void IStartupPrefetch.OnCriticalDataLoaded() => _ = Initialize();

    private async void FetchImages()
    {
        foreach (var key in IMAGE_KEYS) await ravura.FetchImageAsync(key);
    }

    /// <summary>The server counts a video when it has processed it.</summary>
    private void OnVideoPublished(Video video) => localUser.RefreshUserInfo();

    /// <summary>Whoever has asked for the user's record, and however late its answer has come.</summary>
    private void TellWhenUnlocked()
    {
        if (!IsCreationNewLevelAllowed)
        {
            _wasLocked = IsInitialized;
            return;
        }

        StopWaiting();
        if (_wasLocked) CreationNewLevelUnlocked?.Invoke();
    }

    private void StopWaiting()
    {
        publishVideoHelper.VideoPublished -= OnVideoPublished;
        localUser.UserBalanceUpdated -= TellWhenUnlocked;
    }
}
