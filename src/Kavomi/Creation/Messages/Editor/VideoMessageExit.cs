using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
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
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    private VideoMessagePageArgs _args = null!;

    public void Init(VideoMessagePageArgs args)
    {
        _args = args;
        _switchEditorOptionsPanel.Init();
    }

    protected override void OnCreated()
    {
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

    /// <summary>What was chosen may still load. And a message that was shared once is in no list of drafts, so it counts as changed.</summary>
    private async Task<bool> HoldsWork()
    {
        var level = _levelManager.GetRequiredLevel();
        return level.Id > 0 || !_performance.Choice.IsCompleted || _levelManager.IsChangingAsset
            || await _levelManager.IsLevelModified(_args.Original!, level);
    }

    private void Leave() => _args.OnMoveBackRequested?.Invoke();

    private async void AskBeforeSwitching()
    {
        _switchEditorOptionsPanel.SetEnterLevelEditorButtonInteractability(false);
        var holdsWork = await HoldsWork();
        if (!IsActiveAndEnabled) return;

        if (!holdsWork) SwitchToLevelEditor();
        else _popupManagerHelper.ShowStashEditorChangesPopup(
            SwitchToLevelEditor, () => _switchEditorOptionsPanel.SetEnterLevelEditorButtonInteractability(true));
    }

    private void SwitchToLevelEditor()
    {
        StopEditing();
        _args.OnLevelCreationRequested?.Invoke();
    }

    private void UploadVideo(NonLeveVideoData video)
    {
        StopEditing();
        _args.OnNonLevelVideoUploadRequested?.Invoke(video);
    }

    private void StopEditing()
    {
        _switchEditorOptionsPanel.Hide();
        _levelManager.StopCurrentPlayMode();
        _sizeFrameVisibility.Stop();
    }
}
