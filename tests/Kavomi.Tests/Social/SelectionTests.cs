using UIManaging.Common.SelectionPanel;

namespace Kavomi.Tests.Social;

public sealed class SelectionTests
{
    [Fact]
    public void Only_so_many_can_be_chosen_and_what_is_locked_stays()
    {
        var selection = new SelectionPanelModel<string>(maxSelected: 3, item => item[0]);
        var told = new List<string>();
        selection.ItemSelectionChanged += told.Add;
        selection.SelectionLimitReached += () => told.Add("full");
        selection.SelectionChangeLocked += item => told.Add(item + " stays");
        selection.Preselect(["ann"], isLocked: true);

        foreach (var item in new[] { "bo", "cleo", "dora", "ann", "bert", "dora" }) selection.Toggle(item);

        Assert.Equal(["bo", "cleo", "full", "ann stays", "bert", "dora"], told);
        Assert.Equal(["ann", "cleo", "dora"], selection.SelectedItems);
    }
}
