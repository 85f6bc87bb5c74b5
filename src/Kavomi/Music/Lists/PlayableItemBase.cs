/*
 * Binds a row of the music page to its item model: the texts, selection marks, favourite toggle
 * and optional cover are filled from ContextData on initialization. A tap goes to the model's
 * TogglePlay, which only posts an event, so the row does not change its own look.
 * SoundSelectionLook repaints the marks when SongSelectionController reports a change. The sealed
 * rows fix the model type, and two of them bind one more control to data that the shared model
 * lacks.
 */
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A sound in a list of the music page. A tap plays or stops it.</summary>
public abstract class PlayableItemBase<TModel> : BaseContextDataButton<TModel> where TModel : PlayableItemModel
{
    [Expected] private SoundInfoPanel _soundInfoPanel = null!;
    [Expected] private SoundSelectionLook _selectionLook = null!;
    [Expected] private FavoriteSoundToggleHandler _favoriteSoundToggleHandler = null!;

    /// <summary>Left out where the template has a picture of its own.</summary>
    [Optional] private SoundThumbnail? _soundThumbnail;

    protected override void OnInitialized()
    {
        var model = ContextData!;
        _soundInfoPanel.Show(model.Title, model.ArtistName, model.Music);
        _selectionLook.Initialize(model.Music);
        _favoriteSoundToggleHandler.Initialize(model.Music);
        // A row that is bound again to the sound it already shows keeps its cover, so the
        // thumbnail is not initialized twice.
        if (_soundThumbnail != null && !model.Music.IsSameSound(_soundThumbnail.ContextData)) _soundThumbnail.Initialize(model.Music);
    }

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        ContextData?.TogglePlay();
    }
}

public sealed class SongItem : PlayableItemBase<PlayableSongModel>;

public sealed class TrendingUserSoundItem : PlayableItemBase<PlayableTrendingUserSoundModel>;

public sealed class TrackItem : PlayableItemBase<PlayableTrackModel>
{
    [Expected] private SceneObject _explicitContentIcon = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _explicitContentIcon.SetActive(ContextData!.TrackInfo.ExplicitContent);
    }
}

public sealed class UserSoundItem : PlayableItemBase<PlayableUserSoundModel>
{
    [Expected] private OpenUserSoundSettingsButton _openSoundSettingsButton = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _openSoundSettingsButton.Initialize(ContextData!.UserSoundFullInfo);
    }
}
