/*
 * Asks the server for the address of a video's page and opens the phone's share sheet with it.
 * Sharing is logged once the address is known, not when the user has really sent it.
 */
using Engine.Device;
using Modules.Amplitude;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Common.VideoSharing;

public sealed record ShareVideoUrlButtonArgs(long VideoId);

/// <summary>Shares the address of the page that shows a video.</summary>
public sealed class ShareVideoUrlButton : BaseContextDataButton<ShareVideoUrlButtonArgs>
{
    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public event Action? ShareFailed;

    protected override void OnInitialized() { }

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        _button.Run(Share);
    }

    private async Task Share()
    {
        // Read before the wait, since the button may have been given another video by the time the
        // answer comes.
        var videoId = ContextData!.VideoId;
        var page = await _ravura.GetSharingUlr(videoId);
        if (!page.IsSuccess)
        {
            _snackBarHelper.ShowVideoFailure(page, Terms.Current.Get("VIDEO_GONE_CANNOT_COPY"));
            // This comes before the check for an active button, so listeners can be called even
            // after the button was disabled.
            ShareFailed?.Invoke();
            return;
        }

        if (!IsActiveAndEnabled) return; // the user has gone on

        _amplitudeManager.LogEventWithEventProperties("share_video", new Dictionary<string, object> { ["Video ID"] = videoId });
        new ShareSheet().SetText(page.Url).Open();
    }
}
