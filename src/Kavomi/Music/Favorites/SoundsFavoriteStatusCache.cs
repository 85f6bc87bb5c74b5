/*
 * Holds the page's shared answer to whether a sound is a favourite, keyed by type and id.
 * InitializeAsync fills it from the server's list, records add their own flags as they are met,
 * and toggles write the user's changes. All of these end in AddOrUpdate, which tells the
 * subscribers.
 */
using Modules.Sound;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using SoundType = Ravura.Models.ClientServer.Assets.SoundType;

namespace UIManaging.Pages.MusicSelection;

public sealed record SoundFavoriteStatusChangedEventArgs(SoundType Type, long Id, bool IsFavorite);

/// <summary>Which sounds are favourites, for all rows of one music page.</summary>
public sealed class SoundsFavoriteStatusCache(IMusicRavura ravura, MusicLicenseValidator musicLicenseValidator)
{
    private const int TAKE = 200;

    private readonly Dictionary<SoundKey, bool> _cacheMap = [];

    public event Action<SoundFavoriteStatusChangedEventArgs>? SoundFavoriteStatusChanged;

    public bool IsInitialized { get; private set; }

    public async Task InitializeAsync(CancellationToken token = default)
    {
        await LoadAllModelsAsync(token);
        // Stays false after a cancellation. A failed load is logged and ends normally, so it still
        // counts as initialized.
        IsInitialized = !token.IsCancellationRequested;
    }

    /// <summary>
    /// Null and sounds not in the map count as no favourites.
    /// </summary>
    public bool IsFavorite(IPlayableMusic? sound) => sound is not null && _cacheMap.GetValueOrDefault(sound.GetKey());

    /// <summary>Believes a record's own flag, unless something newer is known.</summary>
    public void AddToCacheIfNeeded(IPlayableMusic? sound)
    {
        // An entry of the favourites is proof by its type alone; songs and user sounds must carry
        // the flag. Null matches none of these.
        var saysFavorite = sound?.Unwrap() is FavouriteMusicInfo or SongInfo { IsFavorite: true } or UserSoundFullInfo { IsFavorite: true };
        // A stored false also counts as known: a sound the user has just taken out is not brought
        // back by an older record that still says true.
        if (saysFavorite && sound!.GetKey() is var key && !_cacheMap.ContainsKey(key)) AddOrUpdate(key.Type, key.Id, true);
    }

    public void AddOrUpdate(SoundType type, long id, bool isFavorite)
    {
        // Stored before the event, so a subscriber that asks IsFavorite gets the new state.
        _cacheMap[new SoundKey(type, id)] = isFavorite;
        SoundFavoriteStatusChanged?.Invoke(new SoundFavoriteStatusChangedEventArgs(type, id, isFavorite));
    }

    private async Task LoadAllModelsAsync(CancellationToken token)
    {
        for (var skip = 0; ; skip += TAKE)
        {
            var result = await Persistently.Ask(
                () => ravura.GetFavouriteSoundList(TAKE, skip, commercialOnly: false, token), () => !token.IsCancellationRequested);
            if (result.IsError) Log.Error($"[{nameof(SoundsFavoriteStatusCache)}] Failed to get models # {result.ErrorMessage}");
            // A result that is neither a success nor an error ends the loading too, just without a
            // log entry. What earlier pages brought is kept.
            if (!result.IsSuccess || token.IsCancellationRequested) return;

            var page = result.Models ?? [];
            foreach (var entry in page.Where(IsNeeded)) AddToCacheIfNeeded(entry);
            // A page of fewer than 200 is the last; after exactly 200 entries an empty second page
            // ends the loop.
            if (page.Length < TAKE) return;
        }
    }

    /// <summary>Songs bring their flag along.</summary>
    private bool IsNeeded(FavouriteMusicInfo entry) =>
        entry.Type == SoundType.UserSound || (entry.Type == SoundType.ExternalSong && musicLicenseValidator.IsPremiumSoundsEnabled);
}
