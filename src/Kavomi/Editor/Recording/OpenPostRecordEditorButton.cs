/*
 * Takes the user on to the next editor once the level has events and nothing is being recorded,
 * saved, deleted, dressed or loaded. OnUpdate keeps the button's visibility and its enabled state
 * in line with these conditions, and MoveForward checks them again, since it is public and can be
 * called without a click.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor;

/// <summary>"Next": leads from the takes to the editor in which they are polished.</summary>
public sealed class OpenPostRecordEditorButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private SceneObject _body = null!;

    [Inject] private LevelEditorPageModel _pageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private EventRecordingService _recordingService = null!;
    [Inject] private EditingPageLoading _pageLoading = null!;
    [Inject] private LoadingOverlayLocalization _loadingOverlayLocalization = null!;

    /// <summary>
    /// Comparing with false makes a missing level count as having no events.
    /// </summary>
    private bool HasEvents => _levelManager.CurrentLevel?.IsEmpty() == false;

    private bool IsTakeUnderWay => _recordingService.IsRecording || _recordingService.IsSavingLastRecording;

    private bool IsSceneChanging => _levelManager.IsDeletingEvent || _levelManager.IsChangingOutfit || _levelManager.IsLoadingAssets();

    public void MoveForward()
    {
        if (!HasEvents || IsTakeUnderWay || IsSceneChanging) return;

        var header = _loadingOverlayLocalization.CollectingClipsHeader;
        // The overlay is requested before the clean-up and the hand-over, and its header travels
        // on as the navigation message.
        _pageLoading.ShowDark(header, showProgress: false, showSpinner: true, onCancel: null);
        _levelManager.CleanUp();
        _pageModel.OnMoveToPostRecordEditorClicked();
        _pageModel.OpeningPageArgs.OnMovingForwardRequested?.Invoke(new MovingForwardArgs { NavigationMessage = header });
    }

    protected override void OnCreated() => _button.OnClick += MoveForward;

    protected override void OnEnabled() => OnUpdate();

    protected override void OnUpdate()
    {
        _body.SetActive(HasEvents);
        _button.Interactable = !IsTakeUnderWay && !IsSceneChanging;
    }
}
