/*
 * Supplies wording for the settings pages, such as the cache and logout messages of
 * AppSettingsPage and the alerts of AdvancedSettingsPage. No text is stored here: each property
 * asks the base class through Text() whenever it is read, and the pages read it when they are
 * about to show it.
 */
namespace UIManaging.Localization;

public sealed class SettingsLocalization : LocalizedTexts
{
    public string CacheCleared => Text();
    public string CacheNotCleared => Text();
    public string LinkNotOpened => Text();
    public string MailNotOpened => Text();
    public string EnvironmentLabel => Text();
    public string VersionLabel => Text();
    public string BuildNumberLabel => Text();
    /// <summary>
    /// Title and button are shared by the three alerts of AdvancedSettingsPage, so their wording
    /// has to suit each of the three descriptions below.
    /// </summary>
    public string CommonAlertTitle => Text();
    public string CommonAlertButton => Text();
    public string HiResRenderAlert => Text();
    public string HiResExportAlert => Text();
    public string OptiMemAlert => Text();
    public string Block => Text();
    public string Unblock => Text();
    public string Blocked => Text();
    public string Unblocked => Text();
    public string BlockFailed => Text();
    public string UnblockFailed => Text();
    public string LogOutPopupTitle => Text();
    public string LogOutPopupDesc => Text();
    public string LogOutPopupConfirm => Text();
    public string LogOutPopupCancel => Text();
    public string LogOutFailed => Text();
    public string DeletePopupTitle => Text();
    public string DeletePopupDesc => Text();
    public string DeletePopupConfirm => Text();
    public string DeletePopupCancel => Text();
    public string Deleting => Text();
    public string Deleted => Text();
    public string DeleteFailed => Text();
    public string RevokeAppleTokenPopupTitle => Text();
    public string RevokeAppleTokenPopupDesc => Text();
}
