using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A sound, and whether it is one of the user's favourites.</summary>
public class SoundItemModel(IPlayableMusic sound, bool isFavorite)
{
    public event Action<bool>? FavoriteStateChanged;

    public IPlayableMusic Sound => sound;

    public bool IsFavorite
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            FavoriteStateChanged?.Invoke(value);
        }
    } = isFavorite;
}

/// <summary>The same with the number of videos that use the sound.</summary>
public sealed class UsedSoundItemModel(IPlayableMusic sound, bool isFavorite, int usageCount) : SoundItemModel(sound, isFavorite)
{
    public int UsageCount => usageCount;
}
