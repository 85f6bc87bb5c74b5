/*
 * Pages through the favourites by offset and turns the entries into rows. A sound added elsewhere
 * on the page is put on top by TryInsertFirst, which keeps the entries and their row models in the
 * same order.
 */
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The user's favourites, newest first.</summary>
public sealed class FavoriteSoundsListModel(IMusicRavura favouriteMusicService, bool premiumEnabled, bool commercialOnly)
    : SoundsListModelBase<FavouriteMusicInfo, UsedSoundItemModel>
{
    protected override int DefaultPageSize => 10;

    public bool TryInsertFirst(FavouriteMusicInfo? entry)
    {
        // A sound that was removed and added again still has its entry, so it gets no second row.
        if (entry is null || Models.Exists(entry.IsSameSound)) return false;

        Models.Insert(0, entry);
        ItemModels.Insert(0, ToItemModel(entry));
        return true;
    }

    protected override async Task<FavouriteMusicInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // Removed ones keep their rows, but the server counts them no more.
        var stillFavorite = Models.Count - ItemModels.Count(item => !item.IsFavorite);
        // With 20 entries loaded and 3 of them removed since, 17 still count and the offset is 16:
        // the page starts at the last one known. Counting all 20 would skip entries never seen.
        var result = await favouriteMusicService.GetFavouriteSoundList(takeNext, Math.Max(stillFavorite - 1, 0), commercialOnly, token);
        return Read(result, "favorite sounds");
    }

    /// <summary>Each kind of sound counts its ids by itself.</summary>
    protected override object KeyOf(FavouriteMusicInfo entry) => (entry.Type, entry.Id);

    protected override bool IsShown(FavouriteMusicInfo entry) =>
        (premiumEnabled || entry.Type != SoundType.ExternalSong) && !ItemModels.Exists(item => item.Sound.IsSameSound(entry));

    protected override UsedSoundItemModel ToItemModel(FavouriteMusicInfo entry) => new(entry, isFavorite: true, entry.UsageCount);
}
