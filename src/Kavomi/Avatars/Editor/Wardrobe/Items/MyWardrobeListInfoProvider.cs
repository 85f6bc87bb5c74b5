using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Names a list of wardrobe items.</summary>
public readonly record struct WardrobeListKey(long? CategoryId, long? SubCategoryId, long? ThemeCollectionId, long GenderId);

/// <summary>How many items of a list the user owns; asked for at most once in half a minute.</summary>
public sealed class MyWardrobeListInfoProvider(IWardrobeService ravura)
{
    private const double EXPIRE_CACHE_SECONDS = 30;

    private readonly Dictionary<WardrobeListKey, (MyWardrobesListInfo Info, double ExpiredAt)> _cachedResponses = [];

    /// <summary>Null when the server does not tell.</summary>
    public async Task<MyWardrobesListInfo?> GetMyWardrobeListInfo(WardrobeListKey key, CancellationToken token)
    {
        if (_cachedResponses.TryGetValue(key, out var known) && known.ExpiredAt > Time.UnscaledNow) return known.Info;

        var result = await ravura.GetMyWardrobeListInfo(null, key.GenderId, key.CategoryId, key.SubCategoryId, key.ThemeCollectionId,
            token);
        if (result.IsError) Log.Warning(result.ErrorMessage ?? "");
        if (!result.IsSuccess) return null;

        _cachedResponses[key] = (result.Model, Time.UnscaledNow + EXPIRE_CACHE_SECONDS);
        return result.Model;
    }

    public void Clear() => _cachedResponses.Clear();
}
