/*
 * Binds a new list model to the list at each initialization and listens for sounds that become
 * favourites while the view is open. Such a sound goes to the top of the model first, and then the
 * list is reloaded.
 */
namespace UIManaging.Pages.MusicSelection;

/// <summary>The favourites inside the music page. Each visit reads them anew.</summary>
public sealed class FavoritesCategoryView : MusicViewBase<MusicViewModel>
{
    [Expected] private FavoriteSoundsList _favoriteSoundsList = null!;

    [Inject] private IMusicRavura _favouriteMusicService = null!;
    [Inject] private MusicLicenseManager _musicLicenseManager = null!;

    private FavoriteSoundsListModel? _listModel;

    protected override string Title => Localization.FavoritesCategoryHeader;

    protected override void OnInitialized(MusicViewModel model)
    {
        _listModel = new FavoriteSoundsListModel(
            _favouriteMusicService, _musicLicenseManager.PremiumSoundsEnabled, _musicLicenseManager.IsCommercialOnly);
        _favoriteSoundsList.Initialize(_listModel);
        // Comes after the model is made, because OnSoundAdded relies on it being there.
        EventBus<SoundAddedToFavoritesEvent>.Subscribe(OnSoundAdded);
    }

    protected override void OnCleanUp()
    {
        // From here on an added sound can no longer reach a list that is being cleaned up.
        EventBus<SoundAddedToFavoritesEvent>.Unsubscribe(OnSoundAdded);
        _favoriteSoundsList.CleanUp();
        _listModel?.Reset();
    }

    private void OnSoundAdded(SoundAddedToFavoritesEvent added)
    {
        // The list is told of one new row at the top; a sound that is already listed causes no
        // reload.
        if (_listModel!.TryInsertFirst(added.FavoriteSound)) _favoriteSoundsList.Reload(addedAtTop: 1);
    }
}

public sealed class FavoriteSoundsList : SoundList<FavoriteSoundItem, UsedSoundItemModel>;
