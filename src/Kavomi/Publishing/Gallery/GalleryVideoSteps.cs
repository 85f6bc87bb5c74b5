/*
 * Provides the two steps of a flow that publishes a gallery video: the state that opens the
 * description page and the transition that starts the upload. The page hands its settings to the
 * state, which stores them in the shared PublishContext and then runs the transition. The
 * transition reads the same context to start the upload and to choose the page to leave to. The
 * settings must therefore be stored before it runs.
 */
using Extensions;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.NonLevelVideoUploading;

/// <summary>What publishing needs of a flow, whether the video is from a level or from the gallery.</summary>
public interface IPublishingContext : IExitContext
{
    ChatInfo? OpenedFromChat { get; set; }
    PublishContext PublishContext { get; }
}

/// <summary>Opens the page on which a video from the gallery is described.</summary>
public sealed class PublishNonLevelVideoState(PageManager pageManager) : StateBase<IPublishingContext>, IResolvable
{
    /// <summary>
    /// Both transitions are set by the scenario after the state is resolved, and must be in place
    /// before Transitions is read or the state runs.
    /// </summary>
    public ITransition OnBack { get; set; } = null!;
    public ITransition OnVideoPublishingRequested { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.PublishFromGallery;

    public override ITransition[] Transitions => [OnBack, OnVideoPublishingRequested];

    public override void Run() => pageManager.MoveNext(new PublishGalleryVideoPageArgs
    {
        VideoData = Context.PublishContext.NonLevelVideoData,
        PublishingType = Context.PublishContext.PublishingType,
        ShareDestination = Context.OpenedFromChat is { } chat ? new ShareDestination([chat.ToChatShortInfo()], null) : default,
        OnMoveBack = async () => await OnBack.Run(),
        OnMoveForward = OnMoveForward,
    });

    private async void OnMoveForward(VideoUploadingSettings settings)
    {
        var step = Context.PublishContext;
        step.VideoPublishSettings = settings;
        // The upload request takes AllowComment from the video data and not from the settings, so
        // the user's choice has to be copied over here. The record is replaced by a changed copy.
        step.NonLevelVideoData = step.NonLevelVideoData with { AllowComment = settings.PublishInfo.AllowComment };
        await OnVideoPublishingRequested.Run();
    }
}

public sealed class NonLevelVideoUploadingTransition(GalleryVideoUpload upload) : TransitionBase<IPublishingContext>, IResolvable
{
    public override ScenarioState To
    {
        get
        {
            // The chat comes first: only when the settings do not lead there does the access
            // decide. A private video then leads to the profile, any other back to the page the
            // flow came from.
            if (ExitToChatPageStateHelper.GoesToChat(Context.OpenedFromChat, Settings))
                return ExitToChatPageStateHelper.GetDestinationForDirectMessageSharing(Context.OpenedFromChat, Settings.MessagePublishInfo);

            return Settings.PublishInfo.Access == VideoAccess.Private ? ScenarioState.ProfileExit : ScenarioState.PreviousPageExit;
        }
    }

    private VideoUploadingSettings Settings => Context.PublishContext.VideoPublishSettings;

    /// <summary>
    /// Only starts the upload and reports completion at once, so the user leaves the page without
    /// waiting for it.
    /// </summary>
    protected override Task UpdateContext()
    {
        upload.Start(Context.PublishContext.NonLevelVideoData, Settings);
        return Task.CompletedTask;
    }
}
