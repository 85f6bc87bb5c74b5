/*
 * Turns a tap on a listed level into a fetch of the whole level, then hands it to the subclass.
 * Setup binds the button to an id, a tap runs Open, and Open either calls LoadLevel or tells the
 * user why the level cannot be opened. LevelEditButton sends the level into an editing flow,
 * LevelPreviewButton to the editor page in preview mode.
 */
using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common;

/// <summary>Opens a level that its list knows only in short, and fetches it whole at the tap.</summary>
public abstract class LevelLoadButton : ButtonBase
{
    [Inject] private ILevelService _levelService = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    /// <summary>
    /// Setup and OnDisabled cancel it, which makes an answer still under way go unused.
    /// </summary>
    private readonly LatestAttempt _opening = new();
    private long _levelId;

    public void Setup(long levelId)
    {
        // Comes before the new id is set, so that an answer for the former level cannot open under
        // the new one.
        _opening.Cancel();
        ForgetWork();
        (_levelId, Interactable) = (levelId, true);
    }

    protected abstract void LoadLevel(Level level);

    protected void AllowTap() => Interactable = true;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interactable = true;
    }

    protected override void OnDisabled()
    {
        _opening.Cancel();
        base.OnDisabled();
    }

    protected override void OnClick() => Run(Open);

    private async Task Open()
    {
        var opening = _opening.Begin();
        var result = await _levelService.GetLevelAsync(_levelId);
        // Leaves without a message, since the button now serves another level or is no longer
        // shown.
        if (opening.IsCancellationRequested || result.IsCancelled) return;

        // The owner of a character may have deleted it since.
        var areAssetsGone = result.AreAssetsGone || result.Level?.AllCharacterControllers().Any(actor => actor.Character is null) == true;
        // A level that did arrive is still turned down when one of its actors has no character.
        if (result.Level is { } level && !areAssetsGone)
        {
            TellOfLostSounds(result.ClipsWithLostSound);
            Interactable = false; // until the page comes back, or its flow could not begin
            LoadLevel(level);
            return;
        }

        if (areAssetsGone)
        {
            _snackBarHelper.ShowAssetInaccessibleSnackBar();
            return;
        }

        Log.Error($"Failed to load level {_levelId}: {result.ErrorMessage}");
        _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("DRAFT_NOT_OPENED"));
    }

    private void TellOfLostSounds(int[] clips)
    {
        // With clips 2 and 5 the message receives "2, 5"; with none it is not shown.
        if (clips is []) return;

        _snackBarHelper.ShowInformationSnackBar(string.Format(Terms.Current.Get("DRAFT_SOUND_GONE_FORMAT"), string.Join(", ", clips)));
    }
}

public sealed class LevelEditButton : LevelLoadButton
{
    [Inject] private IScenarioManager _scenarioManager = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // A flow that fails to start leaves this page in place, so OnEnabled would not run to lift
        // the lock set in Open.
        _scenarioManager.StartFailed += AllowTap;
    }

    protected override void OnDisabled()
    {
        _scenarioManager.StartFailed -= AllowTap;
        base.OnDisabled();
    }

    protected override void LoadLevel(Level level)
    {
        // A task's draft goes to the task flow unless it is a remix; a remix takes the ordinary
        // editing flow even when it has a task id.
        if (level is { SchoolTaskId: not null, RemixedFromLevelId: null })
        {
            _scenarioManager.ExecuteTaskDraftEditing(level);
            return;
        }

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
        CancelLoadingAction = Manager.MoveBack,
    });
}
