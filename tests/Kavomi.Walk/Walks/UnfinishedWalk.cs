using Navigation.Args;

namespace Kavomi.Walk;

/// <summary>Closes the window in the middle of making a video, and goes on with the same one, in the same place and for the same people.</summary>
internal sealed class UnfinishedWalk : Walk
{
    private const long YOUR_OWN_STAGE = 12;
    private const string QUESTION = "One of your videos is unfinished";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            RecordForChallenge(user);
            user.Kill(); // what it has fetched is fetched anew
        });
        SetServerSetting("ContentFolder", ContentCopy.Renew(Path.Combine(DataFolder, "content"), "SetLocationBundle", "UmaBundle"));
        var line = new PoorLine();
        VisitAs("sunny", user => GoOnAfterUpdate(user, line));
    }

    private static void RecordForChallenge(User user)
    {
        user.GoTo(new TaskVideosGridPageArgs(YOUR_OWN_STAGE));
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("OK");
        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        editor.RecordTake();
    }

    private static void GoOnAfterUpdate(User user, PoorLine line)
    {
        user.ExpectErrors(PoorLine.REFUSAL, "could not be built");
        line.Decide = PoorLine.For("cdn/SetLocationBundle", Fate.Refused);
        GoOn(user);
        user.WaitFor("Your video couldn't be opened. Try again.");
        user.TakePicture("place-not-loaded");
        user.Tap("Cancel");
        line.Decide = null;

        GoOn(user);
        var editor = new EditorUser(user);
        editor.WaitForTakes(1);
        user.TakePicture("after-an-update");
        editor.RecordTake();
        new PostRecordUser(user).OpenFromRecording();
        user.Tap("Next");
        ChallengeWalk.BeLate(user);
    }

    private static void GoOn(User user)
    {
        user.WaitFor(QUESTION);
        user.Tap("Continue to edit");
    }
}
