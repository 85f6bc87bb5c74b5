/*
 * Covers the search by its three parts: when typed text starts a search, how names are matched,
 * and how found people are loaded page by page. The field is driven on a PieceBench by single
 * letters and steps, while ProfileSearch gets a local list in place of a server. The paging tests
 * change or filter that list, to see that nobody is lost between two pages.
 */
using Extensions;
using Kavomi.Tests.UI;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common.SearchPanel;

namespace Kavomi.Tests.Social;

public sealed class SearchTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_search_begins_when_the_user_pauses()
    {
        var panel = _bench.Put<SearchPanelView>("SearchField");
        var searched = new List<string>();
        panel.InputCompleted += searched.Add;
        panel.InputCleared += () => searched.Add("cleared");
        panel.Select();

        // Five steps between letters are too short a pause, so nothing is searched while typing.
        // Nine steps after the last letter the whole word is searched once.
        foreach (var letter in "may")
        {
            _bench.Finger.Type(letter.ToString());
            _bench.Step(5);
        }

        Assert.Empty(searched);
        _bench.Step(4);
        Assert.Equal(["may"], searched);

        panel.Clear();
        // Clearing is told by its own event; no search for an empty text may follow it.
        _bench.Step(10);
        Assert.Equal(["may", "cleared"], searched);
    }

    [Theory]
    [InlineData("Friday trio", "friday ")]
    [InlineData("École", "école")]
    [InlineData("École", "ecole")]
    [InlineData("zoe", "Zoë")]
    [InlineData("Cœurs", "coeur")]
    [InlineData("Straße", "STRASSE")]
    [InlineData("ΚΟΣΜΟΣ", "κοσμος")]
    [InlineData("tinyrobot", "@ROB")]
    [InlineData("dance", "#dan")]
    public void Names_are_found_however_they_are_typed(string name, string typed) => Assert.True(name.HasPart(typed));

    [Fact]
    public void People_behind_a_page_that_is_left_out_are_found()
    {
        var everybody = Enumerable.Range(1, 45).Select(id => PieceBench.Person(id)).ToArray();
        // The first 30 people are left out, so a page can arrive with nobody to show. The first
        // download must go on until it has found 31 and 32, and in the end 45 - 30 = 15 people
        // remain.
        var search = new ProfileSearch((take, skip, _) => Task.FromResult(new ProfilesResult<Profile>([.. everybody.Skip(skip).Take(take)])), Enumerable.Range(1, 30).Select(id => (long)id).ToHashSet());

        search.DownloadFirstPage();
        Assert.Equal([31, 32], search.Items.Take(2).Select(person => person.MainGroupId));
        search.DownloadNextPage();
        Assert.Equal(15, search.Items.Count);
    }

    [Fact]
    public void Who_unfollows_somebody_while_he_reads_the_list_misses_nobody()
    {
        var followed = Enumerable.Range(1, 45).Select(id => PieceBench.Person(id, youFollow: true)).ToList();
        var search = new ProfileSearch(
            (take, skip, _) => Task.FromResult(new ProfilesResult<Profile>([.. followed.Skip(skip).Take(take)])), new HashSet<long>());
        search.DownloadFirstPage();

        // Everybody behind person 3 moves up by one on the server. With a page of 20, person 21 is
        // now at index 19, and a request that still skips 20 would miss them.
        followed.RemoveAt(2);
        search.Update(PieceBench.Person(3));
        search.DownloadNextPage();

        Assert.Equal(21, search.Items[20].MainGroupId);
    }
}
