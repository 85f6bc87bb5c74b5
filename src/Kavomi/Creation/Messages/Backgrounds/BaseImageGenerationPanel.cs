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

    [Expected] public GenerationProgressOverlay LoadingOverlay { get; private set; } = null!;

    [Inject] protected IRavura Ravura { get; private set; } = null!;

    /// <summary>Of the painting under way.</summary>
    protected CancellationTokenSource? TokenSource { get; private set; }

    public void CancelImageGeneration()
    {
        CancelCurrentRequest();
        LoadingOverlay.Hide();
    }

    protected override void OnDestroyed() => CancelCurrentRequest();

    protected void ShowPopup(AiGridPopupConfiguration configuration) => _popupManager.ShowPopup(configuration);

    /// <param name="request">What is to be painted.</param>
    /// <param name="properties">What the analytics service is told of it.</param>
    protected void Generate(ReplicateRequest request, Dictionary<string, object> properties) => Generate(async token =>
    {
        var answer = await Ravura.GenerateImage(request, token);
        return (answer, answer.Model?.UploadId, answer.Model?.LocalFilePath);
    }, properties);

    /// <param name="request">Answers the picture's upload and file.</param>
    /// <param name="properties">What the analytics service is told of it.</param>
    protected async void Generate(
        Func<CancellationToken, Task<(Result Result, string? UploadId, string? FilePath)>> request, Dictionary<string, object> properties)
    {
        CancelCurrentRequest();
        var source = TokenSource = new CancellationTokenSource();
        LoadingOverlay.Show(CancelImageGeneration);
        var (result, uploadId, filePath) = await request(source.Token);
        if (source != TokenSource || IsDestroyed) return;

        if (result.IsSuccess)
        {
            Apply(filePath!, uploadId!);
            _amplitudeManager.LogEventWithEventProperties(
                "vme_background_generated", properties.Append(new("Upload ID", uploadId!)).ToDictionary());
        }
        else
        {
            Log.Error("Failed to generate image. Reason: " + result.ErrorMessage);
            _snackBarHelper.ShowFailSnackBar(_localization.GenerationFailed);
        }

        LoadingOverlay.Hide();
    }

    private void CancelCurrentRequest()
    {
        TokenSource.CancelAndDispose();
        TokenSource = null;
    }

    private void Apply(string filePath, string uploadId) => _levelManager.ApplySetLocationBackground(new PhotoFullInfo
    {
        Id = LocalStorageManager.GetNextLocalId(nameof(PhotoFullInfo)),
        Files = [new FileInfo(filePath, FileType.MainFile, FileExtension.Png) { Source = new FileSource { UploadId = uploadId } }],
    });
}
