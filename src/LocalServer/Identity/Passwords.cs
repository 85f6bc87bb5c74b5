using System.Collections.Concurrent;
using LocalServer.Web;
using Microsoft.AspNetCore.Identity;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>Judges, hashes and compares passwords.</summary>
public class Passwords(TimeProvider clock)
{
    private const int SHORTEST = 8;
    private const int FEWEST_DIFFERENT = 5;
    private const int GUESSES = 10;
    private static readonly TimeSpan PAUSE_FOR_GUESSERS = TimeSpan.FromMinutes(5);

    /// <summary>All places together where the owner has not signed in.</summary>
    private const string ANYWHERE = "";

    /// <summary>How many of them are counted apart; a power of two less one.</summary>
    private const int UNKNOWN_NAMES = 0xFFFF;

    private static readonly string[] WELL_KNOWN = ["12345678", "123456789", "password", "password1", "qwertyuiop", "iloveyou"];

    private readonly PasswordHasher<Account> _hasher = new();
    private readonly ConcurrentDictionary<(long Account, string Place), (int Count, DateTimeOffset Last)> _guesses = [];

    public ValidatePasswordStrengthResult Judge(string? password, string? nickname)
    {
        password ??= "";
        var isLongEnough = password.Length >= SHORTEST;
        var isTooSimple = password.Distinct().Count() < FEWEST_DIFFERENT || WELL_KNOWN.Contains(password, StringComparer.OrdinalIgnoreCase);
        var isNickname = nickname is not null && password.Equals(nickname, StringComparison.OrdinalIgnoreCase);
        var (code, text) = (password, isLongEnough, isNickname, isTooSimple) switch
        {
            ("", _, _, _) => ("ERROR_PASSWORD_EMPTY", "Enter a password"),
            (_, false, _, _) => ("ERROR_PASSWORD_INVALID", $"Use at least {SHORTEST} characters"),
            (_, _, true, _) => ("ERROR_PASSWORD_MATCHES_USERNAME", "Your password can't be your name"),
            (_, _, _, true) => ("ERROR_PASSWORD_TOO_SIMPLE", "This password is easy to guess"),
            _ => (null, null),
        };
        return new ValidatePasswordStrengthResult
        {
            Ok = code is null,
            IsStrong = code is null,
            IsLongEnough = isLongEnough,
            IsTooSimple = isTooSimple,
            Error = text,
            ErrorCode = code,
        };
    }

    public void Require(string? password, string nickname)
    {
        if (Judge(password, nickname) is { Ok: false } judgement) throw Refusal.Invalid(judgement.ErrorCode!, judgement.Error!);
    }

    /// <summary>Takes long, as does the comparison, so that nobody can try many.</summary>
    public string Hash(string password) => _hasher.HashPassword(new Account(), password);

    /// <summary>Passwords from a place where the owner has signed in count apart: strangers can't lock them out.</summary>
    public void Trust(Account account, string place) => _guesses.TryAdd((account.Id, place), default);

    /// <summary>After some wrong ones, no password is right for a while.</summary>
    public bool IsRight(Account account, string? password, string place)
    {
        var guesser = _guesses.ContainsKey((account.Id, place)) ? (account.Id, place) : (account.Id, ANYWHERE);
        // Counted before the comparison, which takes long: many at once are not let through.
        CountGuess(guesser);
        // Fields once made a space of the line end with which a password was pasted. Its owner never saw that space.
        var isRight = account.PasswordHash is { } hash && password is not null && (Matches(hash, password) || Matches(hash, password + " "));
        if (isRight) _guesses[guesser] = default;
        return isRight;

        bool Matches(string hash, string password) =>
            _hasher.VerifyHashedPassword(account, hash, password) != PasswordVerificationResult.Failed;
    }

    /// <summary>For a name that nobody has: one has to wait as with others, so that the pause tells no stranger which names there are.</summary>
    public void CountGuess(string unknownName)
    {
        var placeholder = -1 - (unknownName.GetHashCode(StringComparison.OrdinalIgnoreCase) & UNKNOWN_NAMES);
        CountGuess((placeholder, ANYWHERE));
    }

    private void CountGuess((long Account, string Place) guesser)
    {
        var now = clock.GetUtcNow();
        var guesses = _guesses.AddOrUpdate(guesser, (1, now), (_, former) => former.Last + PAUSE_FOR_GUESSERS <= now ? (1, now)
            : former.Count < GUESSES ? (former.Count + 1, now)
            : (GUESSES + 1, former.Last));
        if (guesses.Count > GUESSES)
            throw Refusal.Invalid("ERROR_PASSWORD_TOO_MANY_TRIES", "There were too many wrong passwords. Try again in a few minutes.");
    }
}
