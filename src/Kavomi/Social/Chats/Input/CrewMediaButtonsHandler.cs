/*
 * Starts the choice of a photo or a video for a message and passes the outcome on through events.
 * Photos come as a path from the device's gallery and are loaded here, while videos come ready
 * from the selection panel. MediaSelectionStarted is raised for both, so that the input can give
 * up the cursor. Disabling the component ends either choice.
 */
using Common;
using Engine.Device;
using Extensions;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The buttons with which a message gets a photo from the device, or one of the user's videos.</summary>
public sealed class CrewMediaButtonsHandler : Component
{
    [Expected] private CrewChatVideoSelectionPanel _videoSelectionPanel = null!;

    [Inject] private INativeGallery _nativeGallery = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    private readonly LatestAttempt _pick = new();

    public event Action? MediaSelectionStarted;
    public event Action<Texture>? PhotoSelected;
    public event Action<Video, Task<Texture?>>? VideoSelected;

    public void OnPhotoButtonClick()
    {
        var token = _pick.Begin();
        _nativeGallery.GetMixedMediaFromGallery(path => AttachPhoto(path, token), MediaKinds.Image);
        MediaSelectionStarted?.Invoke();
    }

    public void OnVideoButtonClick()
    {
        _videoSelectionPanel.Show((video, thumbnail) => VideoSelected?.Invoke(video, thumbnail));
        MediaSelectionStarted?.Invoke();
    }

    protected override void OnDisabled()
    {
        _pick.Cancel();
        _videoSelectionPanel.Hide();
    }

    private async void AttachPhoto(string? path, CancellationToken token)
    {
        if (string.IsNullOrEmpty(path)) return;

        var photo = await _nativeGallery.LoadImageAtPath(path);
        // Checked before the outcome is looked at, so a pick that was cancelled during loading
        // neither attaches a photo nor reports a failure. An empty path has already ended quietly
        // above.
        if (token.IsCancellationRequested) return;

        if (photo is null) _snackBarHelper.ShowFailSnackBar(_localization.PhotoFailedSnackbarMessage);
        else PhotoSelected?.Invoke(photo);
    }
}
