/*
 * Issues signed tokens and reads them back without storing them. Issue encodes the claims and
 * signs them together with the fixed header; ReadOwner computes the same signature again and
 * compares. Both depend on the one key fetched at construction, so a token is accepted only while
 * that key stays the same.
 */
using System.Security.Cryptography;
using System.Text;
using LocalServer.People;
using LocalServer.Storage;
using Newtonsoft.Json;

namespace LocalServer.Identity;

/// <summary>
/// Signs and reads access tokens: header, claims and signature, joined by points. The client reads the claims with the
/// standard base64 alphabet.
/// </summary>
public class AccessTokens
{
    /// <summary>A client renews its token when it starts, and when this time is over.</summary>
    private static readonly TimeSpan VALID_FOR = TimeSpan.FromDays(30);

    /// <summary>
    /// ReadOwner compares this text exactly, so changing even its spacing turns away the tokens
    /// already issued.
    /// </summary>
    private static readonly string HEADER = Encode("""{"alg":"HS256","typ":"JWT"}""");

    private readonly ServerSettings _settings;
    private readonly TimeProvider _clock;
    private readonly byte[] _key;

    public AccessTokens(ServerState facts, ServerSettings settings, TimeProvider clock)
    {
        (_settings, _clock) = (settings, clock);
        _key = facts.GetKey("access tokens");
    }

    /// <summary>
    /// The claims are a snapshot: a new nickname or main character shows only in the next token.
    /// ReadOwner uses just the user, the login and the expiry.
    /// </summary>
    public string Issue(Account account, Person person, long login)
    {
        var claims = Encode(JsonConvert.SerializeObject(new Claims
        {
            UserId = account.Id,
            Login = login,
            PrimaryGroupId = account.Id,
            GroupIds = [account.Id],
            Email = account.Email,
            Employee = _settings.Employees.Contains(person.Nickname, StringComparer.OrdinalIgnoreCase),
            RegisteredWithAppleId = account.AppleId is not null,
            OnboardingCompleted = person.IsOnboardingCompleted,
            MainCharacterId = person.MainCharacterId,
            ExpiresAt = _clock.GetUtcNow().Add(VALID_FOR).ToUnixTimeSeconds(),
        }));
        return $"{HEADER}.{claims}.{Sign(claims)}";
    }

    /// <summary>The token's user and login; null when the token is not ours, changed or too old.</summary>
    public (long User, long Login)? ReadOwner(string token)
    {
        // Base64 contains no points, so a token from Issue always splits into exactly three
        // pieces.
        var pieces = token.Split('.');
        if (pieces.Length != 3 || pieces[0] != HEADER) return null;
        // Checked before the claims are decoded, so that only text signed with this key is parsed.
        // The comparison takes equally long wherever the bytes differ, and answers false for
        // unequal lengths.
        if (!CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(pieces[2]), Encoding.ASCII.GetBytes(Sign(pieces[1]))))
            return null;

        var claims = JsonConvert.DeserializeObject<Claims>(Encoding.UTF8.GetString(Convert.FromBase64String(pieces[1])))!;
        // The end is exclusive: a token expiring at second 1000 works at 999 and no longer at
        // 1000.
        return claims.ExpiresAt > _clock.GetUtcNow().ToUnixTimeSeconds() ? (claims.UserId, claims.Login) : null;
    }

    /// <summary>
    /// Covers the encoded text, not the JSON, so reading needs no second serialisation that might
    /// come out differently.
    /// </summary>
    private string Sign(string claims) => Convert.ToBase64String(HMACSHA256.HashData(_key, Encoding.ASCII.GetBytes($"{HEADER}.{claims}")));

    private static string Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    private sealed class Claims
    {
        public long UserId { get; set; }
        public long Login { get; set; }
        public long PrimaryGroupId { get; set; }
        public long[] GroupIds { get; set; } = [];
        public string? Email { get; set; }
        public bool Employee { get; set; }
        public bool QA { get; set; }
        public bool Moderator { get; set; }
        public bool Artist { get; set; }
        public bool RegisteredWithAppleId { get; set; }
        public bool OnboardingCompleted { get; set; }
        public long? MainCharacterId { get; set; }

        /// <summary>
        /// The standard JWT name for the expiry, in seconds since 1970; the other claims keep their
        /// property names.
        /// </summary>
        [JsonProperty("exp")]
        public long ExpiresAt { get; set; }
    }
}
