using System.Security.Cryptography;
using System.Text;

namespace Engine.Device;

/// <summary>
/// An account at Google. Only its owner has the token, of which the id is the fingerprint: who knows an id can check a token.
/// </summary>
public sealed record GoogleAccount(string Email, string IdToken)
{
    public string Id => IdOf(IdToken);

    public static string IdOf(string idToken) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(idToken)));
}

/// <summary>Lets the user sign in with an account at Google. The window comes each time, so that nobody is signed in unasked.</summary>
public sealed class GoogleSignIn
{
    public static GoogleSignIn Current => World.Current.Get<GoogleSignIn>();

    /// <summary>Answers null when the user closes the window.</summary>
    public Func<Task<GoogleAccount?>>? Show { get; set; }

    /// <summary>Offers the account that was used last no more.</summary>
    public Action? Forget { get; set; }

    /// <exception cref="IOException">The accounts of this device cannot be used.</exception>
    public Task<GoogleAccount?> SignInAsync() => Show?.Invoke() ?? Task.FromResult<GoogleAccount?>(null);
}
