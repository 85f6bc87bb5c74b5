using Models;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace Modules.UserScenarios.Common;

/// <summary>Starts every flow of the program, from the page that is shown.</summary>
public interface IScenarioManager
{
    event Action<ScenarioState> StateRun;

    /// <summary>A flow could not begin; the user has been told, and stays where he is.</summary>
    event Action? StartFailed;

    /// <summary>Without a universe, in that of the selected character.</summary>
    void ExecuteNewLevelCreation(Universe? universe, HashtagInfo? hashtag = null, ChatInfo? chatInfo = null);

    void ExecuteNewLevelCreation(Universe? universe, IPlayableMusic music);
    void ExecuteNewLevelCreationBasedOnTemplate(CreateNewLevelBasedOnTemplateScenarioArgs args);
    void ExecuteNewLevelCreationBasedOnTemplateSocialAction(CreateNewLevelBasedOnTemplateScenarioArgs args);
    void ExecuteDraftEditing(Level level);

    /// <summary>For a draft that answers a task and is no remix.</summary>
    void ExecuteTaskDraftEditing(Level level);

    void ExecuteLocalSavedLevelEditing(Level locallySaved, Level? original);
    void ExecuteLevelRemixing(Universe universe, Level level, long videoId, Action? onRemixCanceled, long? initialTemplateId = null);
    void ExecuteVideoMessageCreation(Universe universe, ChatInfo? openChatOnComplete = null, PublishingType? publishingType = null);

    /// <summary>Goes on with a message that was never sent.</summary>
    void ExecuteVideoMessageEditing(Universe universe, Level unsent);
    void ExecuteLevelRemixingSocialAction(Guid recommendationId, long actionId, Level level, long videId, CharacterFullInfo[] characters);
    void ExecuteTask(Universe universe, TaskFullInfo taskInfo, Action? onCancelled = null);
    void ExecuteNewCharacterCreation(long raceId, Action? onDisplayed = null);
    void ExecuteNewCharacterCreationOnBoarding();
    void ExecuteCharacterEditing(CharacterFullInfo characterFullInfo, long? categoryTypeId = null, long? themeId = null);
    void ExecuteOnboarding();
    void ExecuteSignIn();
    void ExecuteVotingFeed(Universe universe, TaskFullInfo taskInfo, Guid recommendationId = default, long? actionId = null);
    void ExecuteNonLevelVideoCreationScenario(NonLeveVideoData videoData, ChatInfo? openChatOnComplete = null);
    void ExecuteNicknameEditingScenario();
}
