using Common;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Adds a sound to the user's favourites on the server, or takes it out.</summary>
public sealed class FavoriteSoundToggle : BaseContextDataView<SoundItemModel>
{
    private const string SOUND_ADDED_TO_FAVORITES_POPUP_DISPLAYED_ONCE_ID = "SoundAddedToFavoritesPopupDisplayedOnce";

    [Expected] private Toggle _toggle = null!;

    [Inject] private IMusicRavura _ravura = null!;
    [Inject] private IMetadataProvider _catalogue = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    public event Action<SoundType, long>? AddedToFavorites;

    public event Action<SoundType, long>? RemovedFormFavorites;

    public bool IsFavorite => _toggle.IsOn;

    public void SetWithoutNotify(bool isOn) => _toggle.SetIsOnWithoutNotify(isOn);

    protected override void OnCreated() => _toggle.OnValueChanged += ToggleFavoriteSound;

    protected override void OnInitialized() => SetWithoutNotify(ContextData!.IsFavorite);

    private async void ToggleFavoriteSound(bool isOn)
    {
        // The row may show another sound by the time the server answers.
        if (ContextData is not { } model) return;

        _toggle.Interactable = false;
        try
        {
            var key = model.Sound.GetKey();
            if (!await (isOn ? Add(key) : Remove(key)))
            {
                if (ContextData == model && _toggle != null) SetWithoutNotify(model.IsFavorite);
                _snackBarHelper.ShowFailSnackBar(_localization.FavoriteFailedMessage);
                return;
            }

            model.IsFavorite = isOn;
            UpdateCatalogue(key, isOn);
            ShowMessage(isOn);
        }
        finally
        {
            if (_toggle != null) _toggle.Interactable = true;
        }
    }

    private async Task<bool> Add(SoundKey key)
    {
        var result = await _ravura.AddSoundToFavouriteList(key.Type, key.Id);
        if (!result.IsSuccess)
        {
            Log.Error($"[{nameof(FavoriteSoundToggle)}] Failed to add sound to favorites # {result.ErrorMessage}");
            return false;
        }

        EventBus<SoundAddedToFavoritesEvent>.Post(new SoundAddedToFavoritesEvent(result.Model));
        AddedToFavorites?.Invoke(key.Type, key.Id);
        return true;
    }

    private async Task<bool> Remove(SoundKey key)
    {
        var result = await _ravura.RemoveSoundFromFavouriteList(key.Type, key.Id);
        if (result.IsSuccess) RemovedFormFavorites?.Invoke(key.Type, key.Id);
        return result.IsSuccess;
    }

    /// <summary>The catalogue is fetched only at the login, and the next music page believes its flags.</summary>
    private void UpdateCatalogue(SoundKey key, bool isFavorite) =>
        _catalogue.AllSongs.FirstOrDefault(song => song.GetKey() == key)?.IsFavorite = isFavorite;

    private void ShowMessage(bool isAdded)
    {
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
