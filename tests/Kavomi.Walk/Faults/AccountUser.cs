using Kavomi.Phone;
using Navigation.Args;
using SDL;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>What a user does again and again before and between logins.</summary>
internal sealed class AccountUser(User user)
{
    private const int MOST_LETTERS = 40;
    private const int CODE_LENGTH = 6;

    public bool IsAt(PageId page) => user.Pages is { IsChangingPage: false } pages && pages.IsCurrentPage(page);

    /// <summary>From any page to the one for those who are not signed in.</summary>
    public void LogOut()
    {
        user.ExpectErrors("User not logged", "Failed to download"); // what was being asked for
        user.Get<UserAccountManager>().Logout();
        Open(new OnBoardingPageArgs());
    }

    /// <summary>Straight to a page, whatever was left open before.</summary>
    public void Open(PageArgs args)
    {
        user.Get<PopupManager>().CloseAllPopups();
        user.WaitUntil(() => !user.Pages!.IsChangingPage && !user.Get<PopupManager>().IsAnyPopupOpen(), "a calm page");
        user.Pages!.MoveNext(args);
        user.WaitForPage(args.TargetPage);
    }

    /// <summary>Writes a text in place of the one that a field has.</summary>
    public void Fill(Target field, string text)
    {
        user.Tap(field);
        user.Press(SDL_Keycode.SDLK_END);
        user.Erase(MOST_LETTERS);
        user.Type(text);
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
        Fill(Target.Of<InputField>().Inside(Target.Of<GoogleSignInPanel>()), address);
        user.PressEnter();
    }
}
