/*
 * Loads lists page by page from SampleLoader, whose DownloadModelsInternal plays the server over
 * the Entities list, and notes the loader's events in _told. Load steps one frame, asks, and steps
 * until the answer has come, so a test changes Entities between calls to change what the server
 * has.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class PagedListTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly SampleLoader _loader = new();
    private readonly List<string> _told = [];

    public PagedListTests()
    {
        _loader.NewPageAppended += () => _told.Add("more");
        _loader.NewPagePrepended += () => _told.Add("newer");
        _loader.LastPageLoaded += () => _told.Add("end");
        _loader.LoadingFailed += () => _told.Add("failed");
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Pages_follow_each_other_without_a_gap_until_the_end()
    {
        _loader.Entities = [.. Enumerable.Range(10, 7)];
        for (var i = 0; i < 4; i++) Load(_loader.DownloadNextPage);

        Assert.Equal([10, 11, 12, 13, 14, 15, 16], _loader.Ids);
        // Seven items in pages of three make 3, 3 and 1; the fourth load finds nothing more and
        // reports the end.
        Assert.Equal(["more", "more", "more", "end"], _told);

        _loader.Entities.InsertRange(0, [8, 9]);
        Load(_loader.DownloadFirstPage);
        Assert.Equal([8, 9, 10, 11], _loader.Ids.Take(4));
        Assert.Equal("newer", _told[^1]);
    }

    [Fact]
    public void What_was_asked_for_before_a_reset_counts_no_more()
    {
        _app.Step();
        _loader.Entities = [1, 2];
        _loader.DownloadFirstPage();
        // The first request has already copied [1, 2]; its answer, arriving after the reset, must
        // neither add items nor raise an event.
        _loader.Reset();
        _loader.Entities = [3];
        Load(_loader.DownloadFirstPage);

        Assert.Equal([3], _loader.Ids);
        Assert.Equal(["more"], _told);
    }

    [Fact]
    public void A_page_that_failed_can_be_asked_for_again()
    {
        _loader.Entities = null;
        Load(_loader.DownloadNextPage);
        _loader.Entities = [1];
        Load(_loader.DownloadNextPage);

        Assert.Equal(["failed", "more"], _told);
    }

    /// <summary>The server keeps the position of a deleted item, and begins anew for one that others may no longer see.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_the_last_item_has_gone_meanwhile_the_list_goes_on_behind_it(bool isHidden)
    {
        _loader.Entities = [.. Enumerable.Range(10, 9)];
        for (var i = 0; i < 2; i++) Load(_loader.DownloadNextPage);

        // Both cases strike at 15, the last item after two pages. Hidden, it is not found and the
        // server starts again at 10; deleted, it keeps index 5 but is not sent.
        if (isHidden) _loader.Entities.Remove(15);
        else _loader.Deleted = 15;
        for (var i = 0; i < 2; i++) Load(_loader.DownloadNextPage);

        Assert.Equal([10, 11, 12, 13, 14, 15, 16, 17, 18], _loader.Ids);
    }

    private void Load(Action ask)
    {
        _app.Step();
        ask();
        _app.StepUntil(() => !_loader.AwaitingData);
    }

    private sealed class SampleLoader : GenericPaginationLoader<CharacterInfo>
    {
        public List<int>? Entities { get; set; } = [];

        public int Deleted { get; set; }

        public IEnumerable<long> Ids => Models.Select(model => model.Id);

        protected override int DefaultPageSize => 3;

        protected override async Task<CharacterInfo[]?> DownloadModelsInternal(
            long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
        {
            // The list is copied before the yield, so the answer shows the server as it was when
            // asked. Null stands for a failed download.
            var present = Entities?.ToArray();
            await Task.Yield();
            if (present is null) return null;

            var at = targetId is { } id ? Math.Max(Array.IndexOf(present, (int)id), 0) : 0;
            // Both ends are clamped: with seven items, index 5 and takeNext 3, the slice is 5..7.
            // The target itself counts among the next items.
            var page = present[Math.Max(at - takePrevious, 0)..Math.Min(at + takeNext, present.Length)];
            return [.. page.Where(number => number != Deleted).Select(number => new CharacterInfo { Id = number })];
        }
    }
}
