using System.Globalization;
using Extensions;
using Modules.Amplitude;
using Modules.SignUp;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common.ScrollSelector;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnBoardingScrollSelectorPageArgs : OnBoardingBasePageArgs
{
    public override PageId TargetPage => PageId.OnBoardingScrollSelectorPage;

    /// <summary>Set by the page, for the flow to call when the answer could not be stored.</summary>
    public Action? MoveNextFailed { get; set; }
}

/// <summary>Asks for month and year of birth, and lets nobody pass who is too young in their country.</summary>
public sealed class OnBoardingBirthdayPage : OnBoardingBasePage<OnBoardingScrollSelectorPageArgs>
{
    private const int MAX_AGE = 100;
    private const int DEFAULT_YEAR = 2010;

    [Expected] private Button _customiseButton = null!;
    [Expected] private ScrollSelectorView _monthScroller = null!;
    [Expected] private ScrollSelectorView _yearScroller = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private SignUpService _signUpService = null!;
    [Inject] private OnBoardingLocalization _texts = null!;
    [Inject] private DateTimeLocalization _dateTexts = null!;

    private int _firstYear;

    public override PageId Id => PageId.OnBoardingScrollSelectorPage;

    protected override void OnInit(PageManager pageManager)
    {
        base.OnInit(pageManager);
        _customiseButton.OnClick += OnCustomise;
    }

    protected override void OnDisplayStart(OnBoardingScrollSelectorPageArgs args)
    {
        base.OnDisplayStart(args);
        args.MoveNextFailed = OnFailed;
        _firstYear = Time.LocalNow.Year - MAX_AGE;
        var years = Enumerable.Range(_firstYear, MAX_AGE + 1).Select(year => year.ToString(CultureInfo.InvariantCulture));
        _monthScroller.Initialize(new ScrollSelectorModel(_dateTexts.Months, 0));
        _yearScroller.Initialize(new ScrollSelectorModel([.. years], DEFAULT_YEAR - _firstYear));
    }

    protected override async void OnContinueButtonClicked()
    {
        var args = OpenPageArgs;
        var (month, year) = (_monthScroller.SelectedIndex + 1, _firstYear + _yearScroller.SelectedIndex);
        IsBusy = true;
        if (_signUpService.CountryInfo is null) await _signUpService.Initialize();
        if (!IsShowing(args)) return;

        if (_signUpService.CountryInfo is not { } country) OnFailed();
        else if (FindObjection(month, year, country.AgeOfConsent) is { } objection) Refuse(objection);
        else args.RequestMoveNext?.Invoke(month, year);
    }

    /// <summary>Who tells only the month counts as born at its end.</summary>
    private string? FindObjection(int month, int year, int ageOfConsent)
    {
        var birthDate = new DateTime(year, month, DateTime.DaysInMonth(year, month), 23, 59, 59);
        if (birthDate > Time.UtcNow) return _texts.BirthdateFutureAgeMessage;

        return birthDate.Age().Years < ageOfConsent ? string.Format(_texts.BirthdateMinAgeMessage, ageOfConsent) : null;
    }

    private void Refuse(string objection)
    {
        _amplitudeManager.LogEvent("user_under_age_of_consent");
        _popupManagerHelper.ShowAlertPopup(objection);
        IsBusy = false;
    }

    private void OnFailed()
    {
        _snackBarHelper.ShowFailSnackBar(_texts.ConnectionFailed);
        IsBusy = false;
    }

    private void OnCustomise() => _popupManager.ShowPopup(new DataPrivacyOverlayConfiguration());
}
