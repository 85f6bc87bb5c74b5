/*
 * Turns a proof of identity into a TokenResponse. A password, a code or a foreign identity leads
 * to an account and then to Begin, which draws a new login number; a refresh token goes through
 * RenewAsync, which keeps the number it had. Both store a new refresh token through Issue and
 * build the reply in Answer. The table refresh_tokens links them: a row holds a token's hash, its
 * account, the hash of the token it replaced and the login number.
 */
using System.Security.Cryptography;
using System.Text;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Newtonsoft.Json.Linq;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>Signs people in, and keeps them signed in over the client's restarts.</summary>
public class Logins(
    AccountStore accounts, PeopleStore people, VerificationCodes codes, Passwords passwords, ForeignIdentities foreign, AccessTokens tokens,
    Addresses addresses, Session session, Caller caller)
{
    public async Task<TokenResponse> SignInAsync(IFormCollection form) => form["grant_type"].ToString() switch
    {
        "password" => await SignInWithPasswordAsync(form["username"].ToString(), form["password"]),
        "email_auth_token" => SignInWithCode(accounts.FindByEmail(form["email"]), form["email"], form["verification_token"]),
        "phone_number_token" =>
            SignInWithCode(accounts.FindByPhoneNumber(form["phone_number"]), form["phone_number"], form["verification_token"]),
        "refresh_token" => await RenewAsync(form["refresh_token"].ToString()),
        _ => throw Refusal.Invalid("UnsupportedGrantType", "This way to sign in isn't known."),
    };

    public TokenResponse SignInWithApple(JObject data)
    {
        var id = foreign.RequireApple(data.Read<string>("appleIdentityToken"), data.Read<string>("appleId"));
        return Begin(accounts.FindByAppleId(id) ?? throw UnknownLogin());
    }

    public TokenResponse SignInWithGoogle(JObject data)
    {
        var id = foreign.RequireGoogle(data.Read<string>("IdentityToken"), data.Read<string>("GoogleId"));
        return Begin(accounts.FindByGoogleId(id) ?? throw UnknownLogin());
    }

    /// <summary>
    /// The login number stays the same through renewals, so it marks one sign-in rather than one
    /// token. VerificationCodes binds its proofs to it. With no former token, the new row starts a
    /// chain of its own.
    /// </summary>
    public TokenResponse Begin(Account account) => Issue(account, former: null, login: Random.Shared.NextInt64(1, long.MaxValue));

    private async Task<TokenResponse> SignInWithPasswordAsync(string login, string? password)
    {
        // The email goes first, so it wins if the same text is also somebody's nickname.
        var account = accounts.FindByEmail(login) ?? accounts.FindByNickname(login) ?? throw UnknownLogin();
        // IsRight counts the try before it compares and throws a refusal of its own after too
        // many, so false here means only that the password didn't match.
        var isRight = await session.StepAsideAsync(() => OwnThread.RunAsync(() => passwords.IsRight(account, password, caller.Device)));
        // It may have been changed while the two were compared.
        if (!isRight || accounts.Get(account.Id).PasswordHash != account.PasswordHash)
            throw Refusal.Invalid("AuthenticatePassword", "This password isn't right.");

        return Begin(account);
    }

    private TokenResponse SignInWithCode(Account? account, string? address, string? code)
    {
        // This comes before the check because Check uses up a right code: someone without an
        // account can still register with it.
        if (account is null) throw UnknownLogin();

        codes.Check(address!, code);
        return Begin(account);
    }

    /// <summary>
    /// A used token stays good until the one it was changed for comes back: the client may end before it has stored
    /// the new one.
    /// </summary>
    private async Task<TokenResponse> RenewAsync(string refreshToken)
    {
        var hash = Hash(refreshToken);
        var account = session.Value<long?>($"select account from refresh_tokens where hash = {hash}") ?? throw Refusal.NotSignedIn();
        var former = session.Value<byte[]>($"select former from refresh_tokens where hash = {hash}");
        var login = session.Value<long>($"select login from refresh_tokens where hash = {hash}");
        try
        {
            // Once a token is used, the one before it goes, and so do other tokens made from that
            // one. If A was changed for B and, after a lost reply, for C, then using C deletes A
            // and B. Using A again deletes nothing if its former is null, as null equals nothing
            // in SQL.
            session.Run($"delete from refresh_tokens where hash = {former} or former = {former} and hash <> {hash}");
            var renewed = Issue(accounts.Get(account), hash, login);
            // Committed within the try, so that a disk found full only now still leads to the
            // catch below, and before the client gets to see the new token.
            session.Commit();
            await session.BeginAsync(writes: false);
            return renewed;
        }
        catch (Exception exception) when (DiskFull.IsReasonOf(exception))
        {
            // Who only looks around needs no room: the token that he has stays good.
            session.Dispose();
            await session.BeginAsync(writes: false);
            // Passes by Issue, which would write. Only the access token is new.
            return Answer(accounts.Get(account), login, refreshToken);
        }
    }

    private TokenResponse Issue(Account account, byte[]? former, long login)
    {
        // From now on wrong passwords from this device count apart from those of strangers. A
        // count that already runs there is kept.
        passwords.Trust(account, caller.Device);
        var refreshToken = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        session.Run($"insert into refresh_tokens values ({Hash(refreshToken)}, {account.Id}, {former}, {login})");
        return Answer(account, login, refreshToken);
    }

    private TokenResponse Answer(Account account, long login, string refreshToken) => new()
    {
        access_token = tokens.Issue(account, people.Get(account.Id), login),
        refresh_token = refreshToken,
        server_url = addresses.Main,
        client_server = addresses.Client,
        asset_server = addresses.Files,
        assetmanager_server = addresses.Manager,
        video_server = addresses.Videos,
        chat_server = addresses.Chats,
        notification_server = addresses.Notices,
        social_server = addresses.Social,
    };

    /// <summary>
    /// The database holds only this hash. It has no salt because rows are found by it, and 32
    /// random bytes are too many to guess.
    /// </summary>
    private static byte[] Hash(string refreshToken) => SHA256.HashData(Encoding.UTF8.GetBytes(refreshToken));

    private static Refusal UnknownLogin() => Refusal.Invalid("AuthenticateLogin", "There is no account with this name.");
}
