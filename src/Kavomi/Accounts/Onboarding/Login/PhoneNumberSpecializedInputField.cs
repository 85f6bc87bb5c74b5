using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace UIManaging.Common.InputFields;

/// <summary>A local number, with a button before it that shows the country's dial code and lets the user choose another.</summary>
public sealed class PhoneNumberSpecializedInputField : SpecializedInputFieldBase
{
    [Expected] private Button _countryCodeButton = null!;
    [Expected] private Label _countryCodeText = null!;

    [Inject] private PopupManager _popupManager = null!;

    private CountryCodeProvider? _countries;

    public override SpecializationType Type => SpecializationType.PhoneNumber;

    public override bool OpenKeyboardOnDisplay => true;

    private CountryCodeProvider Countries => _countries ??= new CountryCodeProvider();

    public override string ApplyTextAlterations() => _countryCodeText.Text + InputField.Text;

    /// <summary>The dial code that the text begins with goes onto the button, so that the whole number stays what it was.</summary>
    protected override void SetInitialText(string text)
    {
        var named = Countries.CountryCodes.FirstOrDefault(country => text.StartsWith($"+{country.DialCode}", StringComparison.Ordinal));
        ShowDialCode((named ?? Countries.SelectedCode ?? Countries.DefaultCountryCode).DialCode);
        SetText(named is null ? text : text[_countryCodeText.Text.Length..]);
    }

    protected override void OnCreated() => _countryCodeButton.OnClick += () => Countries.ShowPicker(_popupManager);

    protected override void OnEnabled() => Countries.CountryCodeChanged += ShowDialCode;

    protected override void OnDisabled() => Countries.CountryCodeChanged -= ShowDialCode;

    private void ShowDialCode(int dialCode) => _countryCodeText.Text = $"+{dialCode}";
}
