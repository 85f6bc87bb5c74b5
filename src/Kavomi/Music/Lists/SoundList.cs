using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Sounds below each other.</summary>
public abstract class SoundList<TItem, TModel> : BaseRecyclingScrollerView<TItem, TModel> where TItem : BaseContextDataView<TModel>
{
    /// <summary>Shows what has changed in the model. A user who has scrolled keeps looking at the same rows.</summary>
    public void Reload(int addedAtTop = 0)
    {
        var position = Scroller.ScrollPosition;
        Initialize(ContextData!);
        if (position > 0) Scroller.ScrollPosition = position + addedAtTop * GetCellViewSize(Scroller, 0);
    }
}

public sealed class SongList : SoundList<SongItem, PlayableSongModel>;

public sealed class TrackList : SoundList<TrackItem, PlayableTrackModel>;

public sealed class UserSoundsList : SoundList<UserSoundItem, PlayableUserSoundModel>;

public sealed class TrendingUserSoundsList : SoundList<TrendingUserSoundItem, PlayableTrendingUserSoundModel>;
