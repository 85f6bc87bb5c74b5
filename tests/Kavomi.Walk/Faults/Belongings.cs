/*
 * Compares what the server holds of one user before and after a visit. The constructor reads the
 * things and coins through another device and then records each accepted request that isn't a GET.
 * FindFaults reads again and reports the differences that no recorded request accounts for, so the
 * object has to exist before the user changes anything.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Ravura.Http;

namespace Kavomi.Walk;

/// <summary>
/// What the server holds of "sunny". After a visit it is all still there, but for what the user has taken away, and nothing was added
/// or paid twice.
/// </summary>
internal sealed partial class Belongings
{
    private const int ALL = 200;

    private readonly User _user;
    private readonly ConcurrentQueue<string> _changes = new();
    private readonly string[] _things;
    private readonly int _coins;

    public Belongings(User user, PoorLine line)
    {
        // Read uses this field, so it is set first.
        _user = user;
        (_things, _coins) = Read();
        line.Accepted += request =>
        {
            if (!request.StartsWith("GET", StringComparison.Ordinal)) _changes.Enqueue(request);
        };
    }

    /// <summary>
    /// Runs only when enumerated, the second Read included.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        var (things, coins) = Read();
        // The last word of a thing is its id: "video 12" may be gone if some change contains "12".
        var gone = _things.Except(things).Where(thing => !_changes.Any(change => HasTakenAway(change, thing)));
        // Requests with one key count once, as the same request sent again. Two with keys a and b
        // but equal path and body are reported as "2 times".
        var twice = _changes.Where(change => Adding.IsMatch(change)).DistinctBy(KeyOf).GroupBy(ContentOf).Where(same => same.Count() > 1);
        foreach (var thing in gone) yield return $"the {thing} is gone";
        foreach (var same in twice) yield return $"{same.Count()} times: {same.Key}";
        if (coins != _coins && !_changes.Any(change => Paying.IsMatch(change))) yield return $"{coins} coins, not {_coins}";
    }

    /// <summary>With a chat its messages go.</summary>
    private static bool HasTakenAway(string change, string thing) =>
        change.Contains(thing.Split(' ')[^1])
        || thing.Split(' ') is ["message", "in", var chat, ..] && Regex.IsMatch(change, $"^DELETE [^ ]+/{chat} ");

    /// <summary>What makes something new each time.</summary>
    [GeneratedRegex("^POST [^ ?]+(api/chat|/message|/comment|api/crew|/Level|/Outfit|/character|/UserSound|/template/my) ",
        RegexOptions.IgnoreCase)]
    private static partial Regex Adding { get; }

    [GeneratedRegex("deals|exchange|premium|reward|balance|invitation|social-action|rating", RegexOptions.IgnoreCase)]
    private static partial Regex Paying { get; }

    /// <summary>
    /// The lookbehind leaves the header's name out of the match, so only the key itself is
    /// returned.
    /// </summary>
    [GeneratedRegex($"(?<={Idempotency.KEY_HEADER}: )\\S+", RegexOptions.IgnoreCase)]
    private static partial Regex Key { get; }

    private static string KeyOf(string request) => Key.Match(request).Value;

    /// <summary>
    /// Path and body without the headers, whose keys differ between two otherwise equal requests.
    /// The blank line before the body has to be there, or the slice throws.
    /// </summary>
    private static string ContentOf(string request) =>
        request.Split(' ')[1] + request[request.IndexOf("\r\n\r\n", StringComparison.Ordinal)..];

    private (string[] Things, int Coins) Read()
    {
        var server = Walk.OpenOtherDevice(_user, "sunny");
        var videos = _user.Await(server.GetMyVideoListAsync(null, ALL, 0)).Models!.Select(video => $"video {video.Id}");
        var drafts = _user.Await(server.GetLevelDrafts(ALL, 0)).Models!.Select(draft => $"draft {draft.Id}");
        var followed = _user.Await(server.GetFollowedByCurrentUser(ALL, 0)).Profiles
            .Select(person => $"followed person {person.MainGroupId}");
        var chats = _user.Await(server.GetMyChats(0, ALL)).Models!;
        // Only the user's own messages count. HasTakenAway takes "chat/5" out of "message in
        // chat/5 no. 9" to recognise the deletion of the whole chat.
        var messages = chats.SelectMany(chat => _user.Await(server.GetChatMessages(chat.Id, null, ALL, 0)).Models!
            .Where(message => message.Group?.Id == VideoUser.SUNNY).Select(message => $"message in chat/{chat.Id} no. {message.Id}"));
        return ([.. videos, .. drafts, .. followed, .. messages], _user.Await(server.GetUserBalance()).Model.SoftCurrencyAmount);
    }
}
