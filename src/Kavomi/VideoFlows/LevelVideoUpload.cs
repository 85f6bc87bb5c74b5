/*
 * Hands a rendered video to the publish helper and reports to analytics once it is published.
 * Start swaps the rendering countdown for the upload popup, builds the request from the context
 * and returns without waiting; OnPublished runs later with the id of the video. The context needs
 * its LevelData and the path of the rendered file before Start is called.
 */
using Common;
using Modules.Amplitude;
using Modules.AppsFlyerManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Ravura.VideoServer;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation;

/// <summary>Starts the upload of a flow's rendered video, which goes on after the flow has ended.</summary>
public sealed class LevelVideoUpload(
    IPublishVideoHelper publishHelper, IPublishVideoPopupManager popups, ILevelEditor levelManager, AmplitudeManager amplitude,
    IAttributionClient attribution)
{
    public void Start(ILevelCreationScenarioContext context, Action<long>? onPublished)
    {
        // Held for OnPublished too, which reads SaveToDevice from this same object even if the
        // context has been given other settings by then.
        var info = context.PublishContext.VideoPublishSettings.PublishInfo;
        popups.HideVideoRenderingCountdown();

        // Rendering has filled the first part of the bar.
        popups.ShowVideoUploadingPopup(Constants.RESERVED_PROGRESS_BAR_FOR_VIDEO_CAPTURING);
        publishHelper.UploadLevelVideo(CreateRequest(context, info), context.LevelData!, context.Task is not null, OnPublished);
        levelManager.UseSameFaceFx = false;

        void OnPublished(long videoId)
        {
            attribution.SendEvent(PublishingExtensions.VIDEO_CREATED_EVENT);
            amplitude.LogVideoCreated(videoId, info.SaveToDevice);
            onPublished?.Invoke(videoId);
        }
    }

    /// <summary>
    /// The cast drops the fraction of the duration: 14.9 seconds are sent as 14. Without selected
    /// users TaggedFriendIds is null.
    /// </summary>
    private DeployLevelVideoReq CreateRequest(ILevelCreationScenarioContext context, PublishInfo info) => new()
    {
        LocalPath = context.PublishContext.PortraitVideoFilePath,
        LevelId = context.LevelData!.Id,
        DurationSec = (int)levelManager.LevelDurationSeconds,
        Access = info.Access,
        VideoDescription = info.DescriptionText,
        GenerateTemplate = info.GenerateTemplate,
        GenerateTemplateWithName = info.GenerateTemplateWithName,
        PublishTypeId = context.PublishContext.PublishingType.ToPublishTypeId(),
        TaggedFriendIds = info.SelectedUsers?.ToArray(),
        Links = info.GetLinks(),
        AllowRemix = info.AllowRemix,
        AllowComment = info.AllowComment,
    };
}
