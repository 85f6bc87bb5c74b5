/*
 * Handles leaving the message editor by the exit button, by switching to the level editor or by
 * uploading a gallery video. The first two ask HoldsWork and show a popup only if something would
 * be lost; a picked video goes straight on. Navigation itself is left to the callbacks in the page
 * arguments, so Init must run before a button is used. Since the checks are awaited, the page may
 * be gone when they end, and each path tests that before it goes on.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.VideoMessage;

/// <summary>The ways out of the editor that give the message up. Who has worked on it is asked first.</summary>
public sealed class VideoMessageExit : Component
{
    [Expected] private Button _exitButton = null!;
    [Expected] private Button _openOptionsButton = null!;
    [Expected] private VideoMessageOptionsPanel _switchEditorOptionsPanel = null!;
    [Expected] private CharacterSizeControllerVisibilityControl _sizeFrameVisibility = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private EmotionPerformance _performance = null!;
    [Inject] private ITemplateProvider _templates = null!;
    [Inject] private IMetadataProvider _metadata = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private LoadingOverlayLocalization _loadingTexts = null!;

    private VideoMessagePageArgs _args = null!;

    public void Init(VideoMessagePageArgs args)
    {
        _args = args;
        _switchEditorOptionsPanel.Init();
    }

    protected override void OnCreated()
    {
        // Run receives the task, whereas the switch below is async void and blocks its own button
        // by hand.
        _exitButton.OnClick += () => _exitButton.Run(AskBeforeLeaving);
        _openOptionsButton.OnClick += _switchEditorOptionsPanel.Show;
        _switchEditorOptionsPanel.EnterLevelEditorButtonClicked += AskBeforeSwitching;
        _switchEditorOptionsPanel.GalleryVideoForUploadingPicked += UploadVideo;
    }

    private async Task AskBeforeLeaving()
    {
        var holdsWork = await HoldsWork();
        if (!IsActiveAndEnabled) return;

        if (holdsWork) _popupManagerHelper.OpenLeaveWithoutDraftPopup(Leave);
        else Leave();
    }

    /// <summary>What was chosen may still load. And a message of an earlier visit is in no list of drafts, so it counts as changed.</summary>
    private async Task<bool> HoldsWork()
    {
        var level = _levelManager.GetRequiredLevel();
        // The cheap checks come first and the first true one settles it; the comparison with the
        // original runs only when all are false. A level with id 7 holds work without being
        // compared, one with id 0 may go on to the comparison.
        return level.Id > 0 || _args.IsKept || !_performance.Choice.IsCompleted || _levelManager.IsChangingAsset
            || await _levelManager.IsLevelModified(_args.Original!, level);
    }

    private void Leave() => _args.OnMoveBackRequested?.Invoke();

    private async void AskBeforeSwitching()
    {
        // Blocked while the check runs, so that a second press cannot start a second switch.
        // Declining in the popup frees it again.
        _switchEditorOptionsPanel.SetEnterLevelEditorButtonInteractability(false);
        var holdsWork = await HoldsWork();
        if (!IsActiveAndEnabled) return;

        if (!holdsWork) SwitchToLevelEditor();
        else _popupManagerHelper.ShowStashEditorChangesPopup(
            SwitchToLevelEditor, () => _switchEditorOptionsPanel.SetEnterLevelEditorButtonInteractability(true));
    }

    /// <summary>Without the template of new videos the message goes on as it was.</summary>
    private async void SwitchToLevelEditor()
    {
        _switchEditorOptionsPanel.Hide();
        // The template is checked before anything is stopped, so that a failure leaves the editing
        // untouched.
        if (!await HasTemplate() || !IsActiveAndEnabled) return;

        StopEditing();
        _args.OnLevelCreationRequested?.Invoke();
    }

    /// <summary>Nearly always it has come with the login.</summary>
    private async Task<bool> HasTemplate()
    {
        var fetching = _templates.GetTemplateEvent(_metadata.DefaultTemplateId, isAwaited: true);
        // A finished fetch is answered without the loading popup, which would only flash up.
        if (fetching.IsCompleted) return await fetching is not null;

        return await _popupManager.ShowLoadingWhile(_loadingTexts.LevelEditorHeader, async token =>
        {
            // Ends with the fetch or with the popup's token, whichever is first. A cancelled wait
            // counts as no template, though the fetch itself runs on; otherwise the second await
            // finds it finished.
            await fetching.WaitWithoutThrowing(token);
            return !token.IsCancellationRequested && await fetching is not null;
        });
    }

    private void UploadVideo(NonLeveVideoData video)
    {
        _switchEditorOptionsPanel.Hide();
        StopEditing();
        _args.OnNonLevelVideoUploadRequested?.Invoke(video);
    }

    /// <summary>
    /// Both ways that lead on to other work call this before their callback, so that play mode and
    /// the size frame do not outlast the editor.
    /// </summary>
    private void StopEditing()
    {
        _levelManager.StopCurrentPlayMode();
        _sizeFrameVisibility.Stop();
    }
}
