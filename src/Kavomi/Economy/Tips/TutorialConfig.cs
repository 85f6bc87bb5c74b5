using System.Numerics;
using Navigation.Args;

namespace TipsManagment;

/// <summary>Names a tip and its target. The numbers stand in the progress file.</summary>
public enum TipId
{
    OnboardingCharacterSelection = 101,
    OnboardingCharacterEditor = 102,
    OnboardingCharacterResult = 103,
    OnboardingCharacterSwitch = 104,
    OnboardingTasks = 105,
    OnboardingSceneryChoice = 106,
    OnboardingMovementChoice = 107,
    OnboardingFeed = 108,
    OnboardingPublish = 109,
    OnboardingAnimationChoice = 110,
    OnboardingGenderSelection = 111,
    OnboardingWelcomeGift = 112,
    OnboardingFeedSwipe = 120,
    LevelEditorFaceTracking = 202,
    LevelEditorMicrophoneToggle = 203,
    QuestLikeVideos = 301,
    QuestRemixVideo = 302,
    QuestJoinStyleChallenge = 303,
    QuestCreateVideo = 304,
    QuestEditProfile = 305,
    QuestClaimSeasonRewards = 306,
    QuestClaimSeasonLikes = 307,
    QuestCreatorScore = 308,
    QuestSecondKavomi = 309,
    QuestJoinCrew = 310,
}

/// <summary>On which side of its target a tip sits; with none it chooses.</summary>
public enum RelativePosition
{
    None = 0,
    Top = 1,
    Bottom = 2,
    Right = 3,
    Left = 4,
}

public sealed class TipSettings
{
    [Expected] public TipId Id { get; set; }

    /// <summary>A term.</summary>
    [Optional] public string HintText { get; set; } = "";

    [Optional] public int HintSequenceOrder { get; set; }

    /// <summary>In milliseconds.</summary>
    [Optional] public int TriggerWaitTime { get; set; }

    /// <summary>In milliseconds; with 0 the tip stays until it is completed or dismissed.</summary>
    [Optional] public int Duration { get; set; }

    /// <summary>After so many dismissals the tip counts as done; never when negative.</summary>
    [Optional] public int PromptAgain { get; set; }
}

public sealed class TipPreset
{
    /// <summary>Without one the tip only comes when it is asked for by its id.</summary>
    [Optional] public PageId? Page { get; set; }

    [Expected] public SceneObject TipPrefab { get; set; } = null!;

    /// <summary>Takes the <see cref="TipTarget"/> with the tip's id.</summary>
    [Optional] public bool UseTarget { get; set; }

    /// <summary>The path of the target below the page.</summary>
    [Optional] public string TargetElementName { get; set; } = "";

    /// <summary>Which of several elements of that name.</summary>
    [Optional] public int ItemIndex { get; set; }

    [Optional] public RelativePosition ForcePosition { get; set; }

    /// <summary>The gap between target and tip.</summary>
    [Optional] public Vector2 Position { get; set; }

    [Expected] public TipSettings Settings { get; set; } = new();
}

/// <summary>All tips of the app.</summary>
public sealed class TutorialConfig : DataAsset
{
    [Expected] public List<TipPreset> TipPresets { get; set; } = [];

    public List<TipPreset> GetPageTips(PageId page) => TipPresets.FindAll(preset => preset.Page == page);

    public List<TipPreset> GetDirectTips(TipId id) => TipPresets.FindAll(preset => preset.Settings.Id == id);
}
