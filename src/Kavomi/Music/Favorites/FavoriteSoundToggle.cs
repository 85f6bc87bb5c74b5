/*
 * Carries a flip of the toggle to the server and to all that keeps the flag. ToggleFavoriteSound
 * hands OptimisticToggles a request, a lookup for the real state and Take, which writes a state
 * into the model, the catalogue and, if the row still shows the sound, the toggle. Take also
 * raises the events through which other rows and the list of favourites follow. The closures share
 * one entry, the server's record of the favourite.
 */
using Common;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Adds a sound to the user's favourites, or takes it out, without waiting for the server.</summary>
public sealed class FavoriteSoundToggle : BaseContextDataView<SoundItemModel>
{
    private const int TAKE = 200;
    private const string SOUND_ADDED_TO_FAVORITES_POPUP_DISPLAYED_ONCE_ID = "SoundAddedToFavoritesPopupDisplayedOnce";

    [Expected] private Toggle _toggle = null!;

    [Inject] private IMusicRavura _ravura = null!;
    [Inject] private IMetadataProvider _catalogue = null!;
    [Inject] private OptimisticToggles _switches = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    public event Action<SoundType, long>? AddedToFavorites;

    public event Action<SoundType, long>? RemovedFormFavorites;

    public bool IsFavorite => _toggle.IsOn;

    /// <summary>
    /// Moves the toggle without raising OnValueChanged, so that binding a row or following another
    /// one sends no request.
    /// </summary>
    public void SetWithoutNotify(bool isOn) => _toggle.SetIsOnWithoutNotify(isOn);

    protected override void OnCreated() => _toggle.OnValueChanged += ToggleFavoriteSound;

    protected override void OnInitialized() => SetWithoutNotify(ContextData!.IsFavorite);

    private void ToggleFavoriteSound(bool isOn)
    {
        // The row may show another sound by the time the server answers.
        if (ContextData is not { } model) return;

        var key = model.Sound.GetKey();
        // Filled by the answer to an added favourite or, failing that, by the lookup, whose reader
        // both stores the entry it finds and reports whether there was one. Take posts it, so it
        // must be set before Take runs for a favourite that the list is to receive.
        FavouriteMusicInfo? entry = null;
        _switches.Send(key, isOn, Send, () => FindAmongFavorites(key), answer => (entry = Find(answer, key)) is not null, Take);

        async Task<Result> Send()
        {
            var result = isOn ? await _ravura.AddSoundToFavouriteList(key.Type, key.Id)
                : await _ravura.RemoveSoundFromFavouriteList(key.Type, key.Id);
            // Null when the result carries no favourite; Take then posts no
            // SoundAddedToFavoritesEvent.
            entry = (result as Result<FavouriteMusicInfo>)?.Model;
            _snackBarHelper.ShowIfFailed(
                result, $"[{nameof(FavoriteSoundToggle)}] Failed to change the favorites # ", _localization.FavoriteFailedMessage);
            return result;
        }

        void Take(bool isFavorite)
        {
            // A reused row keeps the state of its new sound, while the model and the catalogue
            // below are still brought up to date for the old one.
            if (IsShowing(model)) SetWithoutNotify(isFavorite);
            model.IsFavorite = isFavorite;
            UpdateCatalogue(key, isFavorite);
            if (isFavorite && entry is not null) EventBus<SoundAddedToFavoritesEvent>.Post(new SoundAddedToFavoritesEvent(entry));
            (isFavorite ? AddedToFavorites : RemovedFormFavorites)?.Invoke(key.Type, key.Id);
            // The state can differ from the one asked for, as when a change is taken back. A
            // message of success would then be wrong.
            if (isFavorite == isOn) ShowMessage(isOn);
        }
    }

    /// <summary>The page of the favourites that has the sound, or the last one.</summary>
    private async Task<ArrayResult<FavouriteMusicInfo>> FindAmongFavorites(SoundKey key)
    {
        // With 450 favourites the offsets are 0, 200 and 400, and the third page, of 50, ends the
        // search. With exactly 400 it takes an empty third page to end it. A failed page is
        // returned as it is, so that the caller does not take it for a missing sound.
        for (var skip = 0; ; skip += TAKE)
        {
            var page = await _ravura.GetFavouriteSoundList(TAKE, skip, commercialOnly: false);
            if (!page.IsSuccess || page.Models!.Length < TAKE || Find(page, key) is not null) return page;
        }
    }

    private static FavouriteMusicInfo? Find(ArrayResult<FavouriteMusicInfo> page, SoundKey key) =>
        Array.Find(page.Models ?? [], entry => entry.GetKey() == key);

    /// <summary>The catalogue is fetched only at the login, and the next music page believes its flags.</summary>
    private void UpdateCatalogue(SoundKey key, bool isFavorite) =>
        _catalogue.AllSongs.FirstOrDefault(song => song.GetKey() == key)?.IsFavorite = isFavorite;

    private void ShowMessage(bool isAdded)
    {
        // The first sound added brings up the popup instead of the snack bar. Removals leave the
        // flag alone, so they do not use up that one showing.
        var displayedOnceFlag = new PreferenceBooleanFlag(SOUND_ADDED_TO_FAVORITES_POPUP_DISPLAYED_ONCE_ID);
        if (!isAdded || displayedOnceFlag.IsSet())
        {
            _snackBarHelper.ShowSuccessDarkSnackBar(isAdded ? _localization.FavoriteAddedMessage : _localization.FavoriteRemovedMessage);
            return;
        }

        displayedOnceFlag.Set(true);
        _popupManager.ShowPopup(new DialogPopupConfiguration { PopupType = PopupType.SoundAddedToFavorites });
    }
}
