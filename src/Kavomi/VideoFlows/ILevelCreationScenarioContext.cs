using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.NonLevelVideoUploading;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>What all states and transitions of one run of a level-creation flow share.</summary>
public interface ILevelCreationScenarioContext : ITasksExitContext, IPublishingContext
{
    Guid RecommendationId { get; set; }

    /// <summary>The card on the home page that the flow came from.</summary>
    long? SocialActionId { get; set; }

    /// <summary>None until the editor has made one.</summary>
    Level? LevelData { get; set; }

    /// <summary>Another one when the user gives the level up and makes a new one.</summary>
    LevelHistory History { get; set; }
    Level? OriginalLevelData { get; }
    Level? LevelToStartOver { get; }
    long? TaskId { get; }
    long? InitialTemplateId { get; set; }

    /// <summary>The video being remixed.</summary>
    long? VideoId { get; set; }

    /// <summary>Called when the user leaves the character selection.</summary>
    Action? OnLevelCreationCanceled { get; set; }
    HashtagInfo? Hashtag { get; set; }

    /// <summary>Whether the preview from the publish page makes new thumbnails, which the server must get.</summary>
    bool SaveEventThumbnails { get; set; }

    /// <summary>Shown by the next editor while it loads.</summary>
    string? NavigationMessage { get; set; }
    Action? OnClearPrivacyData { get; set; }
    bool SavedAsDraft { get; set; }
    IPlayableMusic? Music { get; set; }

    LevelEditorContext LevelEditor { get; }
    PostRecordEditorContext PostRecordEditor { get; }
    CharacterEditorContext CharacterEditor { get; }
    CharacterSelectionContext CharacterSelection { get; }
    UploadContext UploadContext { get; }

    Action<VideoMessageOpenArgs>? ExecuteVideoMessageCreationScenario { get; set; }
    Action<StartLevelCreationArgs>? ExecuteLevelCreationScenario { get; set; }
}
