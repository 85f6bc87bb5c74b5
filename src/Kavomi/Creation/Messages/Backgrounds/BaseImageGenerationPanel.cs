/*
 * Runs an image generation from request to finished background, for panels that derive from it. A
 * panel opens its choices with ShowPopup and then calls one of the Generate overloads, which cover
 * the page with the overlay, wait for the picture and hand it to the level editor. The attempts
 * share one LatestAttempt, whose token decides after the wait whether the answer still counts.
 * Cancelling and disabling the panel both go through it.
 */
using Extensions;
using Modules.Amplitude;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Ravura.ClientServer.ImageGeneration;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Has a picture painted from the words that the user picks, and puts it behind the character.</summary>
public abstract class BaseImageGenerationPanel : Component
{
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoMessageLocalization _localization = null!;

    private readonly LatestAttempt _painting = new();

    [Expected] public GenerationProgressOverlay LoadingOverlay { get; private set; } = null!;

    [Inject] protected IRavura Ravura { get; private set; } = null!;

    /// <summary>
    /// The attempt is cancelled before the overlay goes, so the Generate that is still waiting
    /// returns at its token check and touches neither the level nor the overlay.
    /// </summary>
    public void CancelImageGeneration()
    {
        _painting.Cancel();
        LoadingOverlay.Hide();
    }

    /// <summary>The picture would come into whatever is edited next.</summary>
    protected override void OnDisabled() => _painting.Cancel();

    protected void ShowPopup(AiGridPopupConfiguration configuration) => _popupManager.ShowPopup(configuration);

    /// <param name="request">What is to be painted.</param>
    /// <param name="properties">What the analytics service is told of it.</param>
    protected void Generate(ReplicateRequest request, Dictionary<string, object> properties) => Generate(async token =>
    {
        // Model is null without a result, so upload and file become null too. They are read only
        // after IsSuccess was checked.
        var answer = await Ravura.GenerateImage(request, token);
        return (answer, answer.Model?.UploadId, answer.Model?.LocalFilePath);
    }, properties);

    /// <param name="request">Answers the picture's upload and file.</param>
    /// <param name="properties">What the analytics service is told of it.</param>
    protected async void Generate(
        Func<CancellationToken, Task<(Result Result, string? UploadId, string? FilePath)>> request, Dictionary<string, object> properties)
    {
        var painting = _painting.Begin();
        LoadingOverlay.Show(CancelImageGeneration);
        var (result, uploadId, filePath) = await request(painting);
        // Nothing is hidden here: whoever cancelled has dealt with the overlay, or a newer attempt
        // is showing it and must keep it.
        if (painting.IsCancellationRequested) return;

        if (result.IsSuccess)
        {
            Apply(filePath!, uploadId!);
            // Append leaves the caller's dictionary as it was, and ToDictionary builds a new one.
            // It throws on a duplicate key, so callers must not pass an "Upload ID" of their own.
            _amplitudeManager.LogEventWithEventProperties(
                "vme_background_generated", properties.Append(new("Upload ID", uploadId!)).ToDictionary());
        }
        else if (result.IsError)
        {
            Log.Error("Failed to generate image. Reason: " + result.ErrorMessage);
            _snackBarHelper.ShowFailSnackBar(_localization.GenerationFailed);
        }

        // Reached after success, after an error and also for a result that is neither, which
        // closes the overlay without a message.
        LoadingOverlay.Hide();
    }

    /// <summary>
    /// Wraps the file as a photo with a new local id, so that the editor can treat it like any
    /// other photo. The file's source carries the upload id from the answer.
    /// </summary>
    private void Apply(string filePath, string uploadId) => _levelManager.ApplySetLocationBackground(new PhotoFullInfo
    {
        Id = LocalStorageManager.GetNextLocalId(nameof(PhotoFullInfo)),
        Files =
        [
            new FileInfo(LocalStorageManager.TakeOver(filePath), FileType.MainFile, FileExtension.Png)
            {
                Source = new FileSource { UploadId = uploadId },
            },
        ],
    });
}
