/*
 * Carries nothing but the target: each class names, through TargetPage, the page it leads to, and
 * the settings pages hand new instances to OpenOnTop when one opens the next.
 */
namespace Navigation.Args;

public sealed class AppSettingsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.AppSettings;
}

public sealed class AdvancedSettingsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.AdvancedSettings;
}

public sealed class PrivacySettingsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.PrivacySettings;
}

public sealed class BlockedAccountsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.BlockedAccountsPage;
}

public sealed class ManageAccountPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.ManageAccountPage;
}
