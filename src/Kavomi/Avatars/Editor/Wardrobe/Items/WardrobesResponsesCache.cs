/*
 * Remembers pages of wardrobe lists by request type and filter, so that the same question can be
 * answered from memory until its page expires. Clearing the user's data empties it.
 */
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace UIManaging.Pages.UmaEditorPage.Ui;

public enum RequestType
{
    General = 0,
    My = 1,
}

/// <summary>Pages of wardrobe lists, kept for five minutes.</summary>
public sealed class WardrobesResponsesCache : IUserDataOwner
{
    private const double KEPT_SECONDS = 300;

    /// <summary>
    /// A page is found again only by a filter that equals the stored one.
    /// </summary>
    private readonly Dictionary<(RequestType, IWardrobeFilter), (ArrayResult<WardrobeShortInfo> Page, double ExpiresAt)> _responses = [];

    public bool TryGetFromCache(RequestType requestType, IWardrobeFilter wardrobeFilter, out ArrayResult<WardrobeShortInfo> wardrobes)
    {
        var isKnown = _responses.TryGetValue((requestType, wardrobeFilter), out var response);
        wardrobes = response.Page;
        // A page stored at second 100 is a hit until just before 400. On a miss the out value is
        // not to be used: it is the expired page or a default.
        return isKnown && response.ExpiresAt > Time.UnscaledNow;
    }

    public void AddResponse(RequestType requestType, IWardrobeFilter wardrobeFilter, ArrayResult<WardrobeShortInfo> wardrobes) =>
        _responses[(requestType, wardrobeFilter)] = (wardrobes, Time.UnscaledNow + KEPT_SECONDS);

    public void Invalidate() => _responses.Clear();

    void IUserDataOwner.ClearUserData() => Invalidate();
}
