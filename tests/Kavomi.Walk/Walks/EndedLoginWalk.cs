using Navigation.Args;
using Ravura.AccountVerification.Models;

namespace Kavomi.Walk;

/// <summary>
/// Sunny changes her password on another device while she makes a video on this one. She is told to log in again, and then goes on with it.
/// </summary>
internal sealed class EndedLoginWalk : Walk
{
    private const string NEW_PASSWORD = "rainy-side-down";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            RecordWhileLoginEnds(user);
            LogInAgain(user);
        });
        Visit(user => user.WaitForPage(PageId.Feed));
    }

    private static void RecordWhileLoginEnds(User user)
    {
        var editor = new EditorUser(user);
        editor.BeginNewVideo();
        editor.Begin();
        editor.RecordTake();

        var device = OpenOtherDevice(user, "sunny");
        var proof = user.Await(device.VerifyCredentials(CredentialType.Password, SAMPLE_PASSWORD));
        var change = user.Await(device.ChangeVerificationMethod(NEW_PASSWORD, proof.Model.VerificationToken!));
        Expect(change.IsSuccess, $"a new password: {change.ErrorMessage}");
        device.Close();

        _ = user.Get<IRavura>().GetUserBalance(); // as the next look at anything new
        user.WaitForPage(PageId.OnBoardingPage);
        user.WaitFor("You've been logged out. Log in again to go on.");
        user.TakePicture("told");
    }

    private static void LogInAgain(User user)
    {
        user.Tap("Log in");
        user.WaitFor("Welcome back");
        user.Type("sunny");
        user.PressEnter();
        user.Type(NEW_PASSWORD);
        user.PressEnter();
        user.WaitFor("One of your videos is unfinished");
        user.TakePicture("unfinished");
        user.Tap("Continue to edit");
        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        Expect(editor.Takes == 1, "the take that was made before");
    }
}
