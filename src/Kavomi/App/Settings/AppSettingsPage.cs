/*
 * Shows the main settings and leads on to the other settings pages, to outside links and to
 * logging out. OnInit attaches the handlers, while OnDisplayStart reads the values to show, so
 * changes made elsewhere appear at the next display. Clearing the cache and displaying the page
 * both end in RefreshCacheSize, which measures in the background and fills in the label later.
 * AskToLogOut reaches LogOut directly or through a dialog, and OnLoggedOut then leaves for the
 * onboarding page.
 */
using System.Globalization;
using Common;
using Engine.Device;
using Extensions;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.Sound;
using Navigation.Args;
using Navigation.Core;
using Ravura.Http;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.AppSettingsPage;

/// <summary>Where everything begins that the user can set, and where he leaves.</summary>
public sealed class AppSettingsPage : AnimatedGenericPage<AppSettingsPageArgs>
{
    private const string CACHE_SIZE_FORMAT_STRING = "{0:0.##}";
    private const float STEP = 1024f;

    /// <summary>
    /// Target width of a build line, in the unit that GetPreferredSize measures; FillWithDots pads
    /// up to it.
    /// </summary>
    private const float BUILD_LINE_WIDTH = 950f;

    private static readonly string[] UNITS = ["bytes", "KB", "MB", "GB"];
    /// <summary>
    /// The position in this array is the value the dropdown reports: 1 turns on keys, 2 prefixes
    /// and 0 neither, so OnInit and OnDisplayStart must change along with the order.
    /// </summary>
    private static readonly string[] LOCALIZATION_TESTS = ["Default", "Display keys", "Display prefixes"];

    [Expected] private ScrollView _scrollView = null!;
    [Expected] private Button _clearCacheButton = null!;
    [Expected] private Label _cacheSize = null!;
    [Expected] private Toggle _haptics = null!;
    [Expected] private Toggle _buttonSounds = null!;
    [Expected] private SceneObject _rateApp = null!;
    [Expected] private SceneObject _localizationTest = null!;
    [Expected] private RichTextDropdown _localizationTestDropdown = null!;
    [Expected] private Label _buildInformation = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private UncompressedBundlesManager _uncompressedBundlesManager = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SettingsLocalization _localization = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SoundManager _soundManager = null!;

    private readonly LatestAttempt _sizing = new();

    public override PageId Id => PageId.AppSettings;

    /// <summary>1,025 bytes are the first to be written in KB, and so on.</summary>
    public static string FormatSize(float bytes)
    {
        var unit = 0;
        // Exactly 1,024 bytes stay bytes, whereas 1,572,864 become 1,536 KB and then 1.5 MB. The
        // last unit ends the loop whatever the size, so 2,048 GB stay GB.
        while (bytes > STEP && unit < UNITS.Length - 1)
        {
            bytes /= STEP;
            unit++;
        }

        return string.Format(CultureInfo.CurrentCulture, CACHE_SIZE_FORMAT_STRING, bytes) + " " + UNITS[unit];
    }

    public void OpenEditProfile() => OpenOnTop(new EditProfilePageArgs());

    public void OpenManageAccount() => OpenOnTop(new ManageAccountPageArgs());

    public void OpenPrivacy() => OpenOnTop(new PrivacySettingsPageArgs());

    public void OpenAdvanced() => OpenOnTop(new AdvancedSettingsPageArgs());

    public void OpenSupport() => Browser.Current.Open(OutsideLinks.Current.Discord);

    public void OpenFaq() => Browser.Current.Open(OutsideLinks.Current.Faq);

    public void OpenTermsOfUse() => Browser.Current.Open(OutsideLinks.Current.TermsOfUse);

    public void OpenPrivacyPolicy() => Browser.Current.Open(OutsideLinks.Current.PrivacyPolicy);

    public void OpenOpenSource() => Browser.Current.Open(OutsideLinks.Current.OpenSource);

    public void OpenMusicPartner() => Browser.Current.Open(OutsideLinks.Current.MusicSubscription);

    public void RateApp() => _popupManager.PushPopupToQueue(new RateAppPopupConfiguration());

    /// <summary>Who has no way to log in would lose his account with a single tap.</summary>
    public void AskToLogOut()
    {
        // A tap during a page change is dropped, so that no logout starts while the manager is
        // already moving.
        if (Manager.IsChangingPage) return;

        if (_localUser.HasSetupCredentials)
        {
            LogOut();
            return;
        }

        _popupManager.ShowPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = _localization.LogOutPopupTitle,
            Description = _localization.LogOutPopupDesc,
            YesButtonText = _localization.LogOutPopupConfirm,
            YesButtonSetTextColorRed = true,
            OnYes = LogOut,
            NoButtonText = _localization.LogOutPopupCancel,
        });
    }

    protected override void OnInit(PageManager pageManager)
    {
        _clearCacheButton.OnClick += () => _clearCacheButton.Run(ClearCache);
        _haptics.OnValueChanged += isOn => AppSettings.HapticsEnabled = isOn;
        _buttonSounds.OnValueChanged += OnButtonSoundToggleValueChanged;
        _localizationTestDropdown.Options = [.. LOCALIZATION_TESTS];
        _localizationTestDropdown.OnValueChanged += test =>
            (Terms.Current.DisplayKeys, Terms.Current.DisplayPrefixes) = (test == 1, test == 2);
    }

    protected override void OnDisplayStart(AppSettingsPageArgs args)
    {
        // Coming back from another page keeps the scroll position; a fresh visit starts at the
        // beginning.
        if (!args.Backed) _scrollView.Position = default;
        _haptics.SetIsOnWithoutNotify(AppSettings.HapticsEnabled);
        // Set without notifying, because the handler would set the channel again and play the
        // click each time the page appears.
        _buttonSounds.SetIsOnWithoutNotify(!_soundManager.IsChannelMuted(MixerChannel.Button));
        _rateApp.SetActive(_localUser.IsEmployee || _ravura.Profile is { IsQA: true });
        _localizationTest.SetActive(_localUser.IsEmployee);
        _localizationTestDropdown.SetValueWithoutNotify(Terms.Current.DisplayKeys ? 1 : Terms.Current.DisplayPrefixes ? 2 : 0);
        _buildInformation.Text = string.Join('\n',
            FillWithDots(_localization.EnvironmentLabel, $"{_ravura.Environment}"),
            FillWithDots(_localization.VersionLabel, RavuraVersion.OfThisApp),
            FillWithDots(_localization.BuildNumberLabel, RuntimeBuildInfo.BuildNumber));
        RefreshCacheSize();
        base.OnDisplayStart(args);
    }

    private async Task ClearCache()
    {
        var result = await _ravura.ClearCacheWithoutKeyFileStorage();
        // Temporary files and uncompressed bundles go only after the first clearing has succeeded;
        // after a failure they stay. The size is measured again either way.
        if (result.IsSuccess)
        {
            _ravura.DeleteTempFiles();
            _uncompressedBundlesManager.CleanCache();
        }

        _popupManager.ShowPopup(result.IsSuccess
            ? new InformationMessageConfiguration { PopupType = PopupType.Success, Title = _localization.CacheCleared }
            : new InformationPopupConfiguration { PopupType = PopupType.Fail, Description = _localization.CacheNotCleared });
        RefreshCacheSize();
    }

    private void LogOut() =>
        _userAccountManager.Logout(OnLoggedOut, reason =>
        {
            Log.Warning("Logging out has failed: " + reason);
            _popupManager.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.Fail, Description = _localization.LogOutFailed });
        });

    private void OnButtonSoundToggleValueChanged(bool isOn)
    {
        // The channel is unmuted before the sample is played on it; in the reverse order the sound
        // would start on a muted channel.
        _soundManager.MuteChannel(!isOn, MixerChannel.Button);
        if (isOn) _soundManager.Play(SoundType.Button1, MixerChannel.Button);
    }

    /// <summary>So that all values end below each other.</summary>
    private string FillWithDots(string label, string value)
    {
        // The measured text holds the one space that the finished line has too. If it takes 350 of
        // the 950 and a dot takes 6, the remaining 600 give 100 dots. A fraction is cut off, and
        // text wider than the line gives 0, as a negative count would make the string constructor
        // throw.
        var room = BUILD_LINE_WIDTH - _buildInformation.GetPreferredSize($"{label} {value}").X;
        var dots = new string('.', Math.Max(0, (int)(room / _buildInformation.GetPreferredSize(".").X)));
        return $"{label}<color=line>{dots}</color> {value}";
    }

    private async void RefreshCacheSize()
    {
        var token = _sizing.Begin();
        // Both parts are added in KB: 500 KB and 1.5 MB, which is 1,536 KB, make 2,036 KB.
        // Multiplied by 1,024 once more, they reach FormatSize as bytes and are written as 1.99
        // MB.
        var kilobytes = await _ravura.GetClearableSizeKb() + (long)(_uncompressedBundlesManager.GetStorageUseMbs() * STEP);
        // By the time the sizes are known the page may be gone or the token cancelled; the label
        // is then left alone.
        if (!IsDestroyed && !token.IsCancellationRequested) _cacheSize.Text = FormatSize(kilobytes * STEP);
    }

    private void OnLoggedOut()
    {
        _uncompressedBundlesManager.CleanCache();
        // This page is kept out of the history, so that going back does not lead to the settings
        // of a user who has logged out.
        Manager.MoveNext(new OnBoardingPageArgs(), savePrevPageToHistory: false);
    }
}
