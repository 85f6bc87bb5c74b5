using Extensions;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.UserScenarios.Implementation.LevelCreation;

public sealed class LevelEditorContext
{
    public bool OpenVideoUploadMenu { get; set; }

    /// <summary>Only takes that were recorded in this visit may be deleted.</summary>
    public bool NewEventsDeletionOnly { get; set; }

    /// <summary>How many the level had when the user came only to add some.</summary>
    public int? TakesToAddTo { get; set; }
    public bool LinkTemplateToEvent { get; set; }

    /// <summary>What the editor builds its first take from.</summary>
    public long? TemplateId { get; set; }
    public ExitButtonBehaviour ExitButtonBehaviour { get; set; }
    public DraftEventData DraftEventData { get; set; }

    /// <summary>By the id of the template's character that each one replaces.</summary>
    public Dictionary<long, CharacterFullInfo>? CharactersToUseInTemplate { get; set; }
    public Action? OnLevelEditorLoaded { get; set; }
    public LevelEditorSettings LevelEditorSettings { get; set; } = null!;

    /// <summary>Where leaving the editor leads.</summary>
    public ScenarioState OnMoveBack { get; set; }

    /// <summary>The user gave up waiting for this or the post-record editor; his takes stay on the device.</summary>
    public bool IsLoadingCancelled { get; set; }

    /// <summary>Holds for the next opening only.</summary>
    public bool ShowTaskInfo { get; set; }
    public bool ShowLoadingPagePopup { get; set; }
    public bool ShowTemplateCreationStep { get; set; }
    public bool ShowDressingStep { get; set; }
}

public sealed class PostRecordEditorContext
{
    public bool IsPreviewMode { get; set; }
    public bool ShowPageLoadingPopup { get; set; }
    public bool DecompressBundlesAfterPreview { get; set; }

    /// <summary>Holds for the next opening only.</summary>
    public bool ShowTaskInfo { get; set; }
    public bool CheckIfUserMadeEnoughChangesForTask { get; set; }
    public bool CheckIfLevelWasModifiedBeforeExit { get; set; }
    public PostRecordEditorSettings PostRecordEditorSettings { get; set; } = null!;
    public OpeningState OpeningPipState { get; set; }
}

public sealed class CharacterEditorContext
{
    public CharacterFullInfo? Character { get; set; }
    public OutfitFullInfo? Outfit { get; set; }
    public CharacterEditorSettings CharacterEditorSettings { get; set; } = null!;

    /// <summary>The editor to which the user returns. Out of the flow, while dressing is its first step.</summary>
    public ScenarioState OpenedFrom { get; set; } = ScenarioState.PreviousPageExit;
    public bool ShowTaskInfo { get; set; }
}

public sealed class CharacterSelectionContext
{
    public string? Header { get; set; }
    public string? HeaderDescription { get; set; }
    public string? ReasonText { get; set; }

    /// <summary>Those that the server has chosen for a task.</summary>
    public long[]? AutoPickedCharacters { get; set; }
    public long[]? CharacterToReplaceIds { get; set; }
    public Race? Race { get; set; }

    /// <summary>By the id of the character that each one replaces.</summary>
    public Dictionary<long, CharacterFullInfo>? PickedCharacters { get; set; }
}

public sealed class PublishContext
{
    private VideoUploadingSettings _first;

    public PublishingType PublishingType => VideoPublishSettings.PublishingType;
    public string? PortraitVideoFilePath { get; set; }
    public VideoUploadingSettings VideoPublishSettings { get; set; }
    public NonLeveVideoData NonLevelVideoData { get; set; }

    /// <summary>The user has been on the page with this video.</summary>
    public bool WasVisited { get; set; }

    /// <summary>The chats and users chosen so far.</summary>
    public ShareDestination ShareDestination => VideoPublishSettings.MessagePublishInfo?.ShareDestination ?? default;

    /// <summary>Those for whom the video was begun.</summary>
    public ShareDestination FirstDestination => _first.MessagePublishInfo?.ShareDestination ?? default;

    /// <param name="destination">For whom the video is made, when the user has chosen that before.</param>
    /// <param name="chat">From which he comes.</param>
    /// <param name="type">When he has chosen that, too.</param>
    public void Begin(ShareDestination destination, ChatInfo? chat, PublishingType? type = null)
    {
        if (chat is not null) destination.Chats = [chat.ToChatShortInfo()];
        Begin(new()
        {
            PublishingType = type ?? (chat is null ? PublishingType.Post : PublishingType.VideoMessage),
            MessagePublishInfo = destination == default ? null : new() { ShareDestination = destination },
        });
    }

    public void Begin(VideoUploadingSettings first)
    {
        _first = first;
        StartOver();
    }

    /// <summary>Another video takes the place of the one that was given up.</summary>
    public void StartOver()
    {
        VideoPublishSettings = _first;
        WasVisited = false;
    }
}

public sealed class UploadContext
{
    /// <summary>False once the upload has begun inside the flow.</summary>
    public bool UploadOnExit { get; set; } = true;
}
