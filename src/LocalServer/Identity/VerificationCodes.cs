using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using LocalServer.Web;

namespace LocalServer.Identity;

/// <summary>
/// Codes sent to addresses and numbers, and the proofs that a right answer earns. They live as long as the process:
/// short enough to be asked for again after a restart.
/// </summary>
public class VerificationCodes(Outbox outbox, TimeProvider clock)
{
    private const int TRIES = 5;
    private const int SENT_AT_MOST = 10;
    private static readonly TimeSpan VALID_FOR = TimeSpan.FromMinutes(10);

    private readonly ConcurrentDictionary<string, SentCode> _codes = new(StringComparer.OrdinalIgnoreCase);
    private readonly ConcurrentDictionary<string, (long Account, long Login, DateTimeOffset Until)> _proofs = new();

    public void Send(string address)
    {
        address = ContactRules.WithoutHomeZero(address);
        var now = clock.GetUtcNow();
        var former = _codes.GetValueOrDefault(address);
        var isFirst = former is null || former.FirstSentAt + VALID_FOR <= now;
        if (!isFirst && former!.TimesSent >= SENT_AT_MOST)
            throw Refusal.Invalid("ERROR_PHONE_NUMBER_TOO_MANY_REQUESTS", "Too many codes were sent. Try again in a few minutes.");

        var code = RandomNumberGenerator.GetInt32(1_000_000).ToString("D6", CultureInfo.InvariantCulture);
        _codes[address] = new SentCode(code, now + VALID_FOR, isFirst ? now : former!.FirstSentAt, isFirst ? 1 : former!.TimesSent + 1);
        outbox.Send(address, $"Your code is {code}");
    }

    /// <summary>Lets a right code pass once.</summary>
    public void Check(string address, string? code)
    {
        if (string.IsNullOrEmpty(code)) throw Refusal.Invalid("ERROR_VERIFICATION_CODE_EMPTY", "Enter the code that was sent to you.");

        address = ContactRules.WithoutHomeZero(address);
        if (_codes.TryGetValue(address, out var sent) && sent.IsRight(code, clock.GetUtcNow(), TRIES))
        {
            _codes.TryRemove(address, out _);
            return;
        }
        throw Refusal.Invalid("ERROR_VERIFICATION_CODE_INVALID", "This code isn't right. Check it, or ask for a new one.");
    }

    /// <summary>Counts for the login that has earned it only: a stolen one gains nothing when the owner proves himself.</summary>
    public string IssueProof(Caller caller)
    {
        var proof = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        _proofs[proof] = (caller.Id, caller.Login, clock.GetUtcNow() + VALID_FOR);
        return proof;
    }

    public bool HasProof(Caller caller) => _proofs.Keys.Any(proof => IsProof(proof, caller));

    public bool IsProof(string? proof, Caller caller) => proof is not null && _proofs.TryGetValue(proof, out var known)
        && (known.Account, known.Login) == (caller.Id, caller.Login) && known.Until > clock.GetUtcNow();

    private sealed record SentCode(string Code, DateTimeOffset ValidUntil, DateTimeOffset FirstSentAt, int TimesSent)
    {
        private int _tried;

        public bool IsRight(string code, DateTimeOffset now, int tries) =>
            Interlocked.Increment(ref _tried) <= tries && now < ValidUntil && code == Code;
    }
}
