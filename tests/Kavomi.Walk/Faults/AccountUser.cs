using Kavomi.Phone;
using Navigation.Args;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Walk;

/// <summary>What a user does again and again before and between logins.</summary>
internal sealed class AccountUser(User user)
{
    private const int CODE_LENGTH = 6;

    /// <summary>From any page to the one for those who are not signed in.</summary>
    public void LogOut()
    {
        if (user.Sees(Target.Of<SharePanel>())) user.PressEscape(); // it lies above the program
        user.ExpectErrors("User not logged", "Failed to download"); // what was being asked for
        user.Get<UserAccountManager>().Logout();
        user.GoTo(new OnBoardingPageArgs());
    }

    /// <summary>On the page for those who are not signed in.</summary>
    public void LogIn(string name)
    {
        user.Tap("Log in");
        user.Type(name);
        user.PressEnter();
        user.Type(Walk.SAMPLE_PASSWORD);
        user.PressEnter();
    }

    /// <summary>On the page that asks for the code that was sent to an address or number.</summary>
    public void EnterCode(string address)
    {
        user.Erase(CODE_LENGTH);
        user.Type(user.ReadCode(address));
        user.Tap("Continue");
    }

    public void SignInWithGoogle(string address)
    {
        user.WaitFor("Sign in with Google");
        user.Fill(Target.Of<InputField>().Inside(Target.Of<GoogleSignInPanel>()), address);
        user.PressEnter();
    }
}
