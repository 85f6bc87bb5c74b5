/*
 * Carries the state of one level-creation run between its scenario, states and transitions.
 * LevelCreationScenarioBase creates it and puts in the editor settings, then its entry transition
 * and the scenario's Enter fill in what the first state needs. The nested contexts have no
 * setters, so they live as long as this object and are changed in place.
 */
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace Modules.UserScenarios.Implementation.LevelCreation;

public class LevelCreationScenarioContext : ILevelCreationScenarioContext
{
    public PageId OpenedFromPage { get; set; }
    public TaskFullInfo? Task { get; set; }
    public Guid RecommendationId { get; set; }
    public long? SocialActionId { get; set; }
    public Level? LevelData { get; set; }
    public LevelHistory History { get; set; } = new();
    /// <summary>
    /// Read from History at each access, as is LevelToStartOver: assigning a new History changes
    /// both at once, with nothing to keep in step.
    /// </summary>
    public Level? OriginalLevelData => History.Original;
    public Level? LevelToStartOver => History.Start;
    /// <summary>
    /// Null when the flow is for no challenge.
    /// </summary>
    public long? TaskId => Task?.Id;
    public long? InitialTemplateId { get; set; }
    public long? VideoId { get; set; }
    public Action? OnLevelCreationCanceled { get; set; }
    public HashtagInfo? Hashtag { get; set; }
    public bool SaveEventThumbnails { get; set; }
    public string? NavigationMessage { get; set; }
    public Action? OnClearPrivacyData { get; set; }
    public ChatInfo? OpenedFromChat { get; set; }
    public bool SavedAsDraft { get; set; }
    public IPlayableMusic? Music { get; set; }
    public LevelEditorContext LevelEditor { get; } = new();
    public PostRecordEditorContext PostRecordEditor { get; } = new();
    public CharacterEditorContext CharacterEditor { get; } = new();
    public CharacterSelectionContext CharacterSelection { get; } = new();
    public PublishContext PublishContext { get; } = new();
    public UploadContext UploadContext { get; } = new();
    public Action<VideoMessageOpenArgs>? ExecuteVideoMessageCreationScenario { get; set; }
    public Action<StartLevelCreationArgs>? ExecuteLevelCreationScenario { get; set; }
}
