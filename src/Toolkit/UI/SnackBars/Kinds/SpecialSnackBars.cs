using Common.Notifications;
using Modules.InputHandling;
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.SnackBarSystem.SnackBars;

/// <summary>While it is there, the user cannot leave the page.</summary>
public sealed class AssetLoadingSnackBar : SnackBar<AssetLoadingSnackBarConfiguration>
{
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    public override SnackBarType Type => SnackBarType.AssetLoading;

    /// <summary>Again, since a former bar of this kind gives the key back only when it has gone.</summary>
    public override void OnAppearing()
    {
        base.OnAppearing();
        _backButtonEventHandler.ProcessEvents(false);
    }

    public override void OnHidden()
    {
        base.OnHidden();
        _backButtonEventHandler.ProcessEvents(true);
    }

    protected override void OnConfigure(AssetLoadingSnackBarConfiguration configuration) => _backButtonEventHandler.ProcessEvents(false);

    protected override void OnSwipeUp() { }
}

/// <summary>Shows an asset that the user has just got.</summary>
public sealed class AssetSnackBar : SnackBar<AssetSnackBarConfiguration>
{
    [Expected] private Image _thumbnail = null!;
    [Expected] private AspectFitter _thumbnailFitter = null!;

    public override SnackBarType Type => SnackBarType.AssetClaimed;

    public override void OnHidden()
    {
        base.OnHidden();
        Configuration?.Thumbnail?.Destroy();
    }

    protected override void OnConfigure(AssetSnackBarConfiguration configuration)
    {
        _thumbnail.SceneObject.SetActive(configuration.Thumbnail is not null);
        if (configuration.Thumbnail is not { } thumbnail) return;

        _thumbnail.Sprite = thumbnail;
        _thumbnailFitter.AspectRatio = (float)thumbnail.Texture.Width / thumbnail.Texture.Height;
    }
}

/// <summary>Tells of a season's likes; the views on it mark the notification as seen.</summary>
public sealed class SeasonLikesSnackBar : SnackBar<SeasonLikesSnackBarConfiguration>, INotificationSource
{
    public event Action? NotificationReceived;

    public override SnackBarType Type => SnackBarType.SeasonLikes;

    public long? NotificationId => Configuration?.NotificationId;

    public long? QuestId => Configuration?.QuestId;

    public bool ShouldRead => true;

    protected override void OnConfigure(SeasonLikesSnackBarConfiguration configuration) => NotificationReceived?.Invoke();
}
