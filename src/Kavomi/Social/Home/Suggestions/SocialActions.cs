/*
 * Carries out what a suggestion card offers. Each class gets its data and services through the
 * constructor and does nothing until Execute is called. Most then hand over to a page, a popup, a
 * scenario or the followers manager, and leave the rest to it. Only the mutual video does longer
 * work of its own: it fetches a level and two characters behind a loading popup before the
 * scenario can begin. The recommendation and action ids travel into the scenarios that start from
 * a suggestion.
 */
using Common.RavuraAdapter;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Modules.SocialActions;

/// <summary>
/// The card learns the outcome through the two callbacks: onFollowed runs before the snack bar
/// appears, onFailed runs instead of both.
/// </summary>
public sealed class FollowUserAction(
    FollowersManager followersManager, SnackBarHelper snackBarHelper, long groupId, string nickname, Action openProfile, Action onFollowed,
    Action onFailed) : ISocialAction
{
    public void Execute() => followersManager.FollowUser(
        groupId,
        () =>
        {
            onFollowed();
            snackBarHelper.ShowInviterFollowedSnackBar(nickname, openProfile);
        },
        onFailed);
}

/// <summary>
/// Opens the friend's feed at the given video; Execute itself sends no like.
/// </summary>
public sealed class LikeVideoAction(PageManager pageManager, VideoManager videoManager, long friendGroupId, long videoId) : ISocialAction
{
    public void Execute() => pageManager.MoveNext(new RemoteUserFeedArgs(videoManager, friendGroupId, videoId));
}

/// <summary>Remixes the friend's video with the characters of both.</summary>
public sealed class MutualVideoAction(
    Guid recommendationId, long actionId, long videoId, CharacterInfo ownCharacter, Profile friend, IRavura ravura,
    IScenarioManager scenarioManager, ILevelService levelService, CharacterManager characterManager, PopupManager popupManager, SnackBarHelper snackBarHelper,
    LoadingOverlayLocalization loadingTexts) : ISocialAction
{
    /// <summary>
    /// Nobody can await this, so each expected outcome is told to the user here: a started
    /// scenario, a refused character or a failed start.
    /// </summary>
    public async void Execute()
    {
        try
        {
            // Three results are possible. A level with exactly two characters starts the remix; a
            // level with, say, one character means that the other was withheld; null characters
            // mean that the level or the characters could not be had.
            var (level, characters) = await popupManager.FetchForStage(loadingTexts, FetchLevelAndCast);
            if (level is not null && characters is [_, _])
                scenarioManager.ExecuteLevelRemixingSocialAction(recommendationId, actionId, level, videoId, characters);
            else if (characters is not null)
                // The friend has deleted or locked the character since the card was made.
                snackBarHelper.ShowInformationSnackBar(string.Format(Terms.Current.Get("CHARACTER_REFUSED_FORMAT"), friend.NickName));
            else snackBarHelper.ShowFailSnackBar(Terms.Current.Get("SCENARIO_START_FAILED"));
        }
        catch (OperationCanceledException)
        {
            // The user no longer waits.
        }
        finally
        {
            // Runs after success, refusal, failure and cancellation alike, so the loading popup
            // cannot stay over the page.
            popupManager.ClosePopupByType(PopupType.Loading);
        }
    }

    /// <summary>
    /// The characters are asked for only once there is a level. Without one the default gives null
    /// for both, which Execute takes for a failed start.
    /// </summary>
    private async Task<(Level? Level, CharacterFullInfo[]? Cast)> FetchLevelAndCast()
    {
        long[] cast = [ownCharacter.Id, friend.MainCharacter.Id];
        return await FetchLevel() is { } level ? (level, await characterManager.GetCharacterFullInfos(cast)) : default;
    }

    private async Task<Level?> FetchLevel()
    {
        var video = await ravura.GetVideoAsync(videoId);
        if (video.IsError) Log.Error(video.ErrorMessage ?? "");
        // A video without a level ends here too, with nothing logged, since the request itself has
        // succeeded.
        if (!video.IsSuccess || video.ResultObject.LevelId is not { } levelId) return null;

        var level = await levelService.GetLevelAsync(levelId);
        // A cancelled request is no error and is not logged; the level is then whatever the result
        // holds, and null counts as none.
        if (level is { IsSuccess: false, IsCancelled: false }) Log.Error(level.ErrorMessage ?? "");
        return level.Level;
    }
}

/// <summary>Shows what others have entered to vote on; any other task begins at once.</summary>
public sealed class StyleBattleAction(
    TaskFullInfo taskFullInfo, IScenarioManager scenarioManager, PageManager pageManager, VideoManager videoManager,
    IUniverseManager universeManager) : ISocialAction
{
    public void Execute()
    {
        // Voting needs no universe, so it goes straight to the entries of the task. The other
        // types need one, so the task begins only in the callback of the selection.
        if (taskFullInfo.TaskType == TaskType.Voting) pageManager.MoveNext(new TaskFeedArgs(videoManager, taskFullInfo.Id));
        else universeManager.SelectUniverse(universe => scenarioManager.ExecuteTask(universe, taskFullInfo));
    }
}

/// <summary>Begins a video from the template, in a universe that the user chooses.</summary>
public sealed class TrendingTemplateAction(
    Guid recommendationId, long actionId, TemplateInfo templateInfo, IScenarioManager scenarioManager, PopupManager popupManager,
    LoadingOverlayLocalization loadingTexts, IMetadataProvider metadataProvider) : ISocialAction
{
    /// <summary>
    /// The start pack must be loaded by now, as its universes fill the popup. Nothing is created
    /// until the popup calls Begin with the chosen one.
    /// </summary>
    public void Execute() =>
        popupManager.ShowPopup(
            new IPSelectionPopupConfiguration([.. metadataProvider.MetadataStartPack!.Universes], Begin, onCancel: null));

    private void Begin(Universe universe)
    {
        popupManager.ShowStageLoading(loadingTexts);
        scenarioManager.ExecuteNewLevelCreationBasedOnTemplateSocialAction(new CreateNewLevelBasedOnTemplateScenarioArgs
        {
            RecommendationId = recommendationId,
            SocialActionId = actionId,
            Template = templateInfo,
            ShowGridPage = true,
            Universe = universe,
        });
    }
}
