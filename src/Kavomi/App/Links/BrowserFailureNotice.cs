using Engine.Device;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.DeepLinking;

/// <summary>Tells the user when no browser opens a link, and leaves him its address on the clipboard.</summary>
public sealed class BrowserFailureNotice(SnackBarHelper snackBarHelper, SettingsLocalization localization) : IStartable, IDisposable
{
    private readonly Browser _browser = Browser.Current;

    public void Initialize() => _browser.Failed += Show;

    public void Dispose() => _browser.Failed -= Show;

    private void Show(Uri address)
    {
        Clipboard.Current.Text = address.AbsoluteUri;
        snackBarHelper.ShowInformationSnackBar(localization.LinkNotOpened);
    }
}
