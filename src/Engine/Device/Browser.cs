using SDL;

namespace Engine.Device;

/// <summary>Opens web pages and folders outside the program.</summary>
public class Browser
{
    public static Browser Current => World.Current.Get<Browser>();

    /// <summary>Nothing on this machine opens such an address.</summary>
    public event Action<Uri>? Failed;

    /// <summary>Opens absolute http and https addresses only: others can start programs or read files of the user.</summary>
    public void Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps))
            Show(uri);
        else Log.Warning($"'{address}' is no web address and was not opened.");
    }

    /// <summary>Begins a mail by the program's own "mailto:" link; what others have written goes to <see cref="Open"/>.</summary>
    public void WriteMail(string link) => Show(new Uri(link));

    /// <summary>Shows a folder of this machine in its file manager.</summary>
    public void OpenFolder(string path) => Show(new Uri(Path.GetFullPath(path)));

    protected virtual void Show(Uri address)
    {
        if (SDL3.SDL_OpenURL(address.AbsoluteUri)) return;

        Log.Warning($"Nothing opened {address}: {SDL3.SDL_GetError()}");
        Failed?.Invoke(address);
    }
}
