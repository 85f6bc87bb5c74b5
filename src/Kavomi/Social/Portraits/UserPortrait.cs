using Ravura.Models.Common;
using Ravura.Services.UserProfile;

namespace UIManaging.Common.Portraits;

/// <summary>A portrait in any size, which its owner can wait for. Its pictures outlive the page.</summary>
public class UserPortrait : UIElementWithPlaceholder<UserPortraitModel>
{
    [Expected] private RawImage _portraitImage = null!;

    [Inject] private CharacterThumbnailsDownloader _characterThumbnailsDownloader = null!;

    private readonly DelayedRetry _retry;
    private Action? _load;
    private Texture? _portraitTexture;
    private bool _canReinitialize;

    public UserPortrait() => _retry = new DelayedRetry(this, () => _load?.Invoke(), DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public override Task InitializeAsync(UserPortraitModel model, CancellationToken token = default) =>
        IsInitialized && !_canReinitialize ? Task.CompletedTask : base.InitializeAsync(model, token);

    /// <summary>With re-initialization the present picture stays until the new one has come.</summary>
    public Task InitializeAsync(Profile profile, Resolution resolution, CancellationToken token = default, bool canReinitialize = false)
    {
        if (IsInitialized && !canReinitialize) return Task.CompletedTask;

        (_canReinitialize, IsInitialized) = (canReinitialize, false);
        return InitializeAsync(UserPortraitModel.Of(profile, resolution), token);
    }

    /// <summary>A new picture takes the place of the present one as soon as it has come.</summary>
    public async void LoadAndShow(Profile profile, Resolution resolution, CancellationToken token = default) =>
        await ShowAfter(InitializeAsync(profile, resolution, token, canReinitialize: true), token);

    protected override InitializationResult OnInitialize(UserPortraitModel model, CancellationToken token)
    {
        var isDone = false;
        _retry.Reset();
        _load = Load;
        Load();
        return isDone ? InitializationResult.Done : InitializationResult.Wait;

        async void Load()
        {
            var texture = await _characterThumbnailsDownloader.GetCharacterThumbnail(
                model.ToCharacter(), model.Resolution ?? Resolution._128x128, token);
            if (token.IsCancellationRequested || IsDestroyed) return;

            // Nobody waits for a portrait longer than for one attempt.
            var isLate = isDone;
            (_portraitTexture, isDone) = (texture ?? _portraitTexture, true);
            CompleteInitialization();
            if (texture is null) _retry.Schedule();
            else if (isLate) ShowContent();
        }
    }

    protected override void OnShowContent() => _portraitImage.Texture = _portraitTexture;

    protected override void OnHideContent() => _portraitImage.Texture = null;

    protected override void OnCleanUp()
    {
        _retry.Reset();
        (_load, _portraitTexture) = (null, null);
        if (_portraitImage != null) _portraitImage.Texture = null;
    }
}
