using Navigation.Args;
using Navigation.Core;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Leads to where a deed begins, without the way there.</summary>
internal static class Shortcut
{
    public static void GoTo(this User user, PageArgs page)
    {
        user.Get<PopupManager>().CloseAllPopups();
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "the page before");
        user.Pages!.MoveNext(page);
        user.WaitForPage(page.TargetPage);
    }
}
