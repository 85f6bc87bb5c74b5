using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A favourite in the music page. A tap fetches its full record, and selects and plays that.</summary>
public sealed class FavoriteSoundItem : SoundItemBase<UsedSoundItemModel>
{
    [Expected] private FavoriteSoundToggleHandler _favoriteSoundToggleHandler = null!;
    [Expected] private SoundSelectionLook _selectionLook = null!;

    [Inject] private IMusicRavura _ravura = null!;
    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    private FavoriteSoundAdapter? _favoriteSoundAdapter;
    private bool _isFetching;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _favoriteSoundToggleHandler.Initialize(ContextData!);
        _selectionLook.Initialize(ContextData!.Sound);
        _favoriteSoundAdapter = new FavoriteSoundAdapter(_ravura, (FavouriteMusicInfo)ContextData.Sound);
    }

    protected override void BeforeCleanup()
    {
        _favoriteSoundAdapter?.Dispose();
        (_favoriteSoundAdapter, _isFetching) = (null, false);
    }

    protected override async void OnUIInteracted()
    {
        if (_isFetching || _favoriteSoundAdapter is not { } adapter) return;

        if (adapter.TargetSound is null)
        {
            var selected = _songSelectionController.SelectedSong;
            _isFetching = true;
            await adapter.GetTargetSoundAsync();
            if (adapter != _favoriteSoundAdapter) return;

            _isFetching = false;
            if (selected != _songSelectionController.SelectedSong) return; // another row was quicker
        }

        if (adapter.TargetSound is { } sound) EventBus<SongSelectedEvent>.Post(new SongSelectedEvent(sound));
        else _snackBarHelper.ShowFailSnackBar(_localization.PlaybackFailedMessage);
    }
}
