/*
 * Wraps the country picker in a popup. The configuration carries the list, the country to start
 * from and the callback for the result, and Show passes the first two to the picker.
 */
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class CountryCodePickerPopupConfiguration(
    CountryCode[] countryCodes, CountryCode startingCountryCode, Action<object?> onClose)
    : PopupConfiguration(PopupType.CountryCode, onClose, null)
{
    public CountryCode[] CountryCodes => countryCodes;

    public CountryCode StartingCountryCode => startingCountryCode;
}

/// <summary>Lets the user choose a country, which is its result; null when they keep the one they had.</summary>
public sealed class CountryCodePickerPopup : BasePopup<CountryCodePickerPopupConfiguration>
{
    [Expected] private CountryCodePicker _codePicker = null!;

    public override void Show()
    {
        base.Show();
        // Done at each showing, so the wheel starts at the given country and not where it was
        // left.
        _codePicker.Initialize(Config!.CountryCodes, Config.StartingCountryCode);
    }

    protected override void OnCreated()
    {
        // The chosen country goes to Hide as the popup's result, while cancelling passes none.
        _codePicker.OnCountrySelected += Hide;
        _codePicker.OnSelectionCanceled += Hide;
    }

    protected override void OnConfigure(CountryCodePickerPopupConfiguration configuration) { }
}
