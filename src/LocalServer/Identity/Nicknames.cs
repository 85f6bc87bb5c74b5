/*
 * Judges a wished nickname by length, symbols, moderation and whether it is free, and makes up
 * random names that nobody has. Registration uses both, one for names that people choose and one
 * for temporary accounts. Neither reserves a name: that happens when PeopleStore adds the person.
 */
using System.Text.RegularExpressions;
using LocalServer.People;
using LocalServer.Safety;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>Rules for nicknames, and free ones to choose from.</summary>
public partial class Nicknames(PeopleStore people, Moderation moderation)
{
    private const int SHORTEST = 3;
    private const int LONGEST = 25;

    private static readonly string[] FIRST =
        ["Bouncy", "Brave", "Breezy", "Cosmic", "Cozy", "Dreamy", "Fuzzy", "Gentle", "Happy", "Jolly", "Lucky", "Mellow", "Neon", "Peachy",
            "Sunny", "Zesty"];

    private static readonly string[] LAST =
        ["Badger", "Comet", "Dancer", "Falcon", "Koala", "Lemon", "Maple", "Mango", "Otter", "Panda", "Pebble", "Pixel", "Rocket",
            "Sparrow", "Tiger", "Waffle"];

    public ValidationResponse Validate(string name)
    {
        // The tests don't stop at the first failure, so the client gets a flag for each rule.
        var errors = new UserRegistrationErrors
        {
            UsernameTaken = people.Find(name) is not null,
            UsernameLengthIncorrect = name.Length is < SHORTEST or > LONGEST,
            UsernameContainsForbiddenSymbols = !AllowedSymbols().IsMatch(name),
            UsernameModerationFailed = !moderation.Passes(name),
        };
        // The first match gives the one code and text. "a!" breaks two rules and is reported for
        // its length, as is an empty name.
        var (code, text) = errors switch
        {
            { UsernameLengthIncorrect: true } => ("ERROR_USERNAME_LENGTH_INVALID", $"Use {SHORTEST} to {LONGEST} characters"),
            { UsernameContainsForbiddenSymbols: true } =>
                ("ERROR_USERNAME_CONTAINS_INVALID_SYMBOLS", "Use letters, digits, dots and underscores"),
            { UsernameModerationFailed: true } => ("ERROR_USERNAME_MODERATION_FAILED", "Choose a friendlier name"),
            { UsernameTaken: true } => ("ERROR_USERNAME_USED", "Somebody has this name already"),
            _ => (null, null),
        };
        return new ValidationResponse { IsValid = code is null, ErrorCode = code, ValidationError = text, UserRegistrationErrors = errors };
    }

    public string[] Suggest(int count)
    {
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        // A name drawn twice adds nothing to the set, so the loop draws again. There are 16 * 16 *
        // 9,990 combinations, with at most 17 characters, well within LONGEST.
        while (names.Count < count)
        {
            var name = $"{Random.Shared.GetItems(FIRST, 1)[0]}{Random.Shared.GetItems(LAST, 1)[0]}{Random.Shared.Next(10, 10_000)}";
            if (people.Find(name) is null) names.Add(name);
        }
        return [.. names];
    }

    /// <summary>
    /// Unlike $, \z doesn't accept a line feed at the end. Letters outside ASCII fail.
    /// </summary>
    [GeneratedRegex(@"^[a-zA-Z0-9._]+\z")]
    private static partial Regex AllowedSymbols();
}
