/*
 * Checks that cancelling the loading of the character editor sticks when a move to another page is
 * already under way. The test starts both moves one after the other, clicks the cancel button in
 * the loading overlay and then makes sure that the tasks page is and remains the current one.
 */
using System.Diagnostics;
using Navigation.Args;
using Navigation.Core;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.Editor;

public class EditorOpeningTests
{
    [Fact]
    public void An_editor_that_was_cancelled_while_another_page_came_does_not_open_any_more()
    {
        using var program = new OpenedProgram();
        program.WaitForPage(PageId.OnBoardingPage);
        program.Pages.MoveNext(new TasksPageArgs());
        var isCancelled = false;
        // Asked for right after MoveNext without waiting, so that the two page changes overlap.
        program.Get<PageManagerHelper>().MoveToUmaEditor(new UmaEditorArgs { BackButtonAction = () => isCancelled = true });

        var overlay = World.Current.Scenes.FindComponent<SimulatedPageLoadingPopup>()!;
        var cancelButton = overlay.GetComponentsInChildren<Button>(includeInactive: true).Single();
        cancelButton.SceneObject.SetActive(true); // as it is after five seconds
        cancelButton.Click();
        program.WaitForPage(PageId.TasksPage);
        // Lets a tenth of a second of real time pass after the tasks page has come, so that an
        // editor that still opens late would be noticed by the checks below.
        var since = Stopwatch.GetTimestamp();
        program.WaitUntil(() => Stopwatch.GetElapsedTime(since).TotalMilliseconds > 100);

        Assert.True(isCancelled);
        Assert.True(program.Pages.IsCurrentPage(PageId.TasksPage));
        Assert.False(program.Pages.IsChangingPage);
    }
}
