/*
 * Carries a message from the tap on the share button to OnMoveNext: it waits for choices still
 * under way, captures thumbnails, saves the level and passes the saved one on. `_sharing` holds
 * the current attempt, and its token tells the steps before the save whether the user has left.
 * EditOn ends an attempt that failed and frees the button for another. Init has to come first, as
 * a finished save reads `_args`.
 */
using System.Globalization;
using Common;
using Extensions;
using Modules.CameraCapturing;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Pages.LevelEditor;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Saves the message and hands it on to be published. Who doesn't want to wait for a slow line edits on.</summary>
public sealed class VideoMessageSharing : Component
{
    [Expected] private Button _shareButton = null!;
    [Expected] private LoadingOverlay _loadingOverlay = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private EditedLevelSaver _levelSaver = null!;
    [Inject] private EventThumbnailsCreatorManager _eventThumbnailsCreator = null!;
    [Inject] private EmotionPerformance _performance = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoMessageLocalization _localization = null!;

    /// <summary>Under way until the user goes on editing or the page is left.</summary>
    private readonly LatestAttempt _sharing = new();

    private VideoMessagePageArgs _args = null!;

    public void Init(VideoMessagePageArgs args) => _args = args;

    protected override void OnCreated() => _shareButton.OnClick += Share;

    protected override void OnDisabled() => _sharing.Cancel();

    private async void Share()
    {
        if (_sharing.IsUnderWay) return;

        var sharing = _sharing.Begin();
        // IsCompleted is also true for a choice that failed or was cancelled, so only one that is
        // still running is waited for.
        var emotion = _performance.Choice.IsCompleted ? null : _performance.Choice;
        if (emotion is not null || !_levelManager.ShowsChoices())
        {
            _loadingOverlay.Show(withCounter: true, "", onLeft: _sharing.Cancel);
            var isThere = await _levelManager.WaitForChoices(sharing, emotion);
            // The user left the overlay or the component was disabled; neither calls for a
            // message.
            if (sharing.IsCancellationRequested) return;

            if (!isThere)
            {
                EditOn();
                return;
            }
        }

        CaptureThumbnails(sharing);
    }

    private void CaptureThumbnails(CancellationToken sharing)
    {
        // Held in a local, so that the thumbnails go to the event they were taken of, even if the
        // target event changes before they arrive.
        var ev = _levelManager.GetRequiredTargetEvent();
        try
        {
            _eventThumbnailsCreator.CaptureThumbnails(
                ev.Id.ToString(CultureInfo.InvariantCulture), _levelManager.GetActiveCamera(), SaveWith,
                onFailed: () => EditOn(_localization.SavingFailed));
        }
        catch
        {
            // Covers an exception thrown by the call itself: the attempt ends, so that the button
            // works again, and the exception goes on.
            EditOn(_localization.SavingFailed);
            throw;
        }

        void SaveWith(FileInfo[] thumbnails)
        {
            // Thumbnails can arrive after the user went back to editing; the event then stays as
            // it is and nothing is saved.
            if (sharing.IsCancellationRequested) return;

            ev.HasActualThumbnail = true;
            ev.SetFiles(thumbnails);
            Save();
        }
    }

    private void Save()
    {
        _loadingOverlay.Show(withCounter: true, "", onLeft: () =>
        {
            // The saver is not given the token, so cancelling the attempt would not reach it; this
            // call does.
            _levelSaver.StopWaiting();
            _sharing.Cancel();
        });
        _levelSaver.Save(new LevelHistory(), saved =>
        {
            _loadingOverlay.Hide();
            _levelManager.CurrentLevel = saved;
            // Happens only after a successful save; a failed one leaves the files in place for the
            // next attempt.
            _levelManager.ClearTempFiles();
            _args.OnMoveNext?.Invoke(saved);
        }, reason =>
        {
            Log.Error("Failed to save level. Reason: " + reason);
            // The failure comes as plain text. The identifier in it selects AssetsGone, and any
            // other reason gives SavingFailed.
            var areAssetsGone = reason.Contains(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER);
            EditOn(areAssetsGone ? _localization.AssetsGone : _localization.SavingFailed);
        });
    }

    private void EditOn(string? problem = null)
    {
        _sharing.Cancel();
        _loadingOverlay.Hide();
        if (problem is not null) _snackBarHelper.ShowFailSnackBar(problem);
    }
}
