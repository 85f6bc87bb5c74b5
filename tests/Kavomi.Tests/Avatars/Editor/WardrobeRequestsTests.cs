using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Tests.Avatars.Editor;

public sealed class WardrobeRequestsTests : IDisposable
{
    private static readonly WardrobeListKey SHIRTS = new(null, 1101, null, 2);

    private readonly AppWorld _app = AppWorld.WithDocuments();
    private readonly WardrobesResponsesCache _cache = new();
    private readonly List<TaskCompletionSource<ArrayResult<WardrobeShortInfo>>> _asked = [];
    private readonly WardrobeRequests _requests;

    public WardrobeRequestsTests()
    {
        _app.Step();
        _requests = new WardrobeRequests(
            StandIn<IWardrobeService>.Create().On(nameof(IWardrobeService.GetWardrobeList), _ =>
            {
                _asked.Add(new());
                return _asked[^1].Task;
            }).Object,
            _cache);
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public async Task A_page_is_asked_for_once_until_something_was_bought()
    {
        var (first, second) = (Ask(), Ask());
        // Single also asserts that two questions led to one call; it throws on any other count.
        _asked.Single().SetResult(new([new WardrobeShortInfo { Id = 1 }]));
        WaitFor(first, second);

        Assert.Same((await first).Models, (await second).Models);
        // A remembered answer is there at once, without stepping the app.
        Assert.True(Ask().IsCompletedSuccessfully);

        _cache.Invalidate();
        var third = Ask();
        Assert.Equal(2, _asked.Count);
        _asked[1].SetResult(new([]));
        WaitFor(third);
    }

    [Fact]
    public async Task A_lost_connection_frees_all_who_wait_and_is_not_remembered()
    {
        var (first, second) = (Ask(), Ask());
        _asked.Single().SetException(new HttpRequestException("lost"));
        WaitFor(first, second);
        Assert.True(first.IsFaulted && second.IsFaulted);

        var third = Ask();
        // Index 1 exists only if the failure was not cached and a second call went out.
        _asked[1].SetResult(new([]));
        WaitFor(third);
        Assert.True((await third).IsSuccess);
    }

    /// <summary>
    /// The key and page are the same on each call, which is what makes the questions equal.
    /// </summary>
    private Task<ArrayResult<WardrobeShortInfo>> Ask() => _requests.GetWardrobeList(SHIRTS, startId: null, take: 28, taskId: null, default);

    /// <summary>
    /// A faulted task counts as completed too, so failures do not throw here but reach the
    /// assertions.
    /// </summary>
    private void WaitFor(params Task[] tasks) => _app.StepUntil(() => Array.TrueForAll(tasks, task => task.IsCompleted));
}
