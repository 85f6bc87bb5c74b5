namespace Ravura.Http;

/// <summary>The pair that a login gives: the token that every request carries, and the one that renews it.</summary>
public class AuthToken
{
    public string Value = "";
    public string? RefreshToken;

    public AuthToken() { }

    public AuthToken(string value, string? refreshToken) => (Value, RefreshToken) = (value, refreshToken);
}
