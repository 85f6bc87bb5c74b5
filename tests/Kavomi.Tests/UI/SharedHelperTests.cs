/*
 * Tests helpers that several pages share: the pool of particle effects, the preloading of videos
 * and the cleaner that drops asset bundles when loading is stuck. PieceBench supplies the world,
 * its frames, the services and the log. What lies outside is replaced, by a loopback server for
 * the video and by StandIn objects for the tracker, the cache and the app's events.
 */
using Common.ApplicationCore;
using Engine.Files;
using Modules.Amplitude;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Tests.Http;
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class SharedHelperTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_burst_that_came_back_early_is_not_taken_from_its_next_user()
    {
        var hearts = Resources.Load<UIParticleEffectSettings>("UIParticles/Hearts")!;
        // The length of a loan in frames, at 30 a second. Were it 60, the burst would return at
        // frame 30 and be lent again at once. Frame 75 is then past the first loan's end but
        // inside the second, and frame 105 is past both.
        var framesOfALoan = (int)(hearts.DespawnDelay * 30);
        var burst = UIParticleEffectPool.Spawn(hearts);
        _bench.Step(framesOfALoan / 2);
        UIParticleEffectPool.ReturnToPool(burst);

        Assert.Same(burst, UIParticleEffectPool.Spawn(hearts));
        _bench.Step(framesOfALoan * 3 / 4);
        Assert.True(burst.SceneObject.IsActiveInHierarchy);
        _bench.Step(framesOfALoan / 2);
        Assert.False(burst.SceneObject.IsActiveInHierarchy);
    }

    [Fact]
    public void A_video_is_never_preloaded_from_this_computer()
    {
        var model = new PreloadedVideoModel(new Video { Key = "../key" }, "file:///etc/hostname");
        string? error = null;
        model.VideoError += message => error = message;

        model.LoadVideo();

        // No frame is stepped in between, so the refusal has to be told before LoadVideo returns.
        Assert.NotNull(error);
        Assert.Null(model.LocalFilePath);
    }

    [Fact]
    public void A_preloaded_video_comes_as_soon_as_the_server_hands_it_out()
    {
        var asked = 0;
        // Only the first request is turned away with 503; later ones get the film. The model can
        // therefore load only if it asks again by itself.
        using var server = new LoopbackServer(_ => asked++ == 0 ? new Reply(503) : new Reply(Body: "film"));
        var model = new PreloadedVideoModel(new Video { Key = "film" }, server.Address);

        model.LoadVideo();

        _bench.StepUntil(() => model.IsLoaded);
        model.CleanUp();
    }

    /// <summary>
    /// The limit is exclusive: 15,001 ms drops the bundles and 15,000 does not. The third row shows
    /// that a page of another type is left alone even after a minute.
    /// </summary>
    [Theory]
    [InlineData(LoadTimeTrackerType.LevelEditor, 15_001, 1)]
    [InlineData(LoadTimeTrackerType.LevelEditor, 15_000, 0)]
    [InlineData(LoadTimeTrackerType.Default, 60_000, 0)]
    public void Leaving_an_editor_that_is_stuck_drops_the_bundles(LoadTimeTrackerType type, long elapsedMs, int cleanings)
    {
        var tracker = StandIn<IPageLoadTimeTracker>.Create()
            .OnGet(nameof(IPageLoadTimeTracker.Type), () => type).OnGet(nameof(IPageLoadTimeTracker.IsPageLoading), () => true)
            .OnGet(nameof(IPageLoadTimeTracker.ElapsedMs), () => elapsedMs);
        _bench.Backend.OnGet(nameof(IRavura.Environment), () => QMEnvironment.Production);
        Action<bool>? focus = null;
        var events = StandIn<IAppEventsSource>.Create()
            .OnAdd(nameof(IAppEventsSource.ApplicationFocused), args => focus = (Action<bool>)args[0]!);
        // The task is finished but its result is null, so a cleaner that came to read the result
        // would need a real one here.
        var cache = StandIn<IRavuraCache>.Create().On(nameof(IRavuraCache.ClearAssetBundleAsync), _ => Task.FromResult<Result>(null!));
        new AppStuckCacheCleaner([tracker.Object], cache.Object, events.Object, _bench.Services).Initialize();

        // Drops what the start has logged, so that only the handling of the lost focus is judged.
        _bench.Logged.Clear();
        focus!(false);
        _bench.Step();

        Assert.Equal([], _bench.Logged.Select(entry => entry.Text));
        Assert.Equal(cleanings, cache.Calls.Count(call => call == nameof(IRavuraCache.ClearAssetBundleAsync)));
    }
}
