/*
 * Shows cached pictures behind a loading overlay and swaps them at intervals. PrefetchImages fills
 * the LoadingPictures that is shared through World, and until it has fetched something no picture
 * can appear. OnEnabled puts one picture on both images, and Play starts the routine that asks
 * ReadNext for another after each wait and fades the front image away.
 */
using System.Collections;
using UIManaging.Animated.Behaviours;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Pictures behind a loading overlay, which fade into each other. None comes back soon.</summary>
public sealed class RandomBackground : Component
{
    [Optional] private float _timeBetweenSwitches = 4f;
    [Expected] private FadeInOutBehaviour _fadeBehaviour = null!;

    /// <summary>Lies on top and fades away at each switch.</summary>
    [Expected] private RawImage _firstImage = null!;

    [Expected] private RawImage _secondImage = null!;

    [Inject] private IRavura _ravura = null!;

    private static LoadingPictures Pictures => World.Current.Get<LoadingPictures>();

    /// <summary>Brings those pictures into the cache that aren't there yet, or not any more since a logout.</summary>
    public static void PrefetchImages(IRavura bridge) => _ = Pictures.PrefetchAsync(bridge);

    public void Play() => StartRoutine(SwitchPictures());

    protected override void OnEnabled()
    {
        if (Pictures.ReadAny(_ravura) is { } picture) _firstImage.Texture = _secondImage.Texture = picture;
    }

    private IEnumerator SwitchPictures()
    {
        while (true)
        {
            yield return Wait.Seconds(_timeBetweenSwitches);
            // Without a new picture the present one stays, and the next wait begins.
            if (Pictures.ReadNext(_ravura) is not { } picture) continue;

            // The front image first takes the picture from behind and gets its full colour back,
            // so the old picture stays in sight; only then does the new one go behind it. In the
            // other order the front would get the new picture too, and the fade would show no
            // change.
            _firstImage.Texture = _secondImage.Texture;
            _firstImage.Color = Color.WHITE;
            _secondImage.Texture = picture;
            _fadeBehaviour.FadeOut();
        }
    }
}

/// <summary>The pictures that the server keeps for loading overlays.</summary>
internal sealed class LoadingPictures
{
    private const int PROD_BACKGROUND_COUNT = 30;
    private const int TEST_ENVS_BACKGROUND_COUNT = 3;
    private const string FILE_NAME = "loading_background_{0}";
    private const int RANDOM_CACHE_SIZE = 3;

    private readonly List<int> _fetchedImageIds = [];
    private readonly Queue<int> _lastRolls = new();
    private bool _isPrefetching;

    public async Task PrefetchAsync(IRavura ravura)
    {
        // A call during a running fetch returns at once and doesn't wait for it.
        if (_isPrefetching) return;

        _isPrefetching = true;
        // Ids whose picture has left the cache are dropped first, so that the loop fetches them
        // again: of 0 to 2 with only 1 still cached, it fetches 0 and 2.
        _fetchedImageIds.RemoveAll(id => !ravura.HasImageCached(KeyOf(id)));
        var count = ravura.Environment == QMEnvironment.Production ? PROD_BACKGROUND_COUNT : TEST_ENVS_BACKGROUND_COUNT;
        foreach (var i in Enumerable.Range(0, count).Except(_fetchedImageIds).ToArray())
        {
            var key = KeyOf(i);
            if ((await ravura.FetchImageAsync(key)).IsSuccess) _fetchedImageIds.Add(i);
            else Log.Warning($"Couldn't fetch {key}");
        }

        _isPrefetching = false;
    }

    /// <summary>Null while there are none.</summary>
    public Texture? ReadAny(IRavura ravura) =>
        _fetchedImageIds.Count > 0 ? Read(ravura, _fetchedImageIds[Random.Shared.Next(_fetchedImageIds.Count)]) : null;

    public Texture? ReadNext(IRavura ravura)
    {
        if (_fetchedImageIds.Count == 0) return null;

        // With ten ids fetched and three of them in _lastRolls, the choice is among the other
        // seven.
        var candidates = _fetchedImageIds.Except(_lastRolls).ToArray();
        var next = candidates.Length > 0 ? candidates[Random.Shared.Next(candidates.Length)] : 0;
        // Below three pictures only the last id is remembered, so two pictures take turns.
        var limit = _fetchedImageIds.Count < RANDOM_CACHE_SIZE ? 1 : RANDOM_CACHE_SIZE;
        while (_lastRolls.Count >= limit) _lastRolls.Dequeue();
        _lastRolls.Enqueue(next);
        return Read(ravura, next);
    }

    private static string KeyOf(int id) => string.Format(FILE_NAME, id);

    private static Texture? Read(IRavura ravura, int id)
    {
        var result = ravura.GetImageFromCache(KeyOf(id));
        if (!result.IsSuccess) Log.Warning($"A picture behind a loading overlay is unreadable: {result.ErrorMessage}");
        return result.Model;
    }
}
