/*
 * Checks two independent parts of sharing: which destinations a selection ends up with, and how a
 * paged source loads and serves its items. The selection tests hand item models to
 * ShareSelectionPanelModel through Adopt, change IsSelected on what comes back and read the
 * outcome from GetSelectedData. The paging tests use Numbers, which yields consecutive integers
 * and records the skip of each request, and they initialize it before they read a page.
 */
using Ravura.Models.ClientServer.Chat;
using Ravura.Services.UserProfile;
using UIManaging.Pages.SharingPage;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Tests.Publishing;

public sealed class SharingTests : IDisposable
{
    private readonly AppWorld _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_chat_and_a_friend_with_the_same_id_are_two_destinations()
    {
        // Chat 7 comes in as an existing destination, so the test has a chat to take away later.
        var selection = new ShareSelectionPanelModel(new ShareDestinationData([new ChatShortInfo { Id = 7 }], null), isSenderLocked: false);

        var chat = selection.Adopt(new ShareSelectionChatsItemModel(new ChatShortInfo { Id = 7 }));
        selection.Adopt(new ShareSelectionFriendsItemModel(new Profile { MainGroupId = 7 })).IsSelected = true;
        // Chat and friend share the id 7. A selection that went by the number alone would lose the
        // friend here too, and GroupIds would be empty.
        chat.IsSelected = false;

        var message = selection.GetSelectedData().ToMessage(videoId: 1);
        Assert.Empty(message.ChatIds);
        Assert.Equal([7], message.GroupIds);
    }

    [Theory]
    [InlineData(true, -1, false)]
    [InlineData(false, 1, false)]
    [InlineData(false, -1, true)]
    public void Nobody_is_chosen_while_either_side_may_not_chat(bool isSenderLocked, int friendFreeInMinutes, bool isChosen)
    {
        var selection = new ShareSelectionPanelModel(null, isSenderLocked);
        // One minute in the past means that the friend may chat already, one minute ahead that he
        // may not yet. The time is in UTC.
        var friend = new Profile { ChatAvailableAfterTime = DateTime.UtcNow.AddMinutes(friendFreeInMinutes) };

        selection.Adopt(new ShareSelectionFriendsItemModel(friend)).IsSelected = true;

        Assert.Equal(isChosen, selection.GetSelectedData().HasAny);
    }

    [Theory]
    [InlineData(0, new[] { 0 })]
    [InlineData(10, new[] { 5, 5 })]
    [InlineData(12, new[] { 5, 5, 2 })]
    public void Pages_hold_five_until_the_last(int count, int[] sizes)
    {
        var source = new Numbers(count);
        // GetModelsInternal returns finished tasks, so loading is over when the call returns and
        // pages can be read without awaiting.
        Assert.True(source.InitializeAsync().IsCompleted);

        // The first page is read even when there is nothing, which gives the single 0 for a count
        // of 0. With 10 items the second full page must already count as the last, or a trailing 0
        // would follow 5, 5.
        List<int> served = [source.GetFirstPage(null).Length];
        while (!source.IsLastPageLoaded) served.Add(source.GetNextPage().Length);

        Assert.Equal(sizes, served);
    }

    [Fact]
    public void The_whole_list_is_loaded_once_and_again_after_a_logout()
    {
        var source = new Numbers(450);

        _ = source.InitializeAsync();
        _ = source.InitializeAsync();
        // 449 is the last of the 450 numbers, so finding it shows that the filter covers the whole
        // list and not just the first batch.
        Assert.Equal([449], source.GetFirstPage("449"));
        source.ClearUserData();
        Assert.Empty(source.GetFirstPage(null));
        _ = source.InitializeAsync();

        // Each round asks at 0, 200 and 400, where the last request finds only the 50 numbers from
        // 400 to 449. Two rounds for three calls: the second call loaded nothing, the one after
        // ClearUserData loaded everything again.
        Assert.Equal([0, 200, 400, 0, 200, 400], source.Skips);
    }

    private sealed class Numbers(int count) : PaginatedDataSource<int>
    {
        public List<int> Skips { get; } = [];

        protected override string NameOf(int model) => model.ToString();

        protected override Task<int[]> GetModelsInternal(int take, int skip, CancellationToken token)
        {
            Skips.Add(skip);
            return Task.FromResult(Enumerable.Range(0, count).Skip(skip).Take(take).ToArray());
        }
    }
}
