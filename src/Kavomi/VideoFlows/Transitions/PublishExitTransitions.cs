using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.PublishPage;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

/// <summary>Starts the upload, releases the editor and ends the flow.</summary>
public abstract class ExitScenarioFromPublishBase(
    LevelVideoUpload upload, IPublishVideoHelper publishHelper, ILevelManager levelManager, IRavura ravura)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => DestinationState;

    protected ScenarioState DestinationState { get; set; }

    protected IRavura Backend => ravura;

    protected VideoUploadingSettings Settings => Context.PublishContext.VideoPublishSettings;

    /// <summary>False when the video must not be uploaded.</summary>
    protected abstract Task<bool> SetNextState();

    protected override async Task UpdateContext()
    {
        var message = Settings.MessagePublishInfo;
        if (await SetNextState() && Context.UploadContext.UploadOnExit)
            upload.Start(Context, showSuccessPopup: true, videoId => _ = publishHelper.ShareVideoToChats(videoId, message));
    }

    protected override async Task OnRunning()
    {
        levelManager.CancelLoading();
        levelManager.ClearTempFiles();
        if (Context.UploadContext.Video is { } published) publishHelper.ShowPublishSuccessPopup(published);
        if (Context.SocialActionId is { } actionId) await ravura.MarkActionAsComplete(Context.RecommendationId, actionId);
    }
}

public sealed class ExitScenarioFromPublish(
    LevelVideoUpload upload, IPublishVideoHelper publishHelper, ILevelManager levelManager, IRavura ravura)
    : ExitScenarioFromPublishBase(upload, publishHelper, levelManager, ravura)
{
    protected override Task<bool> SetNextState()
    {
        var chat = Context.OpenedFromChat;
        var staysOutOfFeed = Settings.PublishInfo.Access is VideoAccess.Private or VideoAccess.ForFriends || Context.LevelData!.IsRemix();
        if (ExitToChatPageStateHelper.GoesToChat(chat, Settings))
            DestinationState = ExitToChatPageStateHelper.GetDestinationForDirectMessageSharing(chat, Settings.MessagePublishInfo);
        else
            DestinationState = staysOutOfFeed ? ScenarioState.ProfileExit : ScenarioState.FeedExit;
        return Task.FromResult(true);
    }
}

/// <summary>The task may have ended while the user was at work, so it is read again.</summary>
public sealed class ExitTaskScenarioFromPublish(
    LevelVideoUpload upload, IPublishVideoHelper publishHelper, ILevelManager levelManager, IRavura ravura,
    IPublishVideoPopupManager popups,
    SnackBarHelper snackBars, PublishingLocalization texts) : ExitScenarioFromPublishBase(upload, publishHelper, levelManager, ravura)
{
    protected override async Task<bool> SetNextState()
    {
        var result = await Backend.GetTaskFullInfoAsync(Context.TaskId!.Value);
        if (result.IsSuccess)
        {
            Context.Task = result.Model;
            DestinationState = ScenarioState.TasksExit;
            return true;
        }

        Log.Warning($"Couldn't retrieve information about task {Context.TaskId}");
        if (Context.PublishContext.PortraitVideoFilePath is { } film) File.Delete(film);
        popups.HideLoadingOverlay();
        snackBars.ShowFailSnackBar(texts.UploadFailedDraftKept);
        DestinationState = ScenarioState.PreviousPageExit;
        return false;
    }
}

/// <summary>Uploads at once. News of the published video waits until the user has left the rating feed.</summary>
public sealed class PublishToRatingFeedTransition(LevelVideoUpload upload, IPublishVideoHelper publishHelper, PageManager pageManager)
    : LevelFlowTransition(ScenarioState.RatingFeed), IResolvable
{
    protected override void Prepare()
    {
        Context.UploadContext.UploadOnExit = false;

        // The helper reports the video right after this callback, so a failed upload leaves no listener behind.
        upload.Start(Context, showSuccessPopup: false, _ => publishHelper.VideoPublished += OnVideoPublished);
    }

    private void OnVideoPublished(Video video)
    {
        publishHelper.VideoPublished -= OnVideoPublished;
        if (pageManager.IsCurrentPage(PageId.RatingFeed)) Context.UploadContext.Video = video;
        else publishHelper.ShowPublishSuccessPopup(video);
    }
}
