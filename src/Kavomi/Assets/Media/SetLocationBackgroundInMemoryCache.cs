using System.Diagnostics.CodeAnalysis;

namespace Modules.AssetsManaging.Loaders;

public interface ISetLocationBackgroundInMemoryCacheControl
{
    void SetCapacity(int capacity);

    void Clear(params long[]? except);
}

/// <summary>Keeps the pictures of the backgrounds used last, so that going back to one needs no file.</summary>
public interface ISetLocationBackgroundInMemoryCache : ISetLocationBackgroundInMemoryCacheControl
{
    /// <summary>The texture is the cache's from now on, unless it has one of that id already.</summary>
    void Add(long id, Texture texture);

    void Remove(long id);

    bool TryGetBackgroundTexture(long id, [NotNullWhen(true)] out Texture? texture);

    /// <summary>A texture that a loaded background shows is not destroyed when its entry goes.</summary>
    void SetShown(Texture texture, bool isShown);
}

public sealed class SetLocationBackgroundInMemoryCache : ISetLocationBackgroundInMemoryCache
{
    /// <summary>The one used longest ago comes first.</summary>
    private readonly OrderedDictionary<long, Texture> _cache = [];
    private readonly HashSet<Texture> _shown = [];
    private int _capacity = 5;

    public void SetCapacity(int capacity)
    {
        _capacity = Math.Max(capacity, 0);
        ClearToFitCapacity();
    }

    public void Clear(params long[]? except)
    {
        foreach (var id in _cache.Keys.Except(except ?? []).ToArray()) Remove(id);
    }

    public void Add(long id, Texture texture)
    {
        if (_cache.TryAdd(id, texture)) ClearToFitCapacity();
    }

    public void Remove(long id)
    {
        if (_cache.Remove(id, out var texture) && !_shown.Contains(texture)) texture.Destroy();
    }

    public bool TryGetBackgroundTexture(long id, [NotNullWhen(true)] out Texture? texture)
    {
        if (!_cache.Remove(id, out texture)) return false;

        _cache.Add(id, texture);
        return true;
    }

    public void SetShown(Texture texture, bool isShown)
    {
        if (isShown) _shown.Add(texture);
        else _shown.Remove(texture);
    }

    private void ClearToFitCapacity()
    {
        while (_cache.Count > _capacity) Remove(_cache.GetAt(0).Key);
    }
}
