using System.Collections.Concurrent;
using Engine.Device;
using LocalServer.Web;

namespace LocalServer.Identity;

/// <summary>
/// Identities of Apple and Google. Their makers cannot be asked from here, so only the tokens of the program's own sign-in window
/// count: they prove themselves.
/// </summary>
public class ForeignIdentities(ServerSettings settings)
{
    private readonly ConcurrentDictionary<string, string> _appleEmails = new();

    /// <summary>Apple names the address only once, before there is an account to keep it in.</summary>
    public void RememberAppleEmail(string? appleId, string? email)
    {
        if (settings.UncheckedIdentities && appleId is not null && ContactRules.IsEmail(email)) _appleEmails.TryAdd(appleId, email);
    }

    public string? TakeAppleEmail(string appleId) => _appleEmails.TryRemove(appleId, out var email) ? email : null;

    public string RequireApple(string? identityToken, string? appleId) => Require(identityToken, appleId, "Apple");

    public string RequireGoogle(string? identityToken, string? googleId) =>
        IsOwnerOfGoogleId(identityToken, googleId) ? googleId! : Require(identityToken, googleId, "Google");

    public bool IsOwnerOfGoogleId(string? identityToken, string? googleId) =>
        !string.IsNullOrEmpty(identityToken) && GoogleAccount.IdOf(identityToken) == googleId;

    private string Require(string? identityToken, string? id, string maker) =>
        settings.UncheckedIdentities && !string.IsNullOrEmpty(identityToken) && !string.IsNullOrEmpty(id)
            ? id
            : throw Refusal.Invalid(
                "ERROR_APPLE_IDENTITY_TOKEN_INVALID", $"Signing in with {maker} doesn't work here. Choose another way.");
}
