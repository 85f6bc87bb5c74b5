using Extensions;
using Models;
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common;

/// <summary>Opens a level that its list knows only in short, and has it fetched whole at the tap.</summary>
public abstract class LevelLoadButton : ButtonBase
{
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private Func<Task<Level?>>? _getFullLevel;

    /// <param name="getFullLevel">Answers null when the level cannot be had; the button can then be tapped again.</param>
    public void Setup(Func<Task<Level?>> getFullLevel)
    {
        _getFullLevel = getFullLevel;
        Interactable = true;
    }

    protected abstract void LoadLevel(Level level);

    protected void AllowTap() => Interactable = true;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interactable = true;
    }

    protected override async void OnClick()
    {
        if (_getFullLevel is not { } getFullLevel) return;

        Interactable = false;
        var level = await getFullLevel();
        if (!IsActiveAndEnabled || !ReferenceEquals(_getFullLevel, getFullLevel)) return;

        if (level is null)
        {
            AllowTap();
        }
        else if (level.AllCharacterControllers().Any(actor => actor.Character is null))
        {
            // Its owner has deleted it since.
            _snackBarHelper.ShowAssetInaccessibleSnackBar();
            AllowTap();
        }
        else
        {
            LoadLevel(level);
        }
    }
}

public sealed class LevelEditButton : LevelLoadButton
{
    [Inject] private IScenarioManager _scenarioManager = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _scenarioManager.StartFailed += AllowTap;
    }

    protected override void OnDisabled()
    {
        _scenarioManager.StartFailed -= AllowTap;
        base.OnDisabled();
    }

    protected override void LoadLevel(Level level)
    {
        if (level is { SchoolTaskId: not null, RemixedFromLevelId: null })
        {
            _scenarioManager.ExecuteTaskDraftEditing(level);
            return;
        }

        RichInputFieldUtils.AddBindingsFromText(level.Description);
        _scenarioManager.ExecuteDraftEditing(level);
    }
}

public sealed class LevelPreviewButton : LevelLoadButton
{
    protected override void LoadLevel(Level level) => Manager.MoveNext(new PostRecordEditorArgs
    {
        LevelData = level,
        IsPreviewMode = true,
        NavigationMessage = Terms.Current.Get("DRAFT_OPENING"),
        OnPreviewCompleted = Manager.MoveBack,
    });
}
