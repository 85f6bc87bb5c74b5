using Navigation.Args;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Walk;

/// <summary>
/// Closes a login that gets no answer, stops waiting for a new account and logs in instead, and begins anew while the stored login is
/// being renewed. The answers that come later sign nobody in. Who can't get on with his stored login finds the way to another one, and
/// loses nothing by it. A request for a new account that got lost holds up nobody who asks again.
/// </summary>
internal sealed class LateLoginWalk : Walk
{
    private readonly PoorLine _line = new();

    protected override void Run()
    {
        Visit(LogInWhileSigningUp);
        _line.Decide = PoorLine.For("connect/token", Fate.Refused);
        Visit(LookForAnotherLogin);
        _line.Decide = PoorLine.For("connect/token", Fate.Late);
        Visit(BeginAnewAndLogOut);
        Visit(SignUpAfterLostRequest);
    }

    private void LogInWhileSigningUp(User user)
    {
        user.WaitForPage(PageId.OnBoardingPage);
        _line.Decide = PoorLine.For("connect/token", Fate.Stuck);
        LogIn(user);
        user.Watch(1);
        user.PressEscape();
        user.Watch(1);
        Expect(!user.Sees("Welcome back"), "that the login has closed");

        _line.Decide = PoorLine.For("RegisterTemporaryAccount", Fate.Late);
        user.Tap("Sign up");
        user.Tap("Stop waiting");
        LogIn(user);
        user.WaitForPage(PageId.Feed);
        user.WaitForData();

        user.Watch(PoorLine.LATENESS.TotalSeconds);
        var signedIn = user.Get<IRavura>().Profile!.GroupId;
        Expect(signedIn == user.Get<LocalUserDataHolder>().GroupId, "that sunny is still signed in");
    }

    private static void LogIn(User user)
    {
        user.Tap("Log in");
        user.WaitFor("Welcome back");
        user.Type("sunny");
        user.PressEnter();
        user.Type(SAMPLE_PASSWORD);
        user.PressEnter();
    }

    private void SignUpAfterLostRequest(User user)
    {
        user.WaitForPage(PageId.OnBoardingPage);
        _line.Decide = PoorLine.For("RegisterTemporaryAccount", Fate.Stuck);
        user.Tap("Sign up");
        user.Tap("Stop waiting");
        _line.Decide = null;
        user.Tap("Sign up");
        user.WaitForPage(PageId.RaceSelection);
    }

    private static void LookForAnotherLogin(User user)
    {
        user.WaitForPage(PageId.NoConnectionPage);
        user.TakePicture("login-stuck");
        user.Tap("Log in again");
        user.WaitForPage(PageId.OnBoardingPage);
    }

    private void BeginAnewAndLogOut(User user)
    {
        user.WaitFor("Try again");
        _line.Decide = null;
        user.Tap("Try again");
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        new AccountUser(user).LogOut();
        user.Watch(PoorLine.LATENESS.TotalSeconds);
    }
}
