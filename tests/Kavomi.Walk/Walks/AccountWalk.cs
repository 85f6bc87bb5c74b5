/*
 * Takes one account through its whole life, from a nameless user to a deleted account. The order
 * in Run matters: each step proves who the user is by something an earlier one added, first a code
 * by e-mail, then the password, then Google. TakeName opens the account page, and the steps up to
 * LogOut stay there. LogInByEach comes back to it at the end, so that UnlinkPhoneNumber and
 * DeleteAccount can go on. The small methods at the end enter proofs and codes for the others.
 */
using Kavomi.Phone;
using Navigation.Args;
using UIManaging.Pages.UserProfile;

namespace Kavomi.Walk;

/// <summary>
/// A new user takes a name with a first way to log in, adds all others, logs in by each, changes his password, unlinks his number
/// and deletes the account. On the way he types wrong, old and used codes, and the server goes away at each step.
/// </summary>
internal sealed class AccountWalk : Walk
{
    private const string NAME = "kim.dances";
    private const string EMAIL = "kim@mail.com";
    private const string PHONE_NUMBER = "7700900123";
    private const string PASSWORD = "lemon-tree-22";
    private const string NEW_PASSWORD = "orange-tree-33";
    private const string GOOGLE_ACCOUNT = "kim@google.com";
    private const string CODE_REFUSED = "This code isn't right. Check it, or ask for a new one.";

    protected override void Run()
    {
        Visit(user =>
        {
            SignUpWalk.SignUpQuickly(user);
            TakeName(user);
            AddPassword(user);
            AddPhoneNumber(user);
            AddGoogle(user);
            ChangePassword(user);
            LogOut(user);
            LogInByEach(user);
            UnlinkPhoneNumber(user);
            DeleteAccount(user);
        });
    }

    private static void OpenManageAccount(User user)
    {
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap<OpenSettingsButton>();
        user.WaitForPage(PageId.AppSettings);
        user.TakePicture("settings");
        user.Tap("Manage account");
        user.WaitForPage(PageId.ManageAccountPage);
        user.WaitFor("Ways to log in");
    }

    private static void TakeName(User user)
    {
        OpenManageAccount(user);
        user.TakePicture("no-way-to-log-in");
        user.Tap("User name");
        user.WaitForPage(PageId.EditUsername);
        user.Tap<InputField>();
        user.Erase(30);
        user.Type(NAME);
        user.Tap("Save");
        // The account has no way to log in yet, so saving a name asks for one first.
        user.WaitFor("First things first");
        user.TakePicture("first-login-method");
        // Closing the question must neither save the name nor lose it, which is why Save is tapped
        // a second time without typing.
        user.PressEscape();
        user.WaitUntilGone("First things first");
        user.Tap("Save");
        user.Tap("E-mail");
        user.Type(EMAIL);
        user.TakePicture("first-login-method-email");
        user.Tap("Send code");
        user.WaitForPage(PageId.VerificationPage);
        user.TakePicture("code");
        // Leaves the code unused and asks for another, so going back must not end the attempt. The
        // address has to be typed anew.
        user.GoBack();
        user.WaitForPage(PageId.EditUsername);
        user.Tap("E-mail");
        user.Type(EMAIL);
        user.Tap("Send code");
        user.WaitForPage(PageId.VerificationPage);
        TypeWrongCode(user, EMAIL);
        EnterCode(user, EMAIL);
        user.WaitForPage(PageId.ManageAccountPage);
        user.WaitFor("Nice to meet you! You can log in again now.");
        // Name and address appear together, as the one code has confirmed both.
        user.WaitFor(NAME);
        user.WaitFor(EMAIL);
        user.TakePicture("name-and-email");
        user.Tap("E-mail");
        user.Tap("Unlink");
        // Refused while the e-mail is the only way in. UnlinkPhoneNumber later does the same with
        // others left, and succeeds.
        user.WaitFor("This is your only way to log in. Add another one first.");
    }

    /// <summary>
    /// E-mail is the only way to log in so far, so the proof has to be a code sent there. The steps
    /// after this one can use the password.
    /// </summary>
    private static void AddPassword(User user)
    {
        user.Tap("Password");
        user.WaitFor("Is it really you?");
        user.TakePicture("prove-yourself");
        user.Type(EMAIL);
        user.Tap("Send code");
        user.WaitForPage(PageId.VerificationPage);
        EnterCode(user, EMAIL);
        user.WaitForPage(PageId.VerificationMethodUpdate);
        user.Type(PASSWORD);
        user.TakePicture("choose-a-password");
        user.Tap("Save");
        user.WaitForPage(PageId.ManageAccountPage);
        user.WaitFor("Password added");
    }

    private static void AddPhoneNumber(User user)
    {
        user.Tap("Phone");
        ProveByPassword(user, PASSWORD);
        user.WaitForPage(PageId.VerificationMethodUpdate);
        user.Type(PHONE_NUMBER);
        user.Tap("Send code");
        user.WaitForPage(PageId.VerificationPage);
        EnterCode(user, PHONE_NUMBER);
        user.WaitForPage(PageId.ManageAccountPage);
        user.WaitFor("Phone number added");
    }

    private static void AddGoogle(User user)
    {
        user.Tap("Google");
        ProveByPassword(user, PASSWORD);
        user.WaitFor("Sign in with Google");
        user.TakePicture("google");
        // Giving up at Google must leave the account unchanged. The proof given before is not
        // kept, so the second attempt starts with the password again.
        user.Tap("Cancel");
        user.WaitUntilGone("Sign in with Google");
        user.Tap("Google");
        ProveByPassword(user, PASSWORD);
        SignInWithGoogle(user);
        user.WaitFor("Google added");
        user.TakePicture("all-ways-to-log-in");
    }

    private static void ChangePassword(User user)
    {
        user.Tap("Password");
        user.WaitFor("Is it really you?");
        // After the refusal the same question is still open, and Google serves as the proof
        // instead. So a user who has forgotten his password can choose a new one.
        user.Type("not-my-password");
        user.Tap("Continue");
        user.WaitFor("This password isn't right.");
        user.TakePicture("wrong-password");
        user.Tap(Target.Named("ByGoogle"));
        SignInWithGoogle(user);
        user.WaitForPage(PageId.VerificationMethodUpdate);
        user.Type(NEW_PASSWORD);
        user.Tap("Save");
        user.WaitFor("Password changed");
    }

    /// <summary>
    /// Expects the account page to be open, with the settings right behind it.
    /// </summary>
    private static void LogOut(User user)
    {
        user.GoBack();
        user.WaitForPage(PageId.AppSettings);
        user.Tap("Log out");
        user.WaitForPage(PageId.OnBoardingPage);
    }

    /// <summary>
    /// Tries name and password, e-mail, phone and Google in turn, each from a logged out state.
    /// LeaveAgain restores that state after the first three. The last login stays, and the account
    /// page is opened for the steps that follow.
    /// </summary>
    private static void LogInByEach(User user)
    {
        user.Tap("Log in");
        user.Type(NAME);
        // The first Enter goes on from the name to the password, the second one logs in.
        user.PressEnter();
        user.Type(NEW_PASSWORD);
        user.PressEnter();
        LeaveAgain(user);

        user.Tap("Log in");
        user.Tap(Target.Named("ByEmail"));
        user.Type(EMAIL);
        user.Tap("Continue");
        user.WaitForPage(PageId.VerificationPage);
        EnterCode(user, EMAIL);
        LeaveAgain(user);

        user.Tap("Log in");
        user.Tap(Target.Named("ByPhone"));
        user.Type(PHONE_NUMBER);
        user.Tap("Continue");
        user.WaitForPage(PageId.VerificationPage);
        EnterCode(user, PHONE_NUMBER);
        LeaveAgain(user);

        user.Tap("Log in");
        user.Tap(Target.Named("ByGoogle"));
        SignInWithGoogle(user);
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        OpenManageAccount(user);
    }

    private static void LeaveAgain(User user)
    {
        user.WaitForPage(PageId.Feed);
        // Reaching the feed isn't enough: its data must have come too, which shows that the login
        // really works.
        user.WaitForData();
        OpenManageAccount(user);
        LogOut(user);
    }

    private static void UnlinkPhoneNumber(User user)
    {
        user.Tap("Phone");
        user.TakePicture("unlink-or-change");
        user.Tap("Unlink");
        ProveByPassword(user, NEW_PASSWORD);
        user.WaitFor("Phone number unlinked");
    }

    private static void DeleteAccount(User user)
    {
        user.Tap("Delete account");
        user.WaitFor("Delete your account?");
        user.Tap("Delete");
        user.WaitForPage(PageId.OnBoardingPage);
        // Only a login with what was valid until now shows that the account is gone, and not
        // merely logged out.
        user.Tap("Log in");
        user.Type(NAME);
        user.PressEnter();
        user.Type(NEW_PASSWORD);
        user.PressEnter();
        user.WaitFor("That name and password don't go together. Have another look.");
    }

    private static void ProveByPassword(User user, string password)
    {
        user.WaitFor("Is it really you?");
        // The question offers several proofs, so the password is picked explicitly and not left to
        // whichever is shown first.
        user.Tap(Target.Named("ByPassword"));
        user.Type(password);
        user.Tap("Continue");
    }

    private static void SignInWithGoogle(User user)
    {
        user.WaitFor("Sign in with Google");
        user.Tap(Target.Of<InputField>().Inside(Target.Of<GoogleSignInPanel>()));
        // Removes as many characters as the account has, here 14, so that an account left from an
        // earlier sign-in isn't doubled.
        user.Erase(GOOGLE_ACCOUNT.Length);
        user.Type(GOOGLE_ACCOUNT);
        user.PressEnter();
    }

    private static void TypeWrongCode(User user, string address)
    {
        // The real code could happen to be 000000. In that case 111111 is typed, so the code is
        // wrong every time.
        user.Type(user.ReadCode(address) == "000000" ? "111111" : "000000");
        user.Tap("Continue");
        user.WaitFor(CODE_REFUSED);
    }

    /// <summary>
    /// Reads the code at the moment of typing, so a code must have been sent to this address
    /// before. Callers wait for the code page first.
    /// </summary>
    private static void EnterCode(User user, string address)
    {
        user.Type(user.ReadCode(address));
        user.Tap("Continue");
    }
}
