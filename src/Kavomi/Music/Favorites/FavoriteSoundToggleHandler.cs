/*
 * Keeps a toggle, its model and the page's cache in step. A change goes from the toggle's events
 * into the cache, whose own event then reaches the handlers bound to that sound, and these set
 * their toggles without notifying, so nothing is sent again.
 */
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Ties a toggle to the page's status cache, so that all toggles of one sound change together.</summary>
public sealed class FavoriteSoundToggleHandler : BaseContextDataView<SoundItemModel>
{
    [Expected] private FavoriteSoundToggle _favoriteSoundToggle = null!;

    [Inject] private SoundsFavoriteStatusCache _favoriteStatusCache = null!;

    public bool IsFavorite => _favoriteSoundToggle.IsFavorite;

    /// <summary>
    /// The false is a mere start value: OnInitialized replaces it with what the cache knows.
    /// </summary>
    public void Initialize(IPlayableMusic sound) => Initialize(new SoundItemModel(sound.Unwrap(), isFavorite: false));

    protected override void OnCreated()
    {
        _favoriteSoundToggle.AddedToFavorites += (type, id) => _favoriteStatusCache.AddOrUpdate(type, id, true);
        _favoriteSoundToggle.RemovedFormFavorites += (type, id) => _favoriteStatusCache.AddOrUpdate(type, id, false);
    }

    protected override void OnInitialized()
    {
        // The record's own flag has to enter the cache before the cache is read, and the toggle
        // takes its first state from the model, so it comes after both.
        _favoriteStatusCache.AddToCacheIfNeeded(ContextData!.Sound);
        ContextData.IsFavorite = _favoriteStatusCache.IsFavorite(ContextData.Sound);
        _favoriteSoundToggle.Initialize(ContextData);
        _favoriteStatusCache.SoundFavoriteStatusChanged += OnSoundFavoriteStatusChanged;
    }

    protected override void BeforeCleanup()
    {
        // Otherwise a reused row would be subscribed twice, and the cache would keep a discarded
        // one alive.
        if (IsInitialized) _favoriteStatusCache.SoundFavoriteStatusChanged -= OnSoundFavoriteStatusChanged;
    }

    private void OnSoundFavoriteStatusChanged(SoundFavoriteStatusChangedEventArgs args)
    {
        if (ContextData?.Sound.GetKey() != new SoundKey(args.Type, args.Id)) return;

        _favoriteSoundToggle.SetWithoutNotify(args.IsFavorite);
        ContextData.IsFavorite = args.IsFavorite;
    }
}
