/*
 * Checks the selection model's limit and its locked items by toggling entries and noting which
 * events are raised.
 */
using Ravura.Models.ClientServer;
using UIManaging.Common.SearchPanel;
using UIManaging.Common.SelectionPanel;

namespace Kavomi.Tests.Social;

public sealed class SelectionTests
{
    [Fact]
    public void Only_so_many_can_be_chosen_and_what_is_locked_stays_even_at_the_limit()
    {
        var selection = new UserSelectionPanelModel(3, [Chosen(1)], [Chosen(1)], null, UsersFilter.All);
        selection.AddItems(Enumerable.Range(1, 4).Select(id => new GroupShortInfo { Id = id }));
        var told = new List<string>();
        selection.ItemSelectionChanged += item => told.Add(item.Id.ToString());
        selection.SelectionLimitReached += () => told.Add("full");
        selection.Items[0].SelectionChangeLocked += () => told.Add("stays");

        // Person 1 is locked and takes one of three places. Choosing 2 and 3 fills the rest, so 4
        // is refused with "full" and 1 with "stays". Dropping 2 frees a place and 4 fits, which
        // leaves 1, 3 and 4.
        foreach (var id in new[] { 2, 3, 4, 1, 2, 4 }) selection.Items[id - 1].IsSelected ^= true;

        Assert.Equal(["2", "3", "full", "stays", "2", "4"], told);
        Assert.Equal([1, 3, 4], selection.SelectedItems.Select(item => item.Id));
    }

    private static UserSelectionItemModel Chosen(long id) => new(new GroupShortInfo { Id = id }, isSelected: true);
}
