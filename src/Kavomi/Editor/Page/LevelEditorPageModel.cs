using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing;
using Navigation.Args;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The hub of the recording editor, with its state and its ways out.</summary>
public sealed class LevelEditorPageModel(
    ILevelManager levelManager,
    IOutfitFeatureControl outfitFeatureControl,
    ITemplateProvider templateProvider) : BaseEditorPageModel(levelManager, outfitFeatureControl)
{
    private readonly EditorStateHistory<LevelEditorState> _openPanels = new();

    public event Action<LevelEditorState>? StateChanged;
    public event Action? LoadingOverlayHidden;
    public event Action? ExitButtonClicked;
    public event Action? ExitCancelled;
    public event Action? MoveToPostRecordEditorClicked;

    /// <summary>Tells whether the level was saved as a draft.</summary>
    public event Action<LevelEditorExitArgs>? ExitRequested;

    public event Action? EnterVideoMessageEditorRequested;
    public event Action? StartOverRequested;
    public event Action<NonLeveVideoData>? UploadVideoRequested;
    public event Action? OutfitSaveStarted;
    public event Action? OutfitSaved;

    public LevelEditorState EditorState { get; private set; }

    public LevelEditorState PrevState { get; private set; }

    /// <summary>A copy of the arguments of the current display, with the levels as they were then.</summary>
    public LevelEditorArgs OpeningPageArgs { get; set; } = null!;

    public void ChangeState(LevelEditorState state)
    {
        (PrevState, EditorState) = (EditorState, state);
        StateChanged?.Invoke(state);
    }

    /// <summary>Goes back one step only. Panels, which can lie over each other, use <see cref="OpenPanel"/> instead.</summary>
    public void ReturnToPrevState() => ChangeState(PrevState);

    /// <summary>Changes to the state of a panel, and notes where <see cref="ClosePanel"/> returns to.</summary>
    public void OpenPanel(object panel, LevelEditorState state)
    {
        _openPanels.Open(panel, EditorState);
        ChangeState(state);
    }

    public void ClosePanel(object panel)
    {
        if (_openPanels.Close(panel) is { } state) ChangeState(state);
    }

    /// <summary>Moves the page on. A panel that was opened meanwhile stays, and returns to the new state.</summary>
    public void ChangeStep(LevelEditorState state)
    {
        if (!_openPanels.ChangeBelow(state)) ChangeState(state);
    }

    public LevelEditorState? GetStateUnder(object panel) => _openPanels.OpenedFrom(panel);

    /// <summary>Back to the state before the editor has loaded, whatever was open.</summary>
    public void ResetState()
    {
        _openPanels.Clear();
        EnableOutfitChange();
        ChangeState(LevelEditorState.None);
    }

    public override void OnShoppingCartOpened() => OpenPanel(LevelEditorState.ShoppingCart, LevelEditorState.ShoppingCart);

    public override void OnShoppingCartClosed() => ClosePanel(LevelEditorState.ShoppingCart);

    public void OnLoadingOverlayHidden() => LoadingOverlayHidden?.Invoke();

    public void OnExitButtonClicked() => ExitButtonClicked?.Invoke();

    public void OnExitCancelled() => ExitCancelled?.Invoke();

    public void OnMoveToPostRecordEditorClicked() => MoveToPostRecordEditorClicked?.Invoke();

    public void RequestExit(bool savedToDraft, bool losesChanges = false) => ExitRequested?.Invoke(new(savedToDraft, losesChanges));

    public void RequestOpeningVideoMessageEditor() => EnterVideoMessageEditorRequested?.Invoke();

    public void RequestStartOver() => StartOverRequested?.Invoke();

    public void RequestNonLevelVideoUploading(NonLeveVideoData videoData) => UploadVideoRequested?.Invoke(videoData);

    public void OnOutfitSaveStarted() => OutfitSaveStarted?.Invoke();

    public void OnOutfitSaved() => OutfitSaved?.Invoke();

    public async Task<bool> HasUserChangedTheOriginalLevel()
    {
        if (LevelManager.IsLevelEmpty) return false;

        var (draft, level) = (OpeningPageArgs.History.Draft, LevelManager.GetRequiredLevel());
        if (draft is not { Id: > 0 } || draft.Id != level.Id) return true;

        return await LevelManager.IsLevelModified(draft, level);
    }

    /// <summary>
    /// Compares the set location, the number of characters and their moves. What still loads counts, and without a template all does.
    /// </summary>
    public bool HasUserChangedAnyAssetFromOriginalTemplate()
    {
        if (LevelManager.IsChangingAsset || OpeningPageArgs.Template is not { } template) return true;

        var current = LevelManager.GetRequiredTargetEvent();
        var original = templateProvider.GetTemplateEventFromCache(template.Id);
        if (current.GetSetLocationId() != original.GetSetLocationId()) return true;
        if (current.GetUniqueCharactersCount() != original.GetUniqueCharactersCount()) return true;

        return !current.GetUniqueBodyAnimationIds().ToHashSet().SetEquals(original.GetUniqueBodyAnimationIds());
    }

    protected override void OnSongSelectionOpened()
    {
        base.OnSongSelectionOpened();
        OpenPanel(LevelEditorState.SongSelection, LevelEditorState.SongSelection);
    }

    protected override void OnSongSelectionCloseRequested()
    {
        base.OnSongSelectionCloseRequested();
        ClosePanel(LevelEditorState.SongSelection);
    }
}
