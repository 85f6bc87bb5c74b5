/*
 * Changes who may watch one video and then deletes it, with PoorLine holding back the last change
 * of access and the deletion. ChangeAccess picks the video and keeps its id, by which the tile is
 * found again later. It ends on the profile, from where DeleteWithoutWaiting starts.
 */
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>
/// Sends one's own video to the crew, shows it to a chosen friend only, then to nobody, and finds it marked so on the profile. Then
/// deletes it.
/// </summary>
internal sealed class VideoPrivacyWalk : Walk
{
    protected override void Run()
    {
        var line = new PoorLine();
        VisitAs("sunny", user => ChangeAccess(user, line));
    }

    private static void ChangeAccess(User user, PoorLine line)
    {
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        // A public video that has no generated template and no reward waiting. The pattern also
        // takes one whose RatingResult is null.
        var tile = user.WaitFor<ProfileVideoListItem>(item =>
            item.ContextData?.Video is { Access: VideoAccess.Public, GeneratedTemplateId: null, RatingResult: not { IsRewardAvailable: true } });
        var videoId = tile.ContextData!.Video!.Id;
        user.Tap(tile);
        OpenOptions(user);
        user.Tap("Send to your crew");
        user.WaitFor("Shared to crew");
        OpenPrivacy(user);
        user.TakePicture("who-can-watch");
        user.Tap(Target.Containing("Tagged people"));
        user.WaitForPage(PageId.UserSelectionPage);
        // A row that is already ticked would be unticked by the tap, so one that is off is chosen.
        var friend = user.WaitFor<SearchUserBaseItemView>(row => row.ContextData != null && !row.GetComponentInChildren<Toggle>()!.IsOn);
        var friendId = friend.ContextData!.MainGroupId;
        user.Tap(friend);
        user.TakePicture("friend-chosen");
        user.Tap("Save");
        user.WaitForPage(PageId.Feed);
        user.WaitFor(Target.Containing("Tagged people"));
        var stored = user.Await(user.Get<IRavura>().GetVideoAsync(videoId)).ResultObject;
        Expect(stored.Access == VideoAccess.ForTaggedGroups, "that the server knows the new access");
        Expect(stored.NonCharacterTaggedGroups.Exists(tagged => tagged.GroupId == friendId), "that the friend may watch");

        // The answer comes when he is back on the profile already.
        OpenPrivacy(user);
        // The request is held until the profile is open, so the tile there has to change when the
        // answer comes late.
        line.Decide = PoorLine.For("/access", Fate.Held);
        user.Tap("Only me");
        user.Watch(1);
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        user.Watch(2);
        line.LetGo();
        user.WaitFor(Target.Containing("Only me").Inside(Target.Of<ProfileVideoListItem>(item => item.ContextData?.Video?.Id == videoId)));
        user.SwipeUp();
        user.Watch(2);
        user.TakePicture("private-video-on-profile");
        DeleteWithoutWaiting(user, line, videoId);
    }

    private static void DeleteWithoutWaiting(User user, PoorLine line, long videoId)
    {
        var tile = Target.Of<ProfileVideoListItem>(item => item.ContextData?.Video?.Id == videoId);
        user.Tap(tile);
        OpenOptions(user);
        // The id in the pattern keeps the hold to this video's deletion.
        line.Decide = PoorLine.For($"DELETE.*/video/{videoId}", Fate.Held);
        user.Tap("Delete video");
        user.WaitFor("Delete this video?");
        user.Tap("Delete");
        user.Tap<WayOut>();
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        // While the request is held the tile must still be there; it goes after LetGo.
        user.WaitFor(tile);
        line.LetGo();
        user.WaitFor("Video deleted");
        user.WaitUntilGone(tile);
    }

    private static void OpenOptions(User user)
    {
        user.WaitForPage(PageId.Feed);
        user.Tap(Target.Of<Icon>(icon => icon.Symbol.StartsWith("dots-three")).Inside(Target.Of<FeedVideoView>()));
    }

    private static void OpenPrivacy(User user)
    {
        OpenOptions(user);
        // The button may be there before it can be used, so the tap asks for an enabled one.
        user.Tap<PrivacyButton>(button => button.Enabled);
        user.WaitFor("Who can watch?");
    }
}
