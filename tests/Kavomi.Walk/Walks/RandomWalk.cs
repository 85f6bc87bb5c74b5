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
    private readonly PoorLine _line = new();

    protected override void Run() => VisitAs("sunny", user =>
    {
        open(user);
        user.TakePictureNow("begin");
        var random = new RandomUser(user);
        using var watch = new FaultWatch(user);
        random.Wander(actions);
        user.CheckLog();

        user.ExpectErrors(PoorLine.REFUSAL, "An error occurred while sending the request", "Connection refused");
        user.ExpectErrors("could not be built", "its file is missing", "cannot be worn", "Failed to save outfit", "has not cached"); // for want of files
        _line.LongestDelay = TimeSpan.FromSeconds(1);
        random.Wander(actions);
        _line.LongestDelay = TimeSpan.Zero;

        _line.RefusedShare = 0.2;
        random.Wander(actions);
        _line.RefusedShare = 0;

        user.StopServer();
        random.Wander(actions);
        user.WaitForServer();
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

internal sealed class RandomFeedWalk() : AimlessWalk(_ => { }, actions: 500);

internal sealed class RandomHomeWalk() : AimlessWalk(user => user.Tap<NavBarStyleButton>());

internal sealed class RandomProfileWalk() : AimlessWalk(user => user.Tap<NavBarProfileButton>());

internal sealed class RandomInboxWalk() : AimlessWalk(user => new ChatUser(user).OpenInbox());

internal sealed class RandomCrewWalk() : AimlessWalk(user => OpenFromHome(user, "Crew"));

internal sealed class RandomSeasonWalk() : AimlessWalk(user => OpenFromHome(user, "Season"));

internal sealed class RandomCreatePageWalk() : AimlessWalk(user => user.Tap<NavBarCreateButton>());

internal sealed class RandomMessageWalk() : AimlessWalk(user =>
{
    user.Tap<NavBarCreateButton>();
    user.Tap<CreateNewVideoMessageButton>();
    user.Tap("Use");
    user.Locate(Target.Named("Share"));
});

internal sealed class RandomRecordingWalk() : AimlessWalk(user => new EditorUser(user).Open());

internal sealed class RandomEditingWalk() : AimlessWalk(user =>
{
    var editor = new EditorUser(user);
    editor.Open();
    editor.RecordTake();
    new PostRecordUser(user).OpenFromRecording();
});

internal sealed class RandomCharacterWalk() : AimlessWalk(user => new WardrobeUser(user).OpenFromFeed());

internal sealed class RandomPublishWalk() : AimlessWalk(user => new PublishUser(user).RecordAndOpenPage());
