/*
 * Takes the user from the success popup to the page that belongs to what was tapped. The popup
 * hides itself first and then calls Navigate with a command and its video. Three of the commands
 * go through the feed, where the video is shown first and a panel or page may follow once the
 * transition has finished. The creator's score has a page of its own.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.PublishPage.Success;

/// <summary>
/// Close and OriginalCreator have no case in Navigate, so they lead nowhere from there.
/// </summary>
public enum PublishSuccessNavigationCommand
{
    Close = 0,
    VideoInFeed = 1,
    TaggedUsers = 2,

    /// <summary>The chip opens its page by itself.</summary>
    OriginalCreator = 3,
    Template = 4,
    CreatorScore = 5,
}

/// <summary>Leads from the success popup to what was tapped in it.</summary>
public sealed class PublishSuccessNavigationFlowHandler(
    PageManager pageManager, PopupManager popupManager, VideoManager videoManager, VideoTemplateActions templateActions)
{
    public void Navigate(PublishSuccessNavigationCommand command, Video video)
    {
        // Checked before any command, so that no page change interrupts work that isn't saved.
        if (!UnsavedWork.Current.AllowsInterruptions) return; // the tap has only closed the popup

        switch (command)
        {
            case PublishSuccessNavigationCommand.VideoInFeed:
                OpenVideoInFeed(video, then: null);
                break;
            case PublishSuccessNavigationCommand.TaggedUsers:
                OpenVideoInFeed(video, then: () => OpenTaggedUsersPanel(video));
                break;
            case PublishSuccessNavigationCommand.Template:
                OpenVideoInFeed(video, then: () => templateActions.OpenTemplatePage(video.MainTemplate.Id));
                break;
            case PublishSuccessNavigationCommand.CreatorScore:
                OpenCreatorScorePage();
                break;
        }
    }

    /// <summary>
    /// A video with a TaskId above 0 opens in the feed of its task, any other in the local user's
    /// own feed. What is passed as then runs only after the transition, so that it opens over the
    /// feed and not over the page being left.
    /// </summary>
    private void OpenVideoInFeed(Video video, Action? then)
    {
        // One that came too late for its challenge stands among the others.
        BaseFeedArgs args = video.TaskId > 0
            ? new UserTaskFeedArgs(video.GroupId, videoManager, video.Id)
            : new LocalUserFeedArgs(videoManager, video.Id);
        pageManager.MoveNext(args, new PageTransitionArgs { SaveCurrentPageToHistory = true, TransitionFinishedCallback = then });
    }

    private void OpenTaggedUsersPanel(Video video) => popupManager.ShowPopup(new TaggedUsersPopupConfiguration(video.TaggedGroups));

    private void OpenCreatorScorePage()
    {
        // Moving to the page that is already shown would only stack it on itself.
        if (!pageManager.IsCurrentPage(PageId.CreatorScore)) pageManager.MoveNext(new CreatorScorePageArgs());
    }
}
