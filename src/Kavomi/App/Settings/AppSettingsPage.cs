using System.Globalization;
using Common;
using Engine.Device;
using Extensions;
using Modules.AssetsManaging.UncompressedBundles;
using Navigation.Args;
using Navigation.Core;
using Ravura.Http;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.AppSettingsPage;

/// <summary>Where everything begins that the user can set, and where he leaves.</summary>
public sealed class AppSettingsPage : AnimatedGenericPage<AppSettingsPageArgs>
{
    private const string CACHE_SIZE_FORMAT_STRING = "{0:0.##}";
    private const float STEP = 1024f;

    private static readonly string[] UNITS = ["bytes", "KB", "MB", "GB"];

    [Expected] private ScrollView _scrollView = null!;
    [Expected] private Label _cacheSize = null!;
    [Expected] private Toggle _haptics = null!;
    [Expected] private Label _buildInformation = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private UncompressedBundlesManager _uncompressedBundlesManager = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SettingsLocalization _localization = null!;

    public override PageId Id => PageId.AppSettings;

    /// <summary>1,025 bytes are the first to be written in KB, and so on.</summary>
    public static string FormatSize(float bytes)
    {
        var unit = 0;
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

    public async void ClearCache()
    {
        var result = await _ravura.ClearCacheWithoutKeyFileStorage();
        if (result.IsSuccess)
        {
            _ravura.DeleteTempFiles();
            _uncompressedBundlesManager.CleanCache();
        }

        ShowPopup(result.IsSuccess
            ? new InformationMessageConfiguration { PopupType = PopupType.Success, Title = _localization.CacheCleared }
            : new InformationPopupConfiguration { PopupType = PopupType.Fail, Description = _localization.CacheNotCleared });
        RefreshCacheSize();
    }

    public void LogOut() => _userAccountManager.Logout(OnLoggedOut, reason => ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.Fail, Description = reason }));

    protected override void OnInit(PageManager pageManager) => _haptics.OnValueChanged += isOn => AppSettings.HapticsEnabled = isOn;

    protected override void OnDisplayStart(AppSettingsPageArgs args)
    {
        if (!args.Backed) _scrollView.Position = default;
        _haptics.SetIsOnWithoutNotify(AppSettings.HapticsEnabled);
        _buildInformation.Text = $"Environment: {_ravura.Environment}\nVersion: {RavuraVersion.OfThisApp}";
        RefreshCacheSize();
        base.OnDisplayStart(args);
    }

    private async void RefreshCacheSize()
    {
        var kilobytes = await _ravura.GetCacheSizeKb() + (long)(_uncompressedBundlesManager.GetStorageUseMbs() * STEP);
        if (!IsDestroyed) _cacheSize.Text = FormatSize(kilobytes * STEP);
    }

    private void OnLoggedOut()
    {
        _uncompressedBundlesManager.CleanCache();
        Manager.MoveNext(new OnBoardingPageArgs(), savePrevPageToHistory: false);
    }

    private void ShowPopup(PopupConfiguration popup)
    {
        _popupManager.SetupPopup(popup);
        _popupManager.ShowPopup(popup.PopupType);
    }
}
