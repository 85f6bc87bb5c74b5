/*
 * Drives the asset manager with a storage whose answers the test gives by hand, so the order of
 * requests, cancellations and replies is fixed. Each request adds an unfinished task to _requests,
 * and Load writes what each caller is told into _heard. A test starts one or more loads, then
 * calls Answer with the index of a request and the number of outcomes expected by then. Load asks
 * for the background with id 4 each time, so a later caller meets the load or the result of an
 * earlier one.
 */
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.LoadingProfiles;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace Kavomi.Tests.Assets;

public sealed class AssetManagerTests : IDisposable
{
    private readonly AppWorld _world = new();
    private readonly List<TaskCompletionSource<GetAssetResult>> _requests = [];
    private readonly List<string> _heard = [];
    private readonly SetLocationBackgroundInMemoryCache _cache = new();
    private readonly AssetManager _assets;

    public AssetManagerTests()
    {
        var storage = StandIn<IStorageRavura>.Create().On(nameof(IStorageRavura.GetAssetAsync), _ =>
        {
            // The task stays unfinished, so a load hangs here until the test sets a result. The
            // index in _requests is the order of asking: a repeated request gets the next number.
            _requests.Add(new());
            return _requests[^1].Task;
        });
        _assets = new AssetManager(new AssetServicesProvider([new SetLocationBackgroundLoadProfile(storage.Object, _cache)]), null!);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void An_asset_loaded_ahead_hidden_and_then_asked_for_ends_up_shown()
    {
        Load("ahead", new() { DeactivateOnLoad = true });
        Load("now");

        // One answer serves both callers. Had the second load made a request of its own, its
        // outcome would be missing and the wait for two would not end.
        Answer(0, new Texture(2, 2), answers: 2);

        Assert.Equal(["ahead loaded", "now loaded"], _heard);
        Assert.True(Assert.Single(_assets.GetAllLoadedAssets()).IsActive);
    }

    [Fact]
    public void Who_waited_for_a_load_that_is_cancelled_gets_the_asset_all_the_same()
    {
        using var cancellation = new CancellationTokenSource();
        Load("first", new() { CancellationToken = cancellation.Token });
        Load("second");
        var late = new Texture(2, 2);

        cancellation.Cancel();
        // The cancelled request is answered all the same. Its texture must reach nobody and be
        // destroyed, so the one outcome heard so far is the cancellation. The second caller is
        // served by request 1, made on its behalf.
        Answer(0, late, answers: 1);
        Answer(1, new Texture(2, 2), answers: 2);

        Assert.Equal(["first cancelled", "second loaded"], _heard);
        Assert.True(late.IsDying);
    }

    [Fact]
    public void Cancelling_all_loads_also_stops_those_who_waited()
    {
        Load("first");
        Load("second");

        _assets.CancelLoadingCurrentAssets();
        // The late answer must add nothing: two outcomes were there before it. The single request
        // shows that nothing was asked again for the caller who waited, unlike after the
        // cancellation of one caller.
        Answer(0, new Texture(2, 2), answers: 2);

        Assert.Equal(["first cancelled", "second cancelled"], _heard);
        Assert.Single(_requests);
    }

    [Fact]
    public void A_cancelled_caller_hears_of_it_also_when_the_asset_is_there()
    {
        Load("first");
        Answer(0, new Texture(2, 2), answers: 1);

        // The token is cancelled before the call and the asset is already loaded, so there is no
        // request to answer. The outcome is read straight after Load, without a step of the world.
        Load("second", new() { CancellationToken = new CancellationToken(canceled: true) });

        Assert.Equal("second cancelled", _heard[^1]);
    }

    [Fact]
    public void A_file_of_the_wrong_kind_fails_everybody_and_the_next_try_works()
    {
        var sound = new AudioClip("", 10, 1, 8000);
        Load("first");
        Load("second");

        // Sound arrives where a texture is expected. Both waiting callers fail and the clip is
        // destroyed. The failure must not be kept, so the third load makes request 1 and succeeds.
        Answer(0, sound, answers: 2);
        Load("third");
        Answer(1, new Texture(2, 2), answers: 3);

        Assert.Equal(["first failed", "second failed", "third loaded"], _heard);
        Assert.True(sound.IsDying);
    }

    [Fact]
    public void A_film_waits_for_what_the_line_has_lost_but_not_for_what_is_gone()
    {
        _assets.WaitsForLine = true;
        Load("lost");
        // IsLineDown marks a failure worth repeating: with WaitsForLine set, the caller hears
        // nothing and request 1 follows.
        _requests[0].SetResult(new GetAssetResult("no connection") { IsLineDown = true });
        Answer(1, new Texture(2, 2), answers: 1);

        // The asset and the cached texture both have to go, or the next load would be served
        // without a request. Request 2 then fails without IsLineDown and is reported at once,
        // although WaitsForLine is still set.
        _assets.UnloadAll();
        _cache.Clear();
        Load("gone");
        _requests[2].SetResult(new GetAssetResult("404"));
        _world.StepUntil(() => _heard.Count == 2);

        Assert.Equal(["lost loaded", "gone failed"], _heard);
    }

    [Fact]
    public void A_film_tries_again_what_the_line_has_lost_for_the_editor_before_it()
    {
        Load("editor");
        // The switch changes between two callers of the same request. When that request loses the
        // line, the first caller fails, while the second is kept for request 1. Each caller is
        // thus bound by the setting at the time of its own load.
        _assets.WaitsForLine = true;
        Load("film");

        _requests[0].SetResult(new GetAssetResult("no connection") { IsLineDown = true });
        Answer(1, new Texture(2, 2), answers: 2);

        Assert.Equal(["editor failed", "film loaded"], _heard);
    }

    [Fact]
    public void A_background_on_show_outlives_its_cache_entry_and_comes_back_without_a_request()
    {
        var texture = new Texture(2, 2);
        Load("first");
        Answer(0, texture, answers: 1);

        // Clearing the cache while the background is on show must not destroy its texture, and
        // after UnloadAll a new load must still find it. No Answer follows, so a new request would
        // leave the list of active assets empty.
        _cache.Clear();
        _assets.UnloadAll();
        Load("again");

        Assert.Same(texture, _assets.GetActiveAssets<ISetLocationBackgroundAsset>()[0].Texture);
        Assert.False(texture.IsDying);
        // Here the order is turned round: once the background is unloaded, nothing but the cache
        // holds the texture, and clearing it destroys the texture.
        _assets.UnloadAll();
        _cache.Clear();
        Assert.True(texture.IsDying);
    }

    [Fact]
    public void The_background_used_longest_ago_gives_way()
    {
        Texture[] textures = [new(1, 1), new(1, 1), new(1, 1)];
        _cache.SetCapacity(2);
        _cache.Add(0, textures[0]);
        _cache.Add(1, textures[1]);

        // The lookup makes texture 0 the one used last. With room for two, adding texture 2
        // therefore pushes out texture 1, although texture 0 was added earlier.
        _cache.TryGetBackgroundTexture(0, out _);
        _cache.Add(2, textures[2]);

        Assert.Equal([false, true, false], textures.Select(texture => texture.IsDying));
    }

    private void Load(string who, SetLocationBackgroundLoadArgs? args = null)
    {
        _world.Step();
        // The model is a new object at each call, so the manager has to recognise the asset by its
        // id and not by reference.
        _assets.Load(new SetLocationBackground { Id = 4 }, args,
            _ => _heard.Add(who + " loaded"), _ => _heard.Add(who + " failed"), () => _heard.Add(who + " cancelled"));
    }

    /// <summary>
    /// Waits for the request to exist, since a repeated one may come some steps later, then answers
    /// it and waits for the outcomes. The parameter answers is the total heard since the test
    /// began, not the number for this request. A request can be answered once; a second SetResult
    /// throws.
    /// </summary>
    private void Answer(int request, object content, int answers)
    {
        _world.StepUntil(() => _requests.Count > request);
        _requests[request].SetResult(new GetAssetResult(content, null, null, null));
        _world.StepUntil(() => _heard.Count == answers);
    }
}
