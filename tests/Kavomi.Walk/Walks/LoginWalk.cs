/*
 * Takes one user through the ways of logging in, over four visits that build on each other. The
 * first logs in by name and adds an e-mail address, the second starts signed in and logs out, and
 * the third uses that address to log in. Its stored login is then damaged, so that the fourth
 * visit starts at the entry page and also loses the server. Each visit waits for the page it
 * expects before it goes on, so their order can't be changed.
 */
using Modules.AccountVerification;
using Navigation.Args;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using UIManaging.Pages.UserProfile;

namespace Kavomi.Walk;

/// <summary>
/// Logs in by name, after signing up by mistake, and by e-mail, comes back signed in, and gets over a lost login and a lost server.
/// </summary>
internal sealed class LoginWalk : Walk
{
    private const string EMAIL = "sunny@mail.com";

    protected override void Run()
    {
        Visit(LogInForTheFirstTime);
        Visit(ComeBack);
        Visit(LogInByEmail);
        // Done between two visits, when the third has left a login behind. The content can't be
        // read as a login, which the next visit announces as an expected error.
        foreach (var file in Directory.GetFiles(DataFolder, "user_data*")) File.WriteAllText(file, "damaged");
        Visit(LoseLoginAndServer);
    }

    /// <summary>
    /// Ends where it began, on the entry page, so the login can follow directly.
    /// </summary>
    private static void SignUpByMistake(User user)
    {
        user.Tap("Sign up");
        user.WaitForPage(PageId.RaceSelection);
        user.GoBack();
        user.WaitForPage(PageId.OnBoardingPage);
    }

    private static void LogInForTheFirstTime(User user)
    {
        user.Watch(0.6);
        // Taken before the wait for the entry page, while the start of the program is still in
        // view.
        user.TakePictureNow("greeting");
        user.WaitForPage(PageId.OnBoardingPage);
        user.TakePicture("entry-page");
        SignUpByMistake(user);

        user.Tap("Log in");
        user.WaitFor("Welcome back");
        user.TakePicture("login");
        EnterNameAndPassword(user, "not-my-password");
        user.WaitFor("That name and password don't go together. Have another look.");
        user.TakePicture("wrong-password");
        user.Tap("Phone");
        user.TakePicture("login-by-phone");
        user.Tap("+44");
        user.TakePicture("country");
        user.Tap("Choose");

        user.Tap("User name");
        EnterNameAndPassword(user, SAMPLE_PASSWORD);
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        AddEmail(user);
    }

    /// <summary>
    /// Uses the service directly instead of the pages. The code can be read only after it has been
    /// sent, and LogInByEmail needs the address to be accepted here.
    /// </summary>
    private static void AddEmail(User user)
    {
        var verification = user.Get<AccountVerificationService>();
        user.Await(verification.SendVerificationCodeAsync(VerifiableCredentialType.Email, EMAIL, isNew: true));
        var method = new VerificationMethod(CredentialType.Email) { Input = EMAIL, VerificationCode = user.ReadCode(EMAIL) };
        Expect(!user.Await(verification.AddVerificationMethodAsync(method)).IsError, "that the address is taken");
    }

    private static void ComeBack(User user)
    {
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        user.TakePicture("signed-in-at-once");
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap<OpenSettingsButton>();
        user.WaitForPage(PageId.AppSettings);
        user.Tap("Log out");
        user.WaitForPage(PageId.OnBoardingPage);
    }

    private static void LogInByEmail(User user)
    {
        user.Tap("Log in");
        user.Tap("E-mail");
        // Types "sunny@mail", presses Enter and adds ".com". The rest can only complete the
        // address if Enter on the unfinished one leaves the user in the field.
        user.Type(EMAIL[..^4]);
        user.PressEnter();
        user.Type(EMAIL[^4..]);
        user.TakePicture("login-by-email");
        user.Tap("Continue");
        user.WaitForPage(PageId.VerificationPage);
        user.TakePicture("code");
        // Yields a wrong code whatever the real one is: 000000, or 111111 if the real one happens
        // to be 000000.
        user.Type(user.ReadCode(EMAIL) == "000000" ? "111111" : "000000");
        user.Tap("Continue");
        user.WaitFor("This code isn't right. Check it, or ask for a new one.");
        user.TakePicture("wrong-code");
        // The wrong code has six digits, which must go before the right one is typed.
        user.Erase(6);
        user.Type(user.ReadCode(EMAIL));
        user.TakePicture("right-code");
        user.Tap("Continue");
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
    }

    private static void LoseLoginAndServer(User user)
    {
        user.ExpectErrors("The stored login cannot be read");
        user.WaitForPage(PageId.OnBoardingPage);
        user.Tap("Log in");
        user.WaitFor("Welcome back");
        // EnterNameAndPassword would also send the login. Here the last Enter has to wait until
        // the server has been stopped, so that the request meets no server.
        user.Type("sunny");
        user.PressEnter();
        user.Type(SAMPLE_PASSWORD);

        // It comes back by itself soon, but not before the program has noticed.
        user.StopServer();
        user.PressEnter();
        user.WaitForPage(PageId.NoConnectionPage);
        user.TakePicture("server-gone");
        user.Tap("Try again");
        user.WaitForPage(PageId.OnBoardingPage);
        user.Tap("Log in");
        EnterNameAndPassword(user, SAMPLE_PASSWORD);
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
    }

    /// <summary>
    /// The name field must have the focus. The first Enter moves on to the password, the second
    /// sends both.
    /// </summary>
    private static void EnterNameAndPassword(User user, string password)
    {
        user.Type("sunny");
        user.PressEnter();
        user.Type(password);
        user.PressEnter();
    }
}
