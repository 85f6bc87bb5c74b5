/*
 * Walks through the account page of a user who has a password, and makes each change fail before
 * it succeeds. The steps in Run build on each other: the first opens the account page,
 * LoseServerWhileProving ends on the page for a new number, where TakeNumberOfAnother goes on, and
 * Unlink needs the address that AddEmail has added. Meanwhile a listener on the log watches for
 * the password, and its flag is checked at the very end.
 */
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.Pages.UserProfile;

namespace Kavomi.Walk;

/// <summary>
/// Changes login methods with wrong, old and used codes, with a number of somebody else's, and while the server goes away. Nothing
/// changes without a proof, and no password reaches the log.
/// </summary>
internal sealed class AccountFaultsWalk : Walk
{
    private const string EMAIL = "sunny@mail.com";
    private const string CODE_REFUSED = "This code isn't right. Check it, or ask for a new one.";

    /// <summary>
    /// Once true it stays true, as the listener only ever adds to it with an or.
    /// </summary>
    private bool _isPasswordLogged;

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            user.ExpectErrors("Connection refused", "response ended prematurely", "ERROR_");
            // Has to listen before the first password is typed, or an early entry would be missed.
            user.World.Logged += entry => _isPasswordLogged |= entry.Text.Contains(SAMPLE_PASSWORD);
            OpenManageAccount(user);
            LoseServerWhileProving(user);
            TakeNumberOfAnother(user);
            AddEmail(user);
            Unlink(user);
            LoseServerWhileDeleting(user);
            Expect(!_isPasswordLogged, "no password in the log");
        });
    }

    private static void OpenManageAccount(User user)
    {
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap<OpenSettingsButton>();
        user.WaitForPage(PageId.AppSettings);
        user.Tap("Manage account");
        user.WaitForPage(PageId.ManageAccountPage);
    }

    private static void LoseServerWhileProving(User user)
    {
        user.Tap("Phone");
        user.WaitFor("Is it really you?");
        user.Type(SAMPLE_PASSWORD);
        TapWithoutServer(user, "Continue");
        // Nothing is typed again: the password must have outlasted the failed attempt.
        user.Tap("Continue");
        user.WaitForPage(PageId.VerificationMethodUpdate);
    }

    /// <summary>
    /// Begins where the proof has just led, on the page that asks for the new number, and returns
    /// to the account page for the next step.
    /// </summary>
    private static void TakeNumberOfAnother(User user)
    {
        user.Type("1632960961");
        user.Tap("Send code");
        user.WaitFor("Another account already uses this number.");
        user.TakePicture("number-of-another");
        user.GoBack();
        user.WaitForPage(PageId.ManageAccountPage);
    }

    private static void AddEmail(User user)
    {
        user.Tap("E-mail");
        user.WaitFor("Is it really you?");
        user.Type(SAMPLE_PASSWORD);
        user.Tap("Continue");
        user.WaitForPage(PageId.VerificationMethodUpdate);
        user.Type(EMAIL);
        TapWithoutServer(user, "Send code");
        // The address isn't typed again, so the field must have kept it while the server was away.
        SendCode(user);
        // Must be read before the next code is sent, as later reads are meant to give the newer
        // one.
        var oldCode = user.ReadCode(EMAIL);
        user.GoBack();
        user.WaitForPage(PageId.VerificationMethodUpdate);
        user.Type(EMAIL);
        SendCode(user);
        // Two codes can be equal by chance. The old one would then be accepted, and the wait for
        // the refusal would fail.
        if (oldCode != user.ReadCode(EMAIL)) TryCode(user, oldCode);
        user.Type(user.ReadCode(EMAIL));
        TapWithoutServer(user, "Continue");

        // The new server does not know the code of the former one.
        user.Tap("Continue");
        user.WaitFor(CODE_REFUSED);
        user.GoBack();
        user.WaitForPage(PageId.VerificationMethodUpdate);
        user.Type(EMAIL);
        SendCode(user);
        user.Type(user.ReadCode(EMAIL));
        user.Tap("Continue");
        user.WaitForPage(PageId.ManageAccountPage);
        user.WaitFor("E-mail added");
    }

    private static void Unlink(User user)
    {
        user.Tap("E-mail");
        user.Tap("Unlink");
        user.WaitFor("Is it really you?");
        // A well-formed address that isn't the one added above, so that only the comparison with
        // the account can refuse it.
        user.Type("somebody.else@mail.com");
        user.Tap("Send code");
        user.WaitFor("That isn't your account's e-mail address.");
        user.TakePicture("not-your-address");
        // Changes to another proof within the same question, without starting over.
        user.Tap(Target.Named("ByPassword"));
        user.Type(SAMPLE_PASSWORD);
        user.Tap("Continue");
        user.WaitFor("E-mail unlinked");
    }

    private static void LoseServerWhileDeleting(User user)
    {
        user.Tap("Delete account");
        user.WaitFor("Delete your account?");
        // Calls the helper directly because a different message is expected here than the one
        // TapWithoutServer below looks up.
        new WardrobeUser(user).TapWithoutServer("Delete", "That didn't work. Check your connection, then try again.");
        Expect(user.Pages!.IsCurrentPage(PageId.ManageAccountPage), "that the account is still there");
    }

    private static void SendCode(User user)
    {
        user.Tap("Send code");
        user.WaitForPage(PageId.VerificationPage);
    }

    private static void TryCode(User user, string code)
    {
        user.Type(code);
        user.Tap("Continue");
        user.WaitFor(CODE_REFUSED);
        // Empties the field, so that the next code isn't typed behind the refused one.
        user.Erase(code.Length);
    }

    private static void TapWithoutServer(User user, Target target) =>
        new WardrobeUser(user).TapWithoutServer(target, user.Get<OnBoardingLocalization>().ConnectionFailed);
}
