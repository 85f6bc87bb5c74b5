/*
 * Tests that a page with unsaved work holds back a popup and a snack bar from outside, and stays
 * when the program is told to move on. The constructor opens the external links page before each
 * test, which first checks the hold and then ends it.
 */
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace Kavomi.Tests.UI;

public sealed class UnsavedWorkTests : IDisposable
{
    private readonly OpenedProgram _program = new();

    public UnsavedWorkTests() => _program.Open(new ExternalLinksPageArgs());

    public void Dispose() => _program.Dispose();

    [Fact]
    public void What_comes_from_outside_waits_for_the_next_page()
    {
        var (popups, bars) = (_program.Get<PopupManager>(), _program.Get<SnackBarManager>());
        popups.PushPopupToQueue(new AlertPopupConfiguration { PopupType = PopupType.AlertPopup });
        bars.Show(new InviterFollowedSnackbarConfiguration("robin", onClick: null));
        bars.Show(new InformationSnackBarConfiguration { Title = "Saved" });

        // The information bar is queued last yet comes and goes first. By then the other two have
        // had their chance, so their absence shows that they are held.
        _program.WaitUntil(() => bars.IsShowing(SnackBarType.Information));
        _program.WaitUntil(() => !bars.IsShowing(SnackBarType.Information));
        Assert.False(popups.IsAnyPopupOpen() || bars.IsShowing(SnackBarType.InviterFollowed));

        _program.Pages.MoveBack();
        _program.WaitUntil(() => popups.IsPopupOpen(PopupType.AlertPopup) && bars.IsShowing(SnackBarType.InviterFollowed));
    }

    [Fact]
    public void Nobody_but_the_page_itself_leads_away()
    {
        _program.Pages.MoveNext(new OnBoardingPageArgs());
        _program.Rest(1);
        Assert.True(_program.Pages.IsCurrentPage(PageId.ExternalLinks));

        // The same destination opens after the release, so the hold alone had stopped it.
        UnsavedWork.Current.Release();
        _program.Open(new OnBoardingPageArgs());
    }
}
