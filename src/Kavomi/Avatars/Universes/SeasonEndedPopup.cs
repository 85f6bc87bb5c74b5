using Common;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Tells a user whose characters can no longer be used to make a new one. Only its button's action can close it.</summary>
public sealed class SeasonEndedPopup : InformationPopup<SeasonEndedPopupConfiguration>
{
    [Expected] private Button _button = null!;
    [Expected] private Label _buttonText = null!;
    [Expected] private ImageByKeyLoader _imageByKeyLoader = null!;

    protected override void OnCreated()
    {
        _button.OnClick += () => Config?.OnButtonClick?.Invoke();
        _imageByKeyLoader.LoadImageAsync(Constants.FileKeys.CREATE_KAVOMI_CHARACTER_POPUP);
    }

    protected override void OnConfigure(SeasonEndedPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _buttonText.SetTextOrTerm(configuration.ButtonText);
    }
}
