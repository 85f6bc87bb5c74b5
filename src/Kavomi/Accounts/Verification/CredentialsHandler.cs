using Engine.Device;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;

namespace Modules.AccountVerification.Providers;

/// <summary>Asks another company who the user is.</summary>
public interface ICredentialsHandler
{
    LinkableCredentialType Type { get; }

    Task<CredentialsRequestResult> RequestCredentialsAsync();
}

/// <summary>The other company's answer: the user's identity there, or none.</summary>
/// <param name="Credentials">Null when the user has closed the window, and after an error.</param>
/// <param name="ErrorMessage">For the log.</param>
public sealed record CredentialsRequestResult(ICredentials? Credentials, string? ErrorMessage = null)
{
    public bool IsError => ErrorMessage is not null;

    /// <summary>By the user.</summary>
    public bool IsCanceled => Credentials is null && !IsError;
}

public sealed class GoogleIdCredentialsHandler : ICredentialsHandler
{
    public LinkableCredentialType Type => LinkableCredentialType.Google;

    public async Task<CredentialsRequestResult> RequestCredentialsAsync()
    {
        try
        {
            var account = await GoogleSignIn.Current.SignInAsync();
            return new CredentialsRequestResult(
                account is null ? null : new GoogleAuthCredentials(account.Email, account.IdToken, account.Id));
        }
        catch (IOException exception)
        {
            return new CredentialsRequestResult(null, exception.Message);
        }
    }
}
