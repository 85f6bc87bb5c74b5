/*
 * Bundles the steps between a recording or a file and the finished post, for the walks that
 * publish. RecordAndOpenPage and PickFile are the two ways in; after them come the description,
 * the settings and the choice of friends, and WaitForVideo does the publishing itself. The methods
 * don't check where they are, so the caller has to keep to this order. No state is kept between
 * calls.
 */
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Common.InputFields;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.SharingPage;

namespace Kavomi.Walk;

/// <summary>What a user does again and again on the way from a video to the feed.</summary>
internal sealed class PublishUser(User user)
{
    /// <summary>
    /// Rendering a level takes far longer than a page switch, so waits that span it are given this
    /// limit.
    /// </summary>
    public static readonly TimeSpan RENDERING_PATIENCE = TimeSpan.FromMinutes(4);

    public static Target PublishButton => Target.Named("Publish");

    public static Target Destination(string title) => Target.Of<ShareSelectionItem>(row => row.ContextData?.Title == title);

    public static Target Switch(string row) => Target.Of<Toggle>().Inside(Target.Named(row));

    /// <summary>A test picture with a tone.</summary>
    public static string MakeFilm(string path, double seconds, string size = "360x640")
    {
        // Both generated sources are endless; only the -t among the output options below ends the
        // film.
        string[] sources = ["-f", "lavfi", "-i", $"testsrc2=s={size}:r=15", "-f", "lavfi", "-i", "sine"];
        FFmpegProcess.Run([.. sources, "-t", $"{seconds}", "-preset", "ultrafast", path]);
        return path;
    }

    public void RecordAndOpenPage(int takes = 1)
    {
        var editor = new EditorUser(user);
        editor.Open();
        for (var take = 0; take < takes; take++) editor.RecordTake();
        var postRecord = new PostRecordUser(user);
        postRecord.OpenFromRecording();
        user.Tap("Preview");
        // The start has to be seen first. Before the preview begins the flag is false too, and the
        // wait for the end would be over at once.
        user.WaitUntil(() => postRecord.Levels.IsRunningLevelPreview, "the preview");
        user.WaitUntil(() => !postRecord.Levels.IsRunningLevelPreview, "the end of the preview");
        postRecord.WaitUntilReady();
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
    }

    /// <summary>From the recording editor.</summary>
    public void PickFile(string path)
    {
        // An entry still visible from an earlier pick would otherwise take the tap meant for the
        // newly opened menu.
        user.WaitUntilGone("Upload a video");
        user.Tap(Target.Named("More"));
        user.Tap("Upload a video");
        // The answer is laid ready before the tap that opens the picker.
        user.AnswerNextPicker(path);
        user.Tap("Choose a video");
    }

    public void AddHashtag(string name)
    {
        user.Tap("Hashtag");
        user.Type(name);
        user.Tap<HashtagItemView>(row => row.ContextData?.Name == name);
    }

    public void Mention(string nickname)
    {
        user.Tap("Mention");
        // The first three letters are enough to search, "rob" for "robin"; a shorter nickname
        // would throw here.
        user.Type(nickname[..3]);
        user.WaitFor<SearchUserBaseItemView>(row => row.ContextData?.NickName == nickname);
        user.Watch(0.6);
        user.TakePictureNow("mention");
        user.Tap<SearchUserBaseItemView>(row => row.ContextData?.NickName == nickname);
    }

    public void Describe(string text)
    {
        user.Type(text);
        FinishDescription();
    }

    /// <summary>Whoever comes back to the page finds it closed.</summary>
    public void FinishDescription()
    {
        var finish = Target.Named("FinishDescription");
        // Looks for either button, since only one may be there: the first while the description is
        // open, Publish once it is closed. Then the check below can decide without guessing too
        // early.
        user.Locate(new Target("the end of the description", () => finish.Candidates.Concat(PublishButton.Candidates)));
        if (user.Sees(finish)) user.Tap(finish);
    }

    public void CloseSettings()
    {
        user.Tap(Target.Named("CloseSettings"));
        user.WaitUntilGone(Target.Named("CloseSettings"));
    }

    public void ChooseFriend(string nickname)
    {
        user.Tap(Target.Of<SearchPanelView>());
        user.Type(nickname);
        // Waits until rows from before the search are gone. An empty list passes as well, so the
        // exact row is still looked for below.
        user.WaitUntil(() => Target.All<ShareSelectionItem>().All(row => row.ContextData!.Title.Contains(nickname)), "the search");
        user.Tap<ShareSelectionItem>(row => row.ContextData is ShareSelectionFriendsItemModel friend && friend.Title == nickname);
        // The friend among the selected ones confirms that the tap was taken.
        user.WaitFor<ShareSelectionSelectedItem>(item => item.ContextData?.Title == nickname);
    }

    public void WaitForRating() =>
        user.WaitUntil(() => user.Pages!.IsCurrentPage(PageId.RatingFeed), "the rating feed", RENDERING_PATIENCE);

    /// <summary>After a public video the user is asked to rate others.</summary>
    public void SkipRating()
    {
        WaitForRating();
        user.Tap(Target.Named("Skip"));
        user.Tap("Skip");
    }

    /// <summary>
    /// Subscribes before it runs the action, so even a video published during the action is caught.
    /// The action may therefore contain further steps, such as skipping the rating or choosing a
    /// friend.
    /// </summary>
    public Video WaitForVideo(Action publish)
    {
        Video? published = null;
        user.Get<IPublishVideoHelper>().VideoPublished += video => published = video;
        publish();
        user.WaitUntil(() => published is not null, "the published video", RENDERING_PATIENCE);
        return published!;
    }
}
