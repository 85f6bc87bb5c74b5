using Extensions;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.VideoMessage;

namespace Kavomi.Tests.Creation;

/// <summary>
/// The lists behind the video-message editor and the create page, over a backend that answers late when a test wants it to.
/// </summary>
public class VideoMessageListTests
{
    private readonly StandIn<IRavura> _backend = StandIn<IRavura>.Create();
    /// <summary>
    /// The requests for backgrounds in their order. xUnit makes a new instance of the class for
    /// each test, so this and the backend start afresh.
    /// </summary>
    private readonly List<(int Take, int Skip)> _asked = [];

    [Fact]
    public async Task Backgrounds_are_asked_for_page_by_page_and_then_known()
    {
        var provider = OverBackgrounds(count: 25);

        var first = await provider.GetSetLocationBackgrounds(0);
        var second = await provider.GetSetLocationBackgrounds(1);
        var again = await provider.GetSetLocationBackgrounds(0);

        Assert.Equal([(20, 0), (20, 20)], _asked);
        // The second page holds the remaining 5 of 25. Asking for page 0 again returns everything
        // loaded so far, 25 and not 20, and adds no third request above.
        Assert.Equal((20, 5, 25), (first.Length, second.Length, again.Length));
    }

    [Fact]
    public async Task A_caller_who_gives_up_while_another_loads_asks_for_nothing()
    {
        var answer = new TaskCompletionSource<Result<BackgroundOptions>>();
        _backend.On(nameof(IRavura.GetSetLocationBackgroundOptionsAsync), _ => answer.Task);
        var provider = new SetLocationBackgroundListProvider(_backend.Object);
        using var patience = new CancellationTokenSource();

        var loading = provider.GetSetLocationBackgrounds(0);
        // Comes while the first load is still open, so it has to wait behind it.
        var waiting = provider.GetSetLocationBackgrounds(0, patience.Token);
        patience.Cancel();

        // Giving up yields an empty array, not an exception, and must not disturb the load of the
        // other caller. The answer is set only afterwards, so this result cannot come from it.
        Assert.Empty(await waiting);
        answer.SetResult(Result<BackgroundOptions>.Success(MakeBackgrounds(1, 3)));
        Assert.Equal(3, (await loading).Length);
        // One request served both callers, which shows that the second sent none of its own.
        Assert.Single(_backend.Calls);
        Assert.Equal(3, provider.CachedBackgrounds.Count);
    }

    [Fact]
    public async Task Emotions_are_asked_for_again_only_after_a_failure()
    {
        // Two answers for three calls. A third request would find the queue empty and throw, so
        // the last call can pass only from memory.
        var answers = new Queue<ArrayResult<Emotion>>([
            ArrayResult<Emotion>.Error("offline"), ArrayResult<Emotion>.Success([new Emotion { Id = 1 }, new Emotion { Id = 2 }])]);
        _backend.On(nameof(IRavura.GetEmotionsAsync), _ => Task.FromResult(answers.Dequeue()));
        var provider = new EmotionsProvider(_backend.Object);

        Assert.Empty(await provider.GetEmotionsAsync());
        Assert.Equal(2, (await provider.GetEmotionsAsync()).Length);
        Assert.Equal(2, (await provider.GetEmotionsAsync()).Length);
    }

    [Fact]
    public async Task Places_that_are_known_are_not_asked_for_again()
    {
        var anchors = new List<long?>();
        _backend.On(nameof(IRavura.GetVideoMessageSetLocationListAsync), call =>
        {
            anchors.Add((long?)call[0]);
            var first = (long?)call[0] ?? 1; // an answer around a target begins with the target
            // There are 45 places. An answer around a target has one entry more, as the target
            // does not count towards the take: target 20 with take 20 gives 20 to 40, of which 21
            // to 40 are new. Target 40 gives 40 to 45.
            var places = Enumerable.Range((int)first, 45).TakeWhile(id => id <= 45).Take((int)call[1]! + (call[0] is null ? 0 : 1));
            return Task.FromResult(ArrayResult<SetLocationFullInfo>.Success([.. places.Select(id => new SetLocationFullInfo { Id = id })]));
        });
        var provider = new SetLocationsProvider(_backend.Object);

        // The elements are evaluated from left to right, each page awaited before the next is
        // asked for, which matters because the next page starts from the last place known.
        long[] all = [.. await Ids(provider.GetFirstPage()), .. await Ids(provider.GetNextPage()), .. await Ids(provider.GetNextPage())];
        var again = await Ids(provider.GetFirstPage());

        Assert.Equal(Enumerable.Range(1, 45).Select(id => (long)id), all);
        Assert.Equal(all[..20], again);
        // Three requests for four calls: the repeated first page came from memory. Each target is
        // the last id of the page before.
        Assert.Equal([null, 20, 40], anchors);
    }

    private static async Task<long[]> Ids(Task<SetLocationFullInfo[]> page) => [.. (await page).Select(place => place.Id)];

    /// <summary>
    /// Ids run upwards from first, and SortOrder equals the id, so sorting leaves the order as it
    /// is.
    /// </summary>
    private static BackgroundOptions MakeBackgrounds(int first, int count) =>
        new() { Backgrounds = [.. Enumerable.Range(first, count).Select(id => new SetLocationBackground { Id = id, SortOrder = id })] };

    /// <summary>
    /// Sets up a backend with the given number of backgrounds, ids from 1, that records what it is
    /// asked. With count 25, take 20 and skip 20, min(20, 5) leaves ids 21 to 25. The skip must not
    /// exceed the count, as Enumerable.Range throws on a negative length.
    /// </summary>
    private SetLocationBackgroundListProvider OverBackgrounds(int count)
    {
        _backend.On(nameof(IRavura.GetSetLocationBackgroundOptionsAsync), call =>
        {
            var (take, skip) = ((int)call[0]!, (int)call[1]!);
            _asked.Add((take, skip));
            return Task.FromResult(Result<BackgroundOptions>.Success(MakeBackgrounds(skip + 1, Math.Min(take, count - skip))));
        });
        return new SetLocationBackgroundListProvider(_backend.Object);
    }
}
