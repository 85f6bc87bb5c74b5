/*
 * Follows the effect selector as it loads pages around a starting item, in both directions, after
 * failures and under a search filter. Each test sets up a PagedCatalogue, starts loads on its
 * selector and lets Finish step the app until they are done, then compares the ids shown and the
 * number of requests. Held answers let a test change the selection, the filter or the page size
 * while a load is under way.
 */
using UIManaging.Pages.LevelEditor.Selection;
using static Kavomi.Tests.Editor.Selection.PagedCatalogue;

namespace Kavomi.Tests.Editor.Selection;

public sealed class SelectorPagingTests : IDisposable
{
    private readonly AppWorld _app = new();

    public SelectorPagingTests() => _app.Step();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The page size is 8: chosen 20 gives 12 to 27, and chosen 48 gives 40 to 50, cut at the end
    /// of the list. With nothing chosen the page stops at 7 of 8, so the end is not yet reached.
    /// </summary>
    [Theory]
    [InlineData(50, 20, 12, 27, false, false)]
    [InlineData(8, 4, 1, 8, true, true)]
    [InlineData(8, null, 1, 7, true, false)]
    [InlineData(50, 48, 40, 50, false, true)]
    public void The_first_page_lies_around_the_chosen_asset(int count, int? chosen, int first, int last, bool isAtStart, bool isAtEnd)
    {
        var catalogue = new PagedCatalogue(count);

        catalogue.Selector.SetStartingItem(TAB, chosen);
        Finish(catalogue.Selector.DownloadInitialPage(TAB));

        Assert.Equal(Ids(first, last), catalogue.Shown);
        Assert.Equal((isAtStart, isAtEnd), (catalogue.Selector.IsStartOfScroll(TAB), catalogue.Selector.IsEndOfScroll(TAB)));
    }

    [Fact]
    public void Paging_both_ways_gives_every_asset_once_and_in_order()
    {
        var catalogue = new PagedCatalogue(43);
        var selector = catalogue.Selector;
        selector.SetStartingItem(TAB, 22);
        Finish(selector.DownloadInitialPage(TAB));

        // The first page covers 14 to 29. Going back adds 6 to 13 and then 1 to 5, going on adds
        // 30 to 37 and then 38 to 43, so two rounds reach both ends.
        for (var page = 0; page < 2; page++)
        {
            selector.DownloadFirstPage(TAB);
            selector.DownloadNextPage(TAB);
        }

        Assert.Equal(Ids(1, 43), catalogue.Shown);
        Assert.True(selector.IsStartOfScroll(TAB) && selector.IsEndOfScroll(TAB));
    }

    /// <summary>
    /// With the size still 8 the second call joins the running load, even though it is forced. With
    /// 28 the running page is too short, so a second request goes out, and its items must not
    /// appear twice.
    /// </summary>
    [Theory]
    [InlineData(8, 1)]
    [InlineData(28, 2)]
    public void A_second_load_shares_the_running_one_unless_the_panel_has_unfolded(int pageSize, int requests)
    {
        var catalogue = new PagedCatalogue(50) { HoldsAnswers = true };
        var first = catalogue.Selector.DownloadInitialPage(TAB);
        catalogue.Selector.SetDefaultPageSize(pageSize);
        var second = catalogue.Selector.DownloadInitialPage(TAB, force: true);

        catalogue.AnswerAll();
        Finish(Task.WhenAll(first, second));

        Assert.Equal(Ids(1, pageSize), catalogue.Shown);
        Assert.Equal(requests, catalogue.Requests);
    }

    [Fact]
    public void A_page_that_was_asked_for_before_the_list_moved_is_dropped()
    {
        var catalogue = new PagedCatalogue(50);
        Finish(catalogue.Selector.DownloadInitialPage(TAB));
        catalogue.HoldsAnswers = true;
        catalogue.Selector.DownloadNextPage(TAB);

        // Moves the list to 45, whose page runs from 37 to 50. The held page after the first eight
        // is answered before it and would leave a gap in the list if it were added.
        catalogue.Selector.SetSelectedItems([45], [TAB], silent: true);
        var load = catalogue.Selector.DownloadInitialPage(TAB);
        catalogue.AnswerAll();
        Finish(load);

        Assert.Equal(Ids(37, 50), catalogue.Shown);
        Assert.Equal(45, catalogue.Selector.GetSelectedItemIdInCategory());
    }

    [Fact]
    public void A_failed_page_can_be_asked_for_again()
    {
        var catalogue = new PagedCatalogue(3) { Fails = true };
        Finish(catalogue.Selector.DownloadInitialPage(TAB));
        // After a failure the selector must neither seem busy nor finished, since either would
        // keep the next load from starting.
        Assert.False(catalogue.Selector.AwaitingData || catalogue.Selector.IsEndOfScroll(TAB));

        catalogue.Fails = false;
        Finish(catalogue.Selector.DownloadInitialPage(TAB));

        Assert.Equal(Ids(1, 3), catalogue.Shown);
    }

    [Fact]
    public void A_search_finds_the_starts_of_words_and_leaves_the_tab_as_it_was()
    {
        var catalogue = new PagedCatalogue(6);
        var selector = catalogue.Selector;
        Finish(selector.DownloadInitialPage(TAB));

        selector.SetFilter("CAR");
        Finish(selector.DownloadInitialPage(TAB));
        // The filter ignores case and matches only where a word begins, so "Race car" is found and
        // "Oscar" is not.
        Assert.Equal([2, 4, 6], selector.GetItemsToShow(PaginationLoaderType.Search, filter: "CAR").Select(item => item.ItemId));

        selector.SetFilter(null);
        Assert.Equal(Ids(1, 6), catalogue.Shown);
        // Clearing the filter also has to remove the positions the items held in the search list.
        Assert.DoesNotContain(selector.Models, item => item.ItemIndices.ContainsKey("CAR"));
    }

    [Fact]
    public void Typing_on_asks_the_server_once_for_each_text()
    {
        var catalogue = new PagedCatalogue(6) { HoldsAnswers = true };
        catalogue.Selector.SetFilter("r");
        var overtaken = catalogue.Selector.DownloadInitialPage(TAB);
        catalogue.Selector.SetFilter("race");
        var wanted = catalogue.Selector.DownloadInitialPage(TAB);

        catalogue.AnswerAll();
        // The overtaken load has to complete as well, without an error and without asking again
        // for the new text.
        Finish(overtaken);
        Finish(wanted);

        Assert.Equal(2, catalogue.Requests);
    }

    private void Finish(Task load)
    {
        _app.StepUntil(() => load.IsCompleted);
        // Waiting for completion does not throw by itself, so a failed load is caught here and not
        // by a puzzling assertion later.
        Assert.Null(load.Exception);
    }
}
