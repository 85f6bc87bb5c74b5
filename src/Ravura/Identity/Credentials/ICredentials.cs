using Ravura.AccountVerification.Models;

namespace Ravura.Authorization;

/// <summary>One way to prove who somebody is, for a login or for a new account.</summary>
public interface ICredentials
{
    CredentialType CredentialType { get; }
    string GrantType { get; }
    string LoginEndPoint { get; }
    IRequestContentComposer RequestContentComposer { get; }

    /// <summary>The fields in the order in which they are sent.</summary>
    IDictionary<string, string?> GetRegistrationCredentials();
    IDictionary<string, string?> GetLoginCredentials();

    bool IsValid { get; }
}

public abstract class CredentialsBase : ICredentials
{
    internal const string SCOPE = "Quillmoor.creators_api offline_access";
    protected const string TOKEN_END_POINT = "connect/token";

    public abstract CredentialType CredentialType { get; }
    public abstract string GrantType { get; }
    public abstract string LoginEndPoint { get; }
    public abstract IRequestContentComposer RequestContentComposer { get; }
    public abstract IDictionary<string, string?> GetRegistrationCredentials();
    public abstract IDictionary<string, string?> GetLoginCredentials();
    public abstract bool IsValid { get; }
}
