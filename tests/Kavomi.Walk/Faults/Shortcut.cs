using Navigation.Args;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Leads to where a deed begins, without the way there.</summary>
internal static class Shortcut
{
    /// <summary>Straight to a page, whatever was left open before.</summary>
    public static void GoTo(this User user, PageArgs page)
    {
        var popups = user.Get<PopupManager>();
        user.WaitUntil(IsCalm, "a calm page");
        user.Pages!.MoveNext(page);
        user.WaitForPage(page.TargetPage);

        bool IsCalm()
        {
            popups.CloseAllPopups();
            return !popups.IsAnyPopupOpen() && !user.Pages!.IsChangingPage;
        }
    }
}
