/*
 * Starts the program with one link per visit, and brings further links while it is running. The
 * first visit collects the video and season that the later visits link to, so it has to stay
 * first. The last visit slows or refuses single requests through a PoorLine, to check that a link
 * outlasts a failed request and that the newest link wins over an older, slower one.
 */
using Modules.AssetsStoraging.Core;
using Modules.DeepLinking;
using Navigation.Args;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Starts the program with links to a profile, a video and seasons, as a browser would.</summary>
internal sealed class LinksWalk : Walk
{
    private const string HOST = "https://kavomi.example";

    private string _videoLink = "";
    private long _videoId;
    private long _seasonId;

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            _videoId = user.Await(user.Get<IRavura>().GetForYouFeedVideoListAsync(null, 5)).Models!.Last().Id;
            _videoLink = user.Await(user.Get<IRavura>().GetVideoSharingInfo(_videoId)).Model.SharedPlayerUrl;
            _seasonId = user.Get<IDataFetcher>().CurrentSeason!.Id;
            user.WaitForPage(PageId.UserProfile);
            OpenBehindPopup(user);
        }, $"{HOST}/@robin?utm_source=chat");

        VisitAs("sunny", user => user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView?.Video.Id == _videoId), _videoLink);
        VisitAs("sunny", user => user.WaitForPage(PageId.SeasonInfo), $"{HOST}/season/{_seasonId}");
        VisitAs("sunny", user => user.WaitFor(Target.Containing("could not be found")), $"{HOST}/season/{_seasonId + 1}");

        // The refusal is in place before the program starts, so the season link can't be followed
        // at first and the feed appears. Once requests pass again, the season page must open
        // without the link being brought a second time.
        var line = new PoorLine { Decide = PoorLine.For("current-season", Fate.Refused) };
        Visit(user =>
        {
            user.WaitForPage(PageId.Feed);
            line.Decide = null;
            user.WaitForPage(PageId.SeasonInfo);
            OpenTwo(user, line);
            OpenNewerBehindPopup(user, line);
        }, $"{HOST}/season/{_seasonId}");
    }

    /// <summary>The first one's answer takes longer.</summary>
    private void OpenTwo(User user, PoorLine line)
    {
        user.Watch(2);
        if (user.Sees("Explore the season")) user.Tap("Explore the season");
        // This rule is not lifted at the end of the method: OpenNewerBehindPopup relies on it to
        // have its own request for the profile held.
        line.Decide = PoorLine.For("public/robin", Fate.Held);
        LaunchLink.Current.Bring($"{HOST}/@robin");
        user.Watch(2);
        LaunchLink.Current.Bring(_videoLink);
        user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView?.Video.Id == _videoId);

        // The late profile answer arrives now, with the video already showing. Three seconds give
        // it time to push the video aside if it wrongly could.
        line.LetGo();
        user.Watch(3);
        Expect(!user.Pages!.IsCurrentPage(PageId.UserProfile), "the newer link's page to stay");
    }

    /// <summary>A popup covers the page when the first one's answer comes.</summary>
    private void OpenNewerBehindPopup(User user, PoorLine line)
    {
        var shown = new List<PageId>();
        // Records each page that is displayed, because a look at the final page would miss a
        // profile that appeared briefly before the season.
        user.Pages!.PageDisplayed += page => shown.Add(page.PageId);
        LaunchLink.Current.Bring($"{HOST}/@robin");
        user.Watch(2);
        user.Get<PopupManagerHelper>().ShowAlertPopup("Read me first", buttonText: "Done");
        line.LetGo();
        user.Watch(2);
        LaunchLink.Current.Bring($"{HOST}/season/{_seasonId}");
        user.Tap("Done");
        user.WaitForPage(PageId.SeasonInfo);
        user.Watch(2);

        Expect(!shown.Contains(PageId.UserProfile), "only the newer link's page");
    }

    /// <summary>
    /// Expects to start on the profile page. The link has to wait for as long as the popup is open,
    /// and be followed once it is closed.
    /// </summary>
    private void OpenBehindPopup(User user)
    {
        user.Get<PopupManagerHelper>().ShowAlertPopup("Read me first", buttonText: "Done");
        user.WaitFor("Read me first");
        LaunchLink.Current.Bring($"{HOST}/season/{_seasonId}");
        user.Watch(3);
        Expect(user.Pages!.IsCurrentPage(PageId.UserProfile), "the page to stay while a popup covers it");

        user.Tap("Done");
        user.WaitForPage(PageId.SeasonInfo);
    }
}
