/*
 * Names the flows that work on levels, tasks, video messages and gallery videos, and carries what
 * they are started with. The interfaces add no members; they bind a flow to its argument type and
 * serve as the key by which the scenario manager resolves it. The manager then fills in
 * ExecutedFrom, calls SetArgs and runs the flow. Arguments derived from LevelCreationScenarioArgs
 * also receive a callback into the video-message flow, and the video-message arguments carry one
 * back to the new-level flow. The two records at the end are what these callbacks pass, so share
 * destination, chat and universe survive the switch.
 */
using Models;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace Modules.UserScenarios.Common;

public interface ICreateNewLevelScenario : IScenario<CreateNewLevelScenarioArgs>;

public interface ICreateNewLevelBasedOnTemplateScenario : IScenario<CreateNewLevelBasedOnTemplateScenarioArgs>;

/// <summary>
/// Shares its argument type with the flow above. The interface alone tells the two apart, so the
/// container must be able to resolve each of them.
/// </summary>
public interface ICreateNewLevelBasedOnTemplateSocialActionScenario : IScenario<CreateNewLevelBasedOnTemplateScenarioArgs>;

public interface IEditDraftScenario : IScenario<EditDraftScenarioArgs>;

public interface IEditTaskDraftScenario : IScenario<EditTaskDraftScenarioArgs>;

/// <summary>Goes on with a level whose editing ended without a save.</summary>
public interface IEditLocallySavedLevelScenario : IScenario<EditLocalSavedLevelScenarioArgs>;

public interface IRemixLevelScenario : IScenario<RemixLevelScenarioArgs>;

public interface IRemixLevelSocialActionScenario : IScenario<RemixLevelSocialActionScenarioArgs>;

public interface ITaskScenario : IScenario<TaskScenarioArgs>;

public interface IVideoMessageCreationScenario : IScenario<VideoMessageCreationScenarioArgs>;

public interface IUploadGalleryVideoScenario : IScenario<NonLevelVideoUploadArgs>;

public interface IVotingFeedScenario : IScenario<VotingFeedArgs>;

/// <summary>
/// The manager tests for this base when it starts a flow and then sets the callback below.
/// Arguments that derive straight from ScenarioArgsBase get no such way into the video-message
/// editor.
/// </summary>
public abstract class LevelCreationScenarioArgs : ScenarioArgsBase
{
    /// <summary>Hands the user over to the video-message flow; set by the scenario manager.</summary>
    public Action<VideoMessageOpenArgs>? StartVideoMessageEditorAction { get; set; }
}

public sealed class CreateNewLevelScenarioArgs : LevelCreationScenarioArgs
{
    public HashtagInfo? Hashtag { get; init; }
    public IPlayableMusic? Music { get; init; }
    public ChatInfo? OpenedFromChat { get; init; }
    /// <summary>
    /// Filled when the user comes over from the video-message editor; the manager's direct starts
    /// leave the enum's default.
    /// </summary>
    public ShareDestination ShareDestination { get; init; }
    /// <summary>
    /// True for both direct starts of a new level. On a switch from the video-message editor this
    /// and the dressing flag stay false.
    /// </summary>
    public bool ShowTemplateCreationStep { get; init; }
    public bool ShowDressingStep { get; init; }
    /// <summary>
    /// May be null when the caller names no universe. It can still be set after construction,
    /// unlike the init-only members beside it.
    /// </summary>
    public Universe? Universe { get; set; }
}

public sealed class CreateNewLevelBasedOnTemplateScenarioArgs : LevelCreationScenarioArgs
{
    public Guid RecommendationId { get; init; }
    public long? SocialActionId { get; init; }
    public required TemplateInfo Template { get; init; }
    public Action? OnTemplateLoaded { get; init; }
    public Action? OnCancelCallback { get; init; }
    public bool ShowGridPage { get; init; }
    public required Universe Universe { get; init; }
}

public sealed class EditDraftScenarioArgs : LevelCreationScenarioArgs
{
    public required Level Draft { get; init; }
}

public sealed class EditTaskDraftScenarioArgs : LevelCreationScenarioArgs
{
    public required Level Draft { get; init; }
    /// <summary>
    /// Copied by the manager from the draft's SchoolTaskId, so it names the task that the draft
    /// answers.
    /// </summary>
    public long TaskId { get; init; }
}

public sealed class EditLocalSavedLevelScenarioArgs : LevelCreationScenarioArgs
{
    public required Level LocallySavedLevel { get; init; }

    /// <summary>The same level as the server has it; none when it was never saved or could not be loaded.</summary>
    public Level? OriginalFromServer { get; init; }
}

public sealed class RemixLevelScenarioArgs : LevelCreationScenarioArgs
{
    public required Level Level { get; init; }
    public long VideoId { get; init; }
    public Action? OnRemixCanceled { get; init; }
    public required Universe Universe { get; init; }
    public long? InitialTemplateId { get; init; }
}

public sealed class RemixLevelSocialActionScenarioArgs : LevelCreationScenarioArgs
{
    public Guid RecommendationId { get; init; }
    public long ActionId { get; init; }
    public required Level Level { get; init; }
    public long VideoId { get; init; }
    /// <summary>
    /// The manager passes none for this flow, so expect null here.
    /// </summary>
    public Action? OnRemixCanceled { get; init; }
    public required CharacterFullInfo[] Characters { get; init; }
}

public sealed class VideoMessageCreationScenarioArgs : ScenarioArgsBase
{
    public required Universe Universe { get; init; }
    public ChatInfo? OpenedFromChat { get; init; }
    /// <summary>
    /// VideoMessage when an unsent message is taken up again, otherwise the caller's choice; null
    /// when none was made, as after a switch from the level editor.
    /// </summary>
    public PublishingType? PublishingType { get; init; }

    /// <summary>Hands the user over to the new-level flow; set by the scenario manager.</summary>
    public Action<StartLevelCreationArgs>? StartLevelCreationAction { get; init; }
    /// <summary>
    /// Filled on a switch from the level editor, where it carries over what was chosen there.
    /// </summary>
    public ShareDestination ShareDestination { get; init; }

    /// <summary>A message to go on with; else a new one begins.</summary>
    public Level? Unsent { get; init; }
}

public sealed class TaskScenarioArgs : ScenarioArgsBase
{
    public required TaskFullInfo TaskInfo { get; init; }
    public required Universe Universe { get; init; }
    /// <summary>
    /// Belongs to a flow that has started: for a task that is already over the manager returns
    /// before these arguments are made, and this is not called.
    /// </summary>
    public Action? OnCancelled { get; init; }
}

public sealed class VotingFeedArgs : ScenarioArgsBase
{
    public required TaskFullInfo TaskInfo { get; init; }
    public long? ActionId { get; init; }
    public Guid RecommendationId { get; init; }
    public required Universe Universe { get; init; }
}

public sealed class NonLevelVideoUploadArgs : ScenarioArgsBase
{
    public NonLeveVideoData NonLeveVideoData { get; init; }
    public ChatInfo? OpenChatOnComplete { get; init; }
}

/// <summary>What the level editor passes on when the user switches to a video message.</summary>
public sealed record VideoMessageOpenArgs(ShareDestination ShareDestination, ChatInfo? ChatInfo, Universe Universe);

/// <summary>What the video-message editor passes on when the user switches to a level.</summary>
public sealed record StartLevelCreationArgs(ShareDestination ShareDestination, ChatInfo? ChatInfo, Universe Universe);
