using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>Opens the editor in which takes are recorded.</summary>
public sealed class LevelEditorArgs : PageArgs
{
    public override PageId TargetPage => PageId.LevelEditor;

    public override Action WayBack => CancelLoadingAction;

    /// <summary>None for a new level.</summary>
    public Level? LevelData { get; set; }
    public LevelHistory History { get; set; } = new();
    public Level? OriginalLevelData => History.Original;
    public Level? LevelToStartOver => History.Start;
    public DraftEventData DraftEventData { get; set; }
    public string? NavigationMessage { get; set; }

    /// <summary>What the first take is built from; it may carry nothing but its id.</summary>
    public TemplateInfo? Template { get; set; }
    public ReplaceCharacterData[]? ReplaceCharactersData { get; set; }
    public bool LinkTemplateToEvent { get; set; } = true;
    public bool OpenVideoUploadMenu { get; set; }
    public bool NewEventsDeletionOnly { get; set; }
    public bool ShowTaskInfo { get; set; }
    public bool ShowTemplateCreationStep { get; set; }
    public bool ShowDressingStep { get; set; }
    public TaskFullInfo? TaskFullInfo { get; set; }
    public ExitButtonBehaviour ExitButtonBehaviour { get; set; }
    public HashtagInfo? TemplateHashtagInfo { get; set; }
    public IPlayableMusic? Music { get; set; }
    public LevelEditorSettings Settings { get; set; } = null!;

    public required Action CancelLoadingAction { get; init; }
    public Action? HideLoadingPopupRequested { get; set; }
    public Action<MovingForwardArgs>? OnMovingForwardRequested { get; set; }
    public Action? OnLevelEditorLoaded { get; set; }
    public Action<LevelEditorExitArgs>? OnExitRequested { get; set; }
    public Action<NonLeveVideoData>? OnOpenVideoUploadPageRequested { get; set; }
    public Action? OnStartOverRequested { get; set; }

    /// <summary>The last take was deleted.</summary>
    public Action<Level>? OnLevelEmptied { get; set; }
    public Action<LevelEditorCreationOutfitReqData>? OnOutfitCreationRequested { get; set; }
    public Action? OnCreateVideoMessageRequested { get; set; }

    public long? TaskId => TaskFullInfo?.Id;

    /// <summary>Has a level of its own, and nothing of what belongs to one visit only.</summary>
    public override object Clone()
    {
        var copy = (LevelEditorArgs)base.Clone();
        copy.LevelData = LevelData?.Clone();
        copy.DraftEventData = default;
        copy.TemplateHashtagInfo = null;
        copy.HideLoadingPopupRequested = null;
        copy.OnOutfitCreationRequested = null;
        copy.OnCreateVideoMessageRequested = null;
        copy.ShowTemplateCreationStep = false;
        copy.ShowDressingStep = false;
        return copy;
    }
}

public enum ExitButtonBehaviour
{
    StartOverMenu = 0,
    DiscardingAllRecordMenu = 1,
}

/// <summary>The take that was being prepared when the user left the editor for a while.</summary>
public record struct DraftEventData(Event? Event, CameraAnimationFrame? CameraPosition);

/// <param name="SavedToDraft">The draft has all by now.</param>
/// <param name="LosesChanges">The user gives up what no draft has yet.</param>
public record struct LevelEditorExitArgs(bool SavedToDraft, bool LosesChanges = false);

public sealed class MovingForwardArgs
{
    public string? NavigationMessage { get; set; }
}

public sealed class LevelEditorCreationOutfitReqData
{
    public required CharacterFullInfo TargetCharacter { get; set; }
    public OutfitFullInfo? CurrentOutfit { get; set; }
    public required Level Level { get; set; }
    public DraftEventData DraftEventData { get; set; }
}
