/*
 * Follows a post from the recording to the person mentioned in it, then does the same film twice
 * as a plain file, once as a post and once as a message. The first visit stores the video and its
 * share link in _post and _link; the second signs in as the mentioned friend and opens that link.
 * The third visit needs neither. PublishUser carries out the repeated steps, while the checks of
 * the video, its files and the reward are made here.
 */
using System.Diagnostics;
using System.Globalization;
using Engine.Device;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.Pages.SharingPage;

namespace Kavomi.Walk;

/// <summary>A take becomes a post that a mentioned friend finds by its link; a file becomes a post and a video message.</summary>
internal sealed class PublishWalk : Walk
{
    private const long ROBIN = 3;

    private Video _post = null!;
    /// <summary>
    /// Stays empty until ShareForReward sees the content that is handed to the share sheet.
    /// </summary>
    private string _link = "";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            var publish = new PublishUser(user);
            publish.RecordAndOpenPage();
            Describe(user, publish);
            ChooseAndPreview(user, publish);
            Publish(user, publish);
            ShareForReward(user);
            WatchInFeedAndProfile(user);
        });

        // Changes the login for the next visit. The link is read only at the call below, after the
        // first visit has filled it.
        StoreLogin("robin");
        Visit(FindAsMentionedUser, _link);

        VisitAs("sunny", user =>
        {
            var film = PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 2);
            PublishFile(user, new PublishUser(user), film);
            SendVideoMessage(user, new PublishUser(user), film);
        });
    }

    private static void Describe(User user, PublishUser publish)
    {
        user.Type("First take ");
        publish.AddHashtag("firsttake");
        publish.Mention("robin");
        user.TakePicture("description");
        publish.FinishDescription();
        user.TakePicture("publish-page");
    }

    /// <summary>
    /// Makes the choices that Publish checks afterwards. The preview comes last on purpose, to show
    /// that they outlive leaving the page.
    /// </summary>
    private static void ChooseAndPreview(User user, PublishUser publish)
    {
        user.Tap("Options");
        user.Tap(PublishUser.Switch("Remix"));
        user.Tap(PublishUser.Switch("SaveToDevice"));
        user.Tap(PublishUser.Switch("Template"));
        user.Tap(Target.Of<InputField>());
        user.Type("First take");
        user.TakePicture("template");
        user.Tap("Save");
        user.WaitUntilGone(Target.Of<InputField>());
        user.TakePicture("options");
        publish.CloseSettings();

        user.Tap<PreviewLevelButton>();
        // The page has to disappear first; otherwise the next wait could be satisfied by the page
        // that is about to close.
        user.WaitUntilGone(Target.Of<PublishPage>());
        user.WaitForPage(PageId.PublishPage);
        user.TakePicture("after-preview");
    }

    private void Publish(User user, PublishUser publish)
    {
        // Taken before publishing, as the measure for the length of both files below.
        var seconds = user.Get<ILevelManager>().LevelDurationSeconds;
        _post = publish.WaitForVideo(() =>
        {
            var rendering = user.Get<IPublishVideoController>().CurrentVideoRenderingState;
            user.Tap(PublishUser.PublishButton);
            user.WaitUntil(() => rendering.Progress > 0.3f, "a part of the rendering", PublishUser.RENDERING_PATIENCE);
            user.TakePictureNow("rendering");
            // The rating feed opens while the video is still on its way, so it is skipped inside
            // the action and the wait for the video comes after it.
            publish.SkipRating();
        });

        Expect(_post.Description.TrimEnd() == $"First take #firsttake @{ROBIN}", $"the description, not \"{_post.Description}\"");
        Expect(_post is { Hashtags: [{ Name: "firsttake" }], Mentions: [{ GroupId: ROBIN }] }, "the hashtag and the mention");
        Expect(_post is { Access: VideoAccess.Public, AllowRemix: false, AllowComment: true }, "the choices from before the preview");
        Expect(_post.GeneratedTemplateId is not null, "a template");
        CheckFile(user.Await(user.Get<IRavura>().GetVideoFileUlr(_post.Id)).Url!, seconds);
        // The copy saved to the device. Single also fails if there is none or more than one.
        CheckFile(Directory.GetFiles(DataFolder, "*.mp4", SearchOption.AllDirectories).Single(file => file.Contains("Gallery")), seconds);
    }

    /// <summary>
    /// Lets ffprobe print one line per stream and takes them apart at the commas. Expected are
    /// exactly two, picture first, such as "video,540,960,6.0" and "audio,6.0".
    /// </summary>
    private static void CheckFile(string file, double seconds)
    {
        string[] query = ["-v", "error", "-show_entries", "stream=codec_type,width,height,duration", "-of", "csv=p=0", file];
        using var probe = Process.Start(new ProcessStartInfo("ffprobe", query) { RedirectStandardOutput = true })!;
        var streams = probe.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(','));
        if (streams.ToArray() is not [["video", var width, var height, var pictureLength], ["audio", var soundLength]])
            throw new InvalidOperationException($"Expected picture and sound in {file}.");

        // Multiplying avoids fractions: 540 by 960 fits, as 540 * 16 and 960 * 9 are both 8640.
        Expect(int.Parse(width) >= 540 && int.Parse(width) * 16 == int.Parse(height) * 9, $"a portrait video, not {width}x{height}");
        foreach (var length in new[] { pictureLength, soundLength })
            Expect(Math.Abs(double.Parse(length, CultureInfo.InvariantCulture) - seconds) < 0.1, $"{seconds} s of picture and sound, not {length}");
        // The position found in the song has to lie within its first four seconds; a negative
        // result fails too.
        Expect(new Movie(file).FindSound(0) is >= 0 and < 4, "the song from the start");
    }

    private void ShareForReward(User user)
    {
        user.WaitFor("Your video is live!");
        user.WaitFor<MediaPlayer>(player => player.IsPlaying && player.GetComponentInParent<PublishSuccessPopup>() != null);
        user.Watch(1);
        user.TakePictureNow("success");

        var me = user.Get<LocalUserDataHolder>();
        // Remembered before sharing, because the reward is recognised only by the balance growing
        // beyond it.
        var coins = me.UserBalance.SoftCurrencyAmount;
        var sheet = ShareTarget.Current.Show!;
        // Wraps the share sheet to note the link on the way and still calls the sheet itself, so
        // sharing goes on as usual.
        ShareTarget.Current.Show = content =>
        {
            _link = content.Link;
            return sheet(content);
        };
        user.Tap(Target.Containing("Share and get"));
        user.Tap("Copy");
        user.WaitUntil(() => me.UserBalance.SoftCurrencyAmount > coins, "the reward");
        user.WaitFor(Target.Containing("1/"));
    }

    private void WatchInFeedAndProfile(User user)
    {
        user.Tap(Target.Named("Video"));
        user.WaitFor<FeedVideoView>(view => view.ContextData?.Video.Id == _post.Id && view is { IsPlaying: true, Progress: > 0 });
        user.TakePicture("feed");
        user.GoBack();
        user.Tap<NavBarProfileButton>();
        user.WaitFor<VideoListItem>(item => item.ContextData?.Video?.Id == _post.Id);
        user.TakePicture("profile");
    }

    /// <summary>
    /// Runs as the friend, with the app opened by the link. The feed has to play that very video
    /// and show the mention as a name again.
    /// </summary>
    private void FindAsMentionedUser(User user)
    {
        var view = user.WaitFor<FeedVideoView>(view => view.ContextData?.Video.Id == _post.Id && view.IsPlaying);
        user.WaitFor(Target.Containing("@robin"));

        user.Tap(Target.Named("Share").Inside(view));
        new PublishUser(user).ChooseFriend("sunny");
        // Somebody else's post offers its link but not the video file.
        Expect(user.Sees("Share link") && !user.Sees("Share video"), "only the link of somebody else's video");
        user.TakePicture("share");
        user.Tap(Target.Named("Confirm"));
        user.WaitFor("Video sent");
        user.WaitUntilGone(Target.Of<ShareToPopup>());
    }

    /// <summary>
    /// Ends by closing the pages after publishing, so that SendVideoMessage can open the editor
    /// again.
    /// </summary>
    private static void PublishFile(User user, PublishUser publish, string film)
    {
        new EditorUser(user).Open();
        publish.PickFile(film);
        user.WaitForPage(PageId.PublishGalleryVideoPage);
        // 245 letters and the 9 characters of " too long" make 254, and the counter shows -4,
        // which puts the limit at 250.
        user.Type(new string('x', 245) + " too long");
        user.WaitFor("-4");
        user.TakePicture("too-long");
        publish.FinishDescription();
        user.Tap(PublishUser.PublishButton);
        user.WaitFor("Your description is too long");
        user.Tap(Target.Named("DescriptionInput"));
        // Takes away five characters, which leaves 249, the length checked in the published video.
        user.Erase(" long".Length);
        publish.FinishDescription();

        // The preview has to play the picked file before it is published.
        user.Tap<NonLevelVideoPostPreviewPanel>();
        user.WaitFor<MediaPlayer>(player => player.IsPlaying);
        var video = publish.WaitForVideo(() =>
        {
            user.Tap(PublishUser.PublishButton);
            user.Watch(0.5);
            user.TakePictureNow("uploading");
        });
        // A post from a file has no level behind it and can't be remixed.
        Expect(video is { LevelId: null, Description.Length: 249, AllowRemix: false }, "the file as a post");
        user.WaitForPage(PageId.CreatePost);
        user.Tap(Target.Named("Close"));
        user.Tap(Target.Named("Back"));
    }

    private static void SendVideoMessage(User user, PublishUser publish, string film)
    {
        new EditorUser(user).Open();
        publish.PickFile(film);
        publish.FinishDescription();
        user.Tap("Message");
        user.Tap(Target.Of<InputField>());
        user.Type("Just for you");
        user.TakePicture("message");
        publish.CloseSettings();

        // With a message, the publish button first asks for the receivers. Choosing them is part
        // of the action, as nothing is sent before the confirmation.
        var video = publish.WaitForVideo(() =>
        {
            user.Tap(PublishUser.PublishButton);
            user.WaitFor<ShareSelectionItem>();
            user.TakePicture("destinations");
            publish.ChooseFriend("robin");
            user.Tap(Target.Named("Confirm"));
        });
        Expect(video.IsPublishedAsMessage(), "a video message");
        user.WaitFor("Video message sent");
        user.TakePicture("message-sent");
        Expect(!user.Sees("Your video is live!"), "no celebration of a message");

        var backend = user.Get<IRavura>();
        // The text arrives in the chat separately from the video, so the server is asked until it
        // is there.
        user.WaitUntil(
            () => user.Await(backend.GetDirectMessageChatByGroupId(ROBIN)).Model?.LastMessageText == "Just for you", "the message");
        // Compares with false because Pages may be null; null doesn't count as having left, and
        // the wait goes on.
        user.WaitUntil(() => user.Pages?.IsCurrentPage(PageId.PublishGalleryVideoPage) == false, "the way out of the flow");
    }
}
