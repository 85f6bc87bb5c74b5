/*
 * Holds a list of texts loaded from resources and answers whether an error is ignored, reported or
 * shown to an employee. Each question goes through GetData, which takes the first entry that fits,
 * so the order of the list decides whose flags count when several fit. OnLoaded tidies the texts
 * and makes sure that the common prefix is covered.
 */
using Engine.Files;
using Ravura.Authorization;

namespace Common.Exceptions;

/// <summary>
/// Contains is zero and so the type of an entry that names none.
/// </summary>
public enum StringMatchingType
{
    Contains = 0,
    Equals = 1,
    StartWith = 2,
}

/// <summary>Errors that may pass, by their text.</summary>
public sealed class ExceptionData
{
    [Optional] public StringMatchingType MatchingType { get; init; }

    [Expected] public string MessagePart { get; set; } = "";

    [Optional] public bool SendToAnalytics { get; init; }

    [Optional] public bool DisplayForEmployee { get; init; }

    /// <summary>For those who edit the list.</summary>
    [Optional] public string Comments { get; init; } = "";

    /// <summary>
    /// Upper and lower case matter. A type other than Contains and Equals is treated as a prefix.
    /// </summary>
    public bool Matches(string text) => MatchingType switch
    {
        StringMatchingType.Contains => text.Contains(MessagePart),
        StringMatchingType.Equals => text == MessagePart,
        _ => text.StartsWith(MessagePart),
    };
}

/// <summary>The errors that users need not hear of.</summary>
public sealed class IgnoredExceptionsData : DataAsset
{
    private const string PATH = "ScriptableObjects/Ignored Exceptions";

    [Optional] private List<ExceptionData> _exceptions = [];

    public static string IgnoredMessagePrefix => ErrorConstants.IGNORED_MESSAGE_PREFIX;

    public static IgnoredExceptionsData Load() => Resources.TryLoad<IgnoredExceptionsData>(PATH)
        ?? throw new InvalidOperationException($"Couldn't find in resources {nameof(IgnoredExceptionsData)} at {PATH}");

    /// <summary>The first entry that fits.</summary>
    public ExceptionData? GetData(string? error) => string.IsNullOrEmpty(error) ? null : _exceptions.Find(data => data.Matches(error));

    public bool ShouldBeIgnored(string? message) => GetData(message) is not null;

    /// <summary>
    /// Without a user the answer is yes even for a null message; the list is not asked.
    /// </summary>
    public bool ShouldBeIgnored(string? message, UserProfile? user) => user is null || ShouldBeIgnored(message);

    public bool ShouldSendToAnalytics(string? error) => GetData(error) is { SendToAnalytics: true };

    public bool ShouldBeDisplayed(string? message, UserProfile? user) =>
        user is { IsEmployee: true } && GetData(message) is { DisplayForEmployee: true };

    protected override void OnLoaded()
    {
        // Trimmed before the check below compares the texts. A stray blank at either end would
        // also keep an entry from matching.
        foreach (var data in _exceptions) data.MessagePart = data.MessagePart.Trim();
        // The added entry matches by Contains, so the prefix is found anywhere in a text. It goes
        // last, so an entry of the list that fits as well wins.
        if (!_exceptions.Exists(data => data.MessagePart == IgnoredMessagePrefix))
            _exceptions.Add(new ExceptionData { MessagePart = IgnoredMessagePrefix, SendToAnalytics = true });
    }
}
