using System.Globalization;
using Engine.Device;
using Engine.Files;
using Newtonsoft.Json;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>A country and what is dialled before its numbers.</summary>
public sealed record CountryCode(string Name, string IsoCode2, string IsoCode3, int DialCode);

/// <summary>Knows the dial codes of the world, finds the user's own country and lets them choose another.</summary>
public sealed class CountryCodeProvider
{
    private const string COUNTRY_CODES_PATH = "CountryCodes";
    private const string FALLBACK_DEFAULT_COUNTRY_CODE = "GB";

    private readonly CountryCode[] _countryCodes =
        Translate(JsonConvert.DeserializeObject<CountryCode[]>(Resources.Load<TextAsset>(COUNTRY_CODES_PATH).Text)!);

    /// <summary>Told with the dial code.</summary>
    public event Action<int>? CountryCodeChanged;

    public IReadOnlyList<CountryCode> CountryCodes => _countryCodes;

    public CountryCode DefaultCountryCode =>
        GetCountryCodeInfo(DeviceInfo.Current.CountryCode) ?? GetCountryCodeInfo(FALLBACK_DEFAULT_COUNTRY_CODE)!;

    public CountryCode? SelectedCode { get; private set; }

    /// <param name="code">Two letters or three, in any case.</param>
    public CountryCode? GetCountryCodeInfo(string code) => Array.Find(
        _countryCodes,
        country => code.Equals(code.Length == 3 ? country.IsoCode3 : country.IsoCode2, StringComparison.OrdinalIgnoreCase));

    public void ShowPicker(PopupManager popupManager)
    {
        SelectedCode ??= DefaultCountryCode;
        popupManager.ShowPopup(new CountryCodePickerPopupConfiguration(_countryCodes, SelectedCode, OnClosed), onTop: true);
    }

    public void HidePicker(PopupManager popupManager) => popupManager.ClosePopupByType(PopupType.CountryCode);

    /// <summary>The list is in English; the system knows the names in other languages.</summary>
    private static CountryCode[] Translate(CountryCode[] countries)
    {
        if (Terms.Current.Language == TextTable.ENGLISH) return countries;

        var language = DeviceInfo.Current.Language;
        return
        [
            .. countries.Select(country => country with { Name = NameIn(language, country.IsoCode2) })
                .OrderBy(country => country.Name, StringComparer.Create(language, ignoreCase: false)),
        ];
    }

    private static string NameIn(CultureInfo language, string country) =>
        new RegionInfo($"{language.TwoLetterISOLanguageName}-{country}").NativeName;

    private void OnClosed(object? result)
    {
        if (result is not CountryCode chosen) return;

        SelectedCode = chosen;
        CountryCodeChanged?.Invoke(chosen.DialCode);
    }
}
