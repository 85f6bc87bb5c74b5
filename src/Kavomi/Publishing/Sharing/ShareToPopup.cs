using UIManaging.Common;
using UIManaging.Pages.Common.VideoSharing;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.SharingPage;

/// <summary>Chats and friends to send a video to, and the ways to share it outside the program.</summary>
public sealed class ShareToPopup : BasePopup<ShareToPopupConfiguration>
{
    [Expected] private ShareSelectionPresenter _shareSelectionPresenter = null!;
    [Expected] private SceneObject _bottomPanel = null!;
    [Expected] private ShareVideoUrlButton _shareButton = null!;

    /// <summary>Those that share and save the file.</summary>
    [Expected] private SaveVideoButton[] _ownerButtons = [];

    public void Cancel()
    {
        Config!.OnCancelled?.Invoke();
        Hide();
    }

    protected override void OnConfigure(ShareToPopupConfiguration configuration)
    {
        _shareSelectionPresenter.Initialize(configuration);
        _bottomPanel.SetActive(configuration.VideoId is not null);
        if (configuration.VideoId is not { } videoId) return;

        _shareButton.Initialize(new ShareVideoUrlButtonArgs(videoId));
        foreach (var button in _ownerButtons)
        {
            button.SceneObject.SetActive(configuration.OwnVideo);
            button.Initialize(new SaveVideoButtonArgs(videoId));
        }
    }

    protected override void OnHidden() => _shareSelectionPresenter.CleanUp();
}

/// <summary>Covers everything until its opener closes it, or the user no longer waits.</summary>
public sealed class WaitVideoSharingPopup : BasePopup<WaitVideoSharingPopupConfiguration>
{
    [Expected] private WayOut _wayOut = null!;

    protected override void OnEnabled() => _wayOut.Offer(Hide);

    protected override void OnConfigure(WaitVideoSharingPopupConfiguration configuration) { }
}
