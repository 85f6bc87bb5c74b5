using Common;

namespace Modules.DeepLinking;

/// <summary>The links by which users invite others. They end with the inviter's code.</summary>
public static class InvitationLinks
{
    public static string Make(string code) => $"{OutsideLinks.Current.Invitations}/{code}";

    /// <summary>Null for a link of another kind; empty when the code is missing.</summary>
    public static string? ReadCode(string link)
    {
        var start = new Uri(OutsideLinks.Current.Invitations);
        return Uri.TryCreate(link, UriKind.Absolute, out var address) && address.Host == start.Host
            ? Uri.UnescapeDataString(address.AbsolutePath.TrimEnd('/').Split('/')[^1])
            : null;
    }
}
