/*
 * Runs the video message editor from display to hiding. OnDisplayStart starts Open, which loads
 * the level through the level manager, sets up sharing, exit and presenter, and leaves KeepChanges
 * polling for edits. `_args` is the state they share: the code that waits compares it with the
 * args or level it began with and gives up when they differ. Close sets it to null, which ends
 * those waits, and then stops play and cleans up the presenter and the level manager.
 */
using Common;
using Extensions;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsStoraging.Core;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Models;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Makes a message of one take: the user's character stands as a picture before a background.</summary>
public sealed class VideoMessagePage : GenericPage<VideoMessagePageArgs>
{
    private const int POLL_INTERVAL_MS = 25;
    private const int KEEP_INTERVAL_MS = 1000;

    [Expected] private VideoMessagePresenter _presenter = null!;
    [Expected] private VideoMessageSharing _sharing = null!;
    [Expected] private VideoMessageExit _exit = null!;

    [Inject] private IInputManager _inputManager = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoMessageLocalization _localization = null!;
    [Inject] private ISetLocationBackgroundInMemoryCacheControl _backgroundsCache = null!;

    /// <summary>Of the current display; null while hidden.</summary>
    private VideoMessagePageArgs? _args;

    private enum Loading
    {
        Running,
        Completed,
        Failed,
    }

    public override PageId Id => PageId.VideoMessage;

    public override bool HoldsUnsavedWork => true;

    protected override void OnDisplayStart(VideoMessagePageArgs args) => Await(Open(args));

    protected override void OnHidingBegin(Action? onComplete)
    {
        Close();
        base.OnHidingBegin(onComplete);
    }

    /// <summary>Comes before the next page's scene is read: another editor must find the level manager free.</summary>
    protected override void OnCleanUp() => Close();

    private async Task Open(VideoMessagePageArgs args)
    {
        _args = args;
        _popupManagerHelper.HideLoadingOverlay(); // of the editor that led here, whose way out leads back there
        _popupManagerHelper.ShowLoadingOverlay(Terms.Current.Get("VIDEO_MESSAGE_OPENING"), args.CancelLoadingAction);
        try
        {
            _backgroundsCache.SetCapacity(Constants.VideoMessage.BACKGROUNDS_CACHE_CAPACITY);
            var isLoaded = await LoadLevel(args.Level);
            // The page may have been left, or displayed with other args, during the load. Going on
            // would set up the controls for a display that has ended.
            if (_args != args || IsDestroyed) return;

            if (!isLoaded)
            {
                _snackBarHelper.ShowFailSnackBar(_localization.LoadingFailed);
                // A failed load leaves by the same way as a user who cancels on the loading
                // overlay.
                args.CancelLoadingAction();
                return;
            }

            var asOpened = _levelManager.GetRequiredLevel().Clone();
            // Args that already carry an original keep it; only without one does the level as it
            // was opened take that place.
            args.Original ??= asOpened;
            _sharing.Init(args);
            _exit.Init(args);
            await _presenter.Initialize();
            // Not awaited: the loop runs beside the page, and Open goes on at its first delay.
            KeepChanges(args, asOpened);
        }
        finally
        {
            _popupManagerHelper.HideLoadingOverlay();
        }

        // The early returns above skip this, so input is enabled and the page reported as open
        // only after a load that succeeded.
        _inputManager.Enable(true);
        OnPageOpened();
    }

    /// <summary>The program may end before the message is shared.</summary>
    private async void KeepChanges(VideoMessagePageArgs args, Level kept)
    {
        while (true)
        {
            await Task.Delay(KEEP_INTERVAL_MS);
            if (_args != args || IsDestroyed) return;
            // A level in the middle of an asset change is not compared; the next round looks
            // again.
            if (_levelManager.IsChangingAsset) continue;

            var message = _levelManager.GetRequiredLevel().Clone();
            if (!await _levelManager.IsLevelModified(kept, message)) continue;
            // The comparison is awaited as well, so the page may have closed since the check
            // above, and OnChanged must not report for a display that has ended.
            if (_args != args || IsDestroyed) return;

            // The reported state becomes the new baseline. Two edits within one interval are thus
            // reported together, and after that nothing is reported until the level differs again.
            kept = message;
            args.OnChanged?.Invoke(message);
        }
    }

    private async Task<bool> LoadLevel(Level level)
    {
        var loading = Loading.Running;
        _levelManager.Initialize(_dataFetcher.MetadataStartPack!);
        _levelManager.CurrentLevel = level;
        // Subscribed before PlayEvent, so that a load which ends within that call is not missed.
        _levelManager.EventLoadingCompleted += OnCompleted;
        _levelManager.AssetUpdateFailed += OnFailed;
        _levelManager.AssetUpdateCancelled += OnFailed;
        try
        {
            _levelManager.PlayEvent(PlayMode.PreviewLoop, level.GetFirstEvent());
            _levelManager.SetFaceTracking(false);
            while (loading == Loading.Running && _args?.Level == level) await Task.Delay(POLL_INTERVAL_MS);
            // When the page closed during the wait, the state is still Running; the result is then
            // false and the target event is not asked for.
            return loading == Loading.Completed && IsSceneWhole(_levelManager.GetRequiredTargetEvent());
        }
        finally
        {
            _levelManager.AssetUpdateCancelled -= OnFailed;
            _levelManager.AssetUpdateFailed -= OnFailed;
            _levelManager.EventLoadingCompleted -= OnCompleted;
        }

        // Comes after a failure too.
        void OnCompleted()
        {
            // A completion that follows a failure must not hide it, so it counts only while the
            // state is still Running.
            if (loading == Loading.Running) loading = Loading.Completed;
        }

        // Overwrites Completed too: a failure that comes after the completion but before the next
        // poll still makes the load fail.
        void OnFailed(DbModelType type) => loading = Loading.Failed;
    }

    /// <summary>An event also plays without these, but there would be no message in it.</summary>
    private bool IsSceneWhole(Event ev)
    {
        // OfType drops the nulls, so a part that the event does not have is not asked for: with no
        // photo, the background and the body animation decide. The first character controller
        // itself must exist.
        IEntity?[] needed = [ev.GetKavomiBackground(), ev.GetPhoto(), ev.GetFirstCharacterController()!.GetBodyAnimation()];
        return needed.OfType<IEntity>().All(_levelManager.IsAssetLoaded);
    }

    private void Close()
    {
        // Both OnHidingBegin and OnCleanUp lead here; the second call finds null and does nothing.
        if (_args is null) return;

        _args = null;
        // Passes the id of the background in the target event, or an empty list when there is no
        // event or no background. The event is read here, before the level manager is cleaned up
        // below.
        _backgroundsCache.Clear(_levelManager.TargetEvent?.GetKavomiBackgroundId() is { } used ? [used] : []);
        _inputManager.Enable(false);
        _levelManager.StopCurrentPlayMode();
        _presenter.Cleanup();
        _levelManager.CleanUp(); // else the next editor hears that an emotion which still loads has failed
    }
}

public sealed class VideoMessageLocalization : LocalizedTexts
{
    public string LoadingFailed => Text();

    public string GenerationFailed => Text();

    public string SavingFailed => Text();

    public string AssetsGone => Text();
}
