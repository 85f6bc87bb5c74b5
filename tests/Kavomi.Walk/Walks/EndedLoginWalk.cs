using Navigation.Args;
using Ravura.AccountVerification.Models;

namespace Kavomi.Walk;

/// <summary>
/// Sunny changes her password on another device while she makes a video on this one. She is told to log in again, and then goes on with it.
/// When she changes it back, the same happens once more. The next start doesn't repeat it.
/// </summary>
internal sealed class EndedLoginWalk : Walk
{
    private const string NEW_PASSWORD = "rainy-side-down";
    private const string NOTICE = "You've been logged out. Log in again to go on.";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            var (editor, device) = (new EditorUser(user), OpenOtherDevice(user, "sunny"));
            editor.BeginNewVideo();
            editor.Begin();
            editor.RecordTake();
            ChangePassword(user, device, SAMPLE_PASSWORD, NEW_PASSWORD);
            user.TakePicture("told");

            LogInAgain(user);
            editor.WaitUntilReady();
            Expect(editor.Takes == 1, "the take that was made before");
            ChangePassword(user, device, NEW_PASSWORD, SAMPLE_PASSWORD);
            device.Close();
        });
        Visit(user =>
        {
            user.WaitForPage(PageId.OnBoardingPage);
            user.Watch(1);
            Expect(!user.Sees(NOTICE), "that she is told once");
        });
    }

    private static void ChangePassword(User user, IRavura device, string former, string next)
    {
        var proof = user.Await(device.VerifyCredentials(CredentialType.Password, former));
        var change = user.Await(device.ChangeVerificationMethod(next, proof.Model.VerificationToken!));
        Expect(change.IsSuccess, $"a new password: {change.ErrorMessage}");

        _ = user.Get<IRavura>().GetUserBalance(); // as the next look at anything new
        user.WaitForPage(PageId.OnBoardingPage);
        user.WaitFor(NOTICE);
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
        Expect(!user.Sees(NOTICE), "that nobody who is signed in is told to log in");
        user.Tap("Continue to edit");
    }
}
