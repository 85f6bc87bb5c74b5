/*
 * Loads characters page by page and joins several categories into one list. The categories wait in
 * a queue; DownloadNextPage asks the first for what the page still lacks, and moves to the next
 * when one runs out. TryDownload appends the results and keeps the id from which the following
 * request continues. Listeners learn of new items, the end and failures through the three events.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Remix;

/// <summary>In the order in which the picker lists them.</summary>
public enum CharacterCollectionType
{
    MyCharacters = 0,
    Friends = 1,
    KavomiStars = 2,
}

/// <param name="Character">Who could play a role.</param>
/// <param name="Category">Whose character it is.</param>
/// <param name="HasHeader">It is the first of its category in a list of several.</param>
public sealed record CharacterButtonModel(CharacterInfo Character, CharacterCollectionType Category, bool HasHeader)
{
    /// <summary>
    /// Computed from the character's current access, so a change made after loading shows up here.
    /// </summary>
    public bool IsRefused => Category == CharacterCollectionType.Friends && Character.Access == CharacterAccess.Private;
}

/// <summary>Pages through own characters, those of friends and those of stars; with a filter, through those of friends alone.</summary>
public sealed class PaginatedCharactersLoader(IClientServerRavura ravura, long universeId, string? filter = null) : IPagedItems<CharacterButtonModel>
{
    private const int PAGE_SIZE = 20;
    private const int MAX_FAILS = 5;

    private readonly List<CharacterButtonModel> _items = [];
    /// <summary>
    /// Null alone stands for no filter; an empty string already limits the list to friends.
    /// </summary>
    private readonly Queue<CharacterCollectionType> _categories =
        new(filter is null ? Enum.GetValues<CharacterCollectionType>() : [CharacterCollectionType.Friends]);

    /// <summary>
    /// Belongs to the category at the head of the queue, and goes back to null when that one is
    /// exhausted.
    /// </summary>
    private long? _lastLoadedItemId;

    public event Action? NewPageAppended;
    public event Action? LastPageLoaded;
    public event Action? LoadingFailed;

    public IReadOnlyList<CharacterButtonModel> Items => _items;

    public bool AwaitingData { get; private set; }

    public void DownloadFirstPage() => DownloadNextPage();

    public async void DownloadNextPage()
    {
        if (AwaitingData || _categories.Count == 0) return;

        AwaitingData = true;
        var (before, fails) = (_items.Count, 0);
        // A page may span categories: when 7 own characters come back for 20 asked, the next
        // request asks friends for 13. Failures are counted over the whole call, not in a row.
        while (_items.Count - before < PAGE_SIZE && _categories.Count > 0 && fails < MAX_FAILS)
        {
            if (!await TryDownload(_categories.Peek(), PAGE_SIZE - (_items.Count - before))) fails++;
        }

        // Cleared before the events, so that a listener can ask for the next page at once.
        AwaitingData = false;
        // One call can raise this and then one of the events below, for instance when some items
        // came before the fifth failure.
        if (_items.Count > before) NewPageAppended?.Invoke();
        if (_categories.Count == 0) LastPageLoaded?.Invoke();
        else if (fails == MAX_FAILS) LoadingFailed?.Invoke();
    }

    private async Task<bool> TryDownload(CharacterCollectionType category, int count)
    {
        // The last one that is known comes back as the first.
        var overlap = _lastLoadedItemId is null ? 0 : 1;
        var result = await Request(category, count + overlap);
        if (result.IsError) Log.Error($"[{nameof(PaginatedCharactersLoader)}] Failed to load characters # {result.ErrorMessage}");
        // Nothing has changed at this point, so the next try repeats the same request.
        if (!result.IsSuccess || result.Models is null) return false;

        var page = result.Models.Skip(overlap).ToArray();
        foreach (var character in page)
            _items.Add(new CharacterButtonModel(character, category, filter is null && _items.LastOrDefault()?.Category != category));

        // Fewer than asked means the category has ended. One that ends exactly on a full page
        // takes a further request, which brings nothing new and removes it. The count is at least
        // 1, so a page that is not short has a last element.
        _lastLoadedItemId = page.Length < count ? null : page[^1].Id;
        if (page.Length < count) _categories.Dequeue();
        return true;
    }

    private Task<ArrayResult<CharacterInfo>> Request(CharacterCollectionType category, int take) => category switch
    {
        CharacterCollectionType.MyCharacters => ravura.GetMyCharacters(_lastLoadedItemId, take, 0, universeId),
        CharacterCollectionType.Friends => ravura.GetFriendsMainCharacters(_lastLoadedItemId, take, 0, universeId, filter),
        _ => ravura.GetStarCharacters(_lastLoadedItemId, take, 0, universeId),
    };
}
