/*
 * Turns a tap on a row of the favourites into a SongSelectedEvent. Initializing the row makes an
 * adapter for its entry; the first tap fetches the full record through it, and once that has come,
 * later taps post it at once. Cleaning up drops the adapter, which is also how Select learns after
 * a wait that the row has moved on.
 */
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

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _favoriteSoundToggleHandler.Initialize(ContextData!);
        _selectionLook.Initialize(ContextData!.Sound);
        _favoriteSoundAdapter = new FavoriteSoundAdapter(_ravura, (FavouriteMusicInfo)ContextData.Sound);
    }

    protected override void BeforeCleanup()
    {
        // Cancels a fetch that is under way. With the field null, a Select that resumes later no
        // longer finds its own adapter and ends without an event or a message.
        _favoriteSoundAdapter?.Dispose();
        _favoriteSoundAdapter = null;
        _button.ForgetWork();
    }

    protected override void OnUIInteracted() => _button.Run(Select);

    private async Task Select()
    {
        if (_favoriteSoundAdapter is not { } adapter) return;

        if (adapter.TargetSound is null)
        {
            var selected = _songSelectionController.SelectedSong;
            await adapter.GetTargetSoundAsync();
            // The selection was noted before the wait: if it has changed meanwhile, this late
            // answer must not replace the newer choice.
            var wasAnotherQuicker = selected != _songSelectionController.SelectedSong;
            if (adapter != _favoriteSoundAdapter || wasAnotherQuicker) return;
        }

        if (adapter.TargetSound is { } sound) EventBus<SongSelectedEvent>.Post(new SongSelectedEvent(sound));
        else _snackBarHelper.ShowFailSnackBar(_localization.PlaybackFailedMessage);
    }
}
