/*
 * Ends a flow from the publish step: starts the upload, chooses where to go and releases the
 * editor. ExitScenarioFromPublishBase fixes the course, and its subclasses supply SetNextState,
 * which must set DestinationState. To returns that value, so it is valid only after UpdateContext
 * has completed. PublishToRatingFeedTransition uploads earlier and turns UploadOnExit off, which
 * keeps a later exit from uploading a second time.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

/// <summary>Starts the upload, releases the editor and ends the flow.</summary>
public abstract class ExitScenarioFromPublishBase(
    LevelVideoUpload upload, VideoToChats videoToChats, ILevelManager levelManager, IRavura ravura)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => DestinationState;

    protected ScenarioState DestinationState { get; set; }

    protected IRavura Backend => ravura;

    protected VideoUploadingSettings Settings => Context.PublishContext.VideoPublishSettings;

    protected abstract Task SetNextState();

    protected override async Task UpdateContext()
    {
        // Read now and captured, because the callback runs once the video has its id, when Context
        // may hold other settings.
        var message = Settings.MessagePublishInfo;
        if (Context.UploadContext.UploadOnExit)
            upload.Start(Context, videoId => _ = videoToChats.ShareVideoToChats(videoId, message));
        await SetNextState();
    }

    protected override Task OnRunning()
    {
        levelManager.CancelLoading();
        levelManager.ClearTempFiles();
        // Not awaited, so leaving doesn't depend on the server's answer. Flows without a social
        // action skip it.
        if (Context.SocialActionId is { } actionId) _ = ravura.MarkActionAsComplete(Context.RecommendationId, actionId);
        return Task.CompletedTask;
    }
}

public sealed class ExitScenarioFromPublish(
    LevelVideoUpload upload, VideoToChats videoToChats, ILevelManager levelManager, IRavura ravura)
    : ExitScenarioFromPublishBase(upload, videoToChats, levelManager, ravura)
{
    protected override Task SetNextState()
    {
        var chat = Context.OpenedFromChat;
        // Used only if the video doesn't go to a chat. A remix leads to the profile even when it
        // is public; a public video that is no remix leads to the feed.
        var staysOutOfFeed = Settings.PublishInfo.Access is VideoAccess.Private or VideoAccess.ForFriends || Context.LevelData!.IsRemix();
        if (ExitToChatPageStateHelper.GoesToChat(chat, Settings))
            DestinationState = ExitToChatPageStateHelper.GetDestinationForDirectMessageSharing(chat, Settings.MessagePublishInfo);
        else
            DestinationState = staysOutOfFeed ? ScenarioState.ProfileExit : ScenarioState.FeedExit;
        return Task.CompletedTask;
    }
}

/// <summary>
/// The task may have ended while the user was at work, so it is read again. Over a slow line he goes on with what he knows of it.
/// </summary>
public sealed class ExitTaskScenarioFromPublish(
    LevelVideoUpload upload, VideoToChats videoToChats, ILevelManager levelManager, IRavura ravura, IPublishVideoPopupManager popups)
    : ExitScenarioFromPublishBase(upload, videoToChats, levelManager, ravura)
{
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    protected override async Task SetNextState()
    {
        using var patience = new CancellationTokenSource(PATIENCE);
        var result = await Backend.GetTaskFullInfoAsync(Context.TaskId!.Value, patience.Token);
        // Success and error are asked separately, as a request stopped by the timeout need be
        // neither. Then the known task stays in Context and the user still goes to the tasks; only
        // an error leads to the previous page.
        if (result.IsSuccess) Context.Task = result.Model;
        DestinationState = result.IsError ? ScenarioState.PreviousPageExit : ScenarioState.TasksExit;
        if (!result.IsError) return;

        Log.Warning($"Couldn't retrieve information about task {Context.TaskId}");
        popups.HideLoadingOverlay();
    }
}

/// <summary>Uploads at once. News of the published video waits until the user has left the rating feed.</summary>
public sealed class PublishToRatingFeedTransition(LevelVideoUpload upload) : LevelFlowTransition(ScenarioState.RatingFeed), IResolvable
{
    protected override void Prepare()
    {
        // Must be off before the user reaches an exit, where ExitScenarioFromPublishBase would
        // start the upload again.
        Context.UploadContext.UploadOnExit = false;
        upload.Start(Context, onPublished: null);
    }
}
