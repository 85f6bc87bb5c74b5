/*
 * Carries what a flow hands to the post-record editor, and the data that the editor hands back
 * through the callbacks. The page copies the ways out, the history and the level into the page
 * model and the level manager when it is displayed, so changing those properties afterwards has no
 * effect on the open editor.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Tasks;

namespace Navigation.Args;

/// <summary>Opens the editor in which recorded takes are watched and changed.</summary>
public sealed class PostRecordEditorArgs : PageArgs
{
    public override PageId TargetPage => PageId.PostRecordEditor;

    public override Action WayBack => CancelLoadingAction;

    /// <summary>
    /// Must be set before opening, with at least one event that has a character: the page takes the
    /// gender and the universe from there.
    /// </summary>
    public Level LevelData { get; set; } = null!;

    public LevelHistory History { get; set; } = new();

    /// <summary>Only plays the level, then reports <see cref="OnPreviewCompleted"/>.</summary>
    public bool IsPreviewMode { get; set; }
    /// <summary>
    /// In preview mode without this, the page does not return to its default state when the preview
    /// ends.
    /// </summary>
    public bool DecompressBundlesAfterPreview { get; set; }
    public bool EnablePreviewCancellation { get; set; } = true;
    public string? NavigationMessage { get; set; }
    public PostRecordEditorSettings Settings { get; set; } = null!;
    public TaskFullInfo? TaskFullInfo { get; set; }
    public OpeningState OpeningState { get; set; }
    /// <summary>
    /// With null the editor opens in its default state, with no selector.
    /// </summary>
    public DbModelType? DefaultOpenedAssetSelector { get; set; }
    public bool ShowTaskInfo { get; set; }
    public bool CheckIfUserMadeEnoughChangesForTask { get; set; }
    public bool CheckIfLevelWasModifiedBeforeExit { get; set; }

    public Action? OnLoadingCompleted { get; set; }
    public Action<DbModelType>? OnAssetSelectionClosed { get; set; }
    public Action<DbModelType>? OnAssetSelectionOpened { get; set; }
    public Action? OnPreviewCompleted { get; set; }
    public Action? OnMoveForwardRequested { get; set; }
    public required Action CancelLoadingAction { get; init; }
    /// <summary>
    /// Null hides the back button and makes a request to go back do nothing.
    /// </summary>
    public Action<MovingBackData>? OnMovingBackRequested { get; set; }

    /// <summary>Takes the place of the editor's own question. The editor stays as it is until the given action runs.</summary>
    public Action<Action>? AskBeforeMovingBack { get; set; }
    public Action<PiPOutfitCreationRequestData>? OnOutfitCreationRequested { get; set; }
    public Action<CreateNewEventRequestData>? OnNewEventCreationRequested { get; set; }
    public Action? RequestHideLoadingPopup { get; set; }

    public long? TaskId => TaskFullInfo?.Id;
}

/// <summary>The take that the editor opens on.</summary>
public record struct OpeningState(int TargetEventSequenceNumber);

/// <summary>
/// LevelData is the current level, a copy of the original if the changes were erased, or the saved
/// level if SavedAsDraft is set.
/// </summary>
public sealed class MovingBackData
{
    public required Level LevelData { get; set; }
    public Level? OriginalLevelData { get; set; }
    public bool SavedAsDraft { get; set; }
}

public sealed class PiPOutfitCreationRequestData
{
    public required CharacterFullInfo TargetCharacter { get; set; }
    public OutfitFullInfo? CurrentOutfit { get; set; }
    public int TargetEventSequenceNumber { get; set; }
}

public sealed class CreateNewEventRequestData
{
    /// <summary>
    /// Null when the editor's settings have no settings for creating events.
    /// </summary>
    public long? TemplateId { get; set; }
}
