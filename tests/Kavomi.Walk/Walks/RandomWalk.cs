using Navigation.Bar;
using UIManaging.Common;
using UIManaging.Pages.Home;

namespace Kavomi.Walk;

/// <summary>
/// Begins somewhere and does senseless things there, while the server is well, slow, refusing and gone. Nothing may break by it, and
/// there is always a way back to the feed.
/// </summary>
internal abstract class AimlessWalk(Action<User> open, int actions = 80) : Walk
{
    protected PoorLine Line { get; } = new();

    protected override void Run() => VisitAndReturn((user, random) =>
    {
        user.ExpectErrors("This template comes with the premium pass");
        random.Wander(actions);
        user.CheckLog();

        user.ExpectErrors(PoorLine.REFUSAL, "An error occurred while sending the request", "Connection refused");
        user.ExpectErrors("could not be built", "its file is missing", "cannot be worn", "Failed to save outfit"); // for want of files
        user.ExpectErrors("You don't have enough"); // where the answer to another purchase is still on its way
        Line.LongestDelay = TimeSpan.FromSeconds(1);
        random.Wander(actions);
        Line.LongestDelay = TimeSpan.Zero;

        Line.RefusedShare = 0.2;
        random.Wander(actions);
        Line.RefusedShare = 0;

        user.StopServer();
        random.Wander(actions);
        user.WaitForServer();
    });

    protected void VisitAndReturn(Action<User, RandomUser> wander) => VisitAs("sunny", user =>
    {
        open(user);
        user.TakePictureNow("begin");
        var random = new RandomUser(user);
        using var watch = new FaultWatch(user);
        wander(user, random);
        user.TakePictureNow("end");
        random.ReturnToFeed();
        Expect(!watch.WasCaptive, "a button to press within ten seconds, at any time");
    }, "--size", "270x480");

    protected static void OpenFromHome(User user, string button)
    {
        user.Tap<NavBarStyleButton>();
        user.Tap("Claim"); // what a past season has left, at the first visit
        user.Tap(Target.Named(button).Inside(Target.Of<HomePage>()));
    }
}

/// <summary>The one that is part of every run, and therefore short.</summary>
internal sealed class RandomWalk() : AimlessWalk(_ => { }, actions: 40);

/// <summary>
/// Then begins there once more and loses changes. The user is told of each, and in the end nothing that the server holds is gone or
/// there twice.
/// </summary>
internal abstract class LosingWalk(Action<User> open, int actions = 80) : AimlessWalk(open, actions)
{
    private const int ACTIONS_WITH_LOSSES = 300;

    protected override void Run()
    {
        base.Run();
        DeleteData();
        Directory.CreateDirectory(DataFolder);
        VisitAndReturn((user, random) =>
        {
            user.ExpectErrors("");
            var (belongings, losses) = (new Belongings(user, Line), new LossSearch(user, Line));
            losses.Wander(random, ACTIONS_WITH_LOSSES);
            random.ReturnToFeed();
            string[] faults = [.. losses.Found, .. belongings.FindFaults(), .. user.Errors.Where(error => FaultSearch.Slip.IsMatch(error))];
            Expect(faults.Length == 0, $"no faults:\n{string.Join('\n', faults)}");
        });
    }
}

internal sealed class RandomFeedWalk() : LosingWalk(_ => { }, actions: 500);

internal sealed class RandomHomeWalk() : LosingWalk(user => user.Tap<NavBarStyleButton>());

internal sealed class RandomProfileWalk() : LosingWalk(user => user.Tap<NavBarProfileButton>());

internal sealed class RandomInboxWalk() : LosingWalk(user => new ChatUser(user).OpenInbox());

internal sealed class RandomCrewWalk() : LosingWalk(user => OpenFromHome(user, "Crew"));

internal sealed class RandomSeasonWalk() : LosingWalk(user => OpenFromHome(user, "Season"));

internal sealed class RandomCreatePageWalk() : LosingWalk(user => user.Tap<NavBarCreateButton>());

internal sealed class RandomMessageWalk() : LosingWalk(user =>
{
    user.Tap<NavBarCreateButton>();
    user.Tap<CreateNewVideoMessageButton>();
    user.Tap("Use");
    user.Locate(Target.Named("Share"));
});

internal sealed class RandomRecordingWalk() : LosingWalk(user => new EditorUser(user).Open());

internal sealed class RandomEditingWalk() : LosingWalk(user =>
{
    var editor = new EditorUser(user);
    editor.Open();
    editor.RecordTake();
    new PostRecordUser(user).OpenFromRecording();
});

internal sealed class RandomCharacterWalk() : LosingWalk(user => new WardrobeUser(user).OpenFromFeed());

internal sealed class RandomPublishWalk() : LosingWalk(user => new PublishUser(user).RecordAndOpenPage());
