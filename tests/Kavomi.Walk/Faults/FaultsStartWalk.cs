using AppStart;
using Extensions;
using Navigation.Args;
using UIManaging.Pages.Feed.Core;

namespace Kavomi.Walk;

/// <summary>Starts the program again and again, up to the feed or to the page for those who are not signed in.</summary>
internal sealed class FaultsStartWalk : FaultSearch
{
    private bool _hasBegun;

    /// <summary>The feed loads songs for later.</summary>
    protected override bool Concerns(string kind) => !kind.Contains("usic") && !kind.Contains("Song") && !kind.Contains("playlist");

    protected override Deed[] PlanDeeds(User user)
    {
        var account = new AccountUser(user);
        return
        [
            new Deed("start", Start, () => user.IsAt(PageId.Feed) && IsWatching()) { Prepare = SignIn },
            new Deed("start without a login", Start, () => user.IsAt(PageId.OnBoardingPage)) { Prepare = LogOut },
        ];

        bool IsWatching() => Target.All<FeedVideoView>().Any(view => view.IsPlaying);

        // What a former start has left in the cache would spare some requests.
        void SignIn()
        {
            _hasBegun = false;
            new RandomUser(user).ReturnToFeed();
            user.WaitForData();
            user.SwipeUp(); // or a tip about it comes up at some of the starts
            user.Await(user.Get<IRavura>().ClearCacheWithoutKeyFileStorage());
        }

        void LogOut()
        {
            _hasBegun = false;
            account.LogOut();
        }
    }

    /// <summary>After a failure it is up to the program to go on, or to the button that it has offered.</summary>
    private void Start()
    {
        if (!_hasBegun) AppEntryPoint.Restart();
        _hasBegun = true;
    }
}
