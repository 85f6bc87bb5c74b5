using Engine.Device;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.DeepLinking;

/// <summary>Tells the user when nothing opens a link, and leaves him its address on the clipboard.</summary>
public sealed class BrowserFailureNotice(SnackBarHelper snackBarHelper, SettingsLocalization localization) : IStartable, IDisposable
{
    private readonly Browser _browser = Browser.Current;

    public void Initialize() => _browser.Failed += Show;

    public void Dispose() => _browser.Failed -= Show;

    private void Show(Uri address)
    {
        var isMail = address.Scheme == Uri.UriSchemeMailto;
        Clipboard.Current.Text = isMail ? $"{address.UserInfo}@{address.Host}" : address.AbsoluteUri;
        snackBarHelper.ShowInformationSnackBar(isMail ? localization.MailNotOpened : localization.LinkNotOpened);
    }
}
