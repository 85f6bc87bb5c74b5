/*
 * Names the kinds of text fields and holds the rule that judges typed letters. Accepts looks at
 * one UTF-16 unit, the text so far and the place where it would go; the fields ask it for each
 * unit of a typed letter.
 */
namespace Engine.UI;

/// <summary>What a field is for; decides which letters it takes.</summary>
public enum ContentType
{
    Standard = 0,
    Autocorrected = 1,
    IntegerNumber = 2,
    DecimalNumber = 3,
    Alphanumeric = 4,
    Name = 5,
    EmailAddress = 6,
    Password = 7,
    Pin = 8,
    /// <summary>
    /// Sets no limit in Accepts, and in InputField it leaves the chosen InputType as it was.
    /// </summary>
    Custom = 9,
}

public enum InputType
{
    Standard = 0,
    AutoCorrect = 1,

    /// <summary>Shows a dot for each letter.</summary>
    Password = 2,
}

internal static class ContentTypes
{
    private const string EMAIL_SIGNS = "!#$%&'*+-/=?^_`{|}~";

    /// <summary>
    /// A decimal takes one separator in all: "1.5" refuses a comma too.
    /// </summary>
    public static bool Accepts(this ContentType type, string text, int index, char letter) => type switch
    {
        ContentType.IntegerNumber => char.IsAsciiDigit(letter) || IsSign(text, index, letter),
        ContentType.DecimalNumber =>
            char.IsAsciiDigit(letter) || IsSign(text, index, letter) || (letter is '.' or ',' && text.AsSpan().IndexOfAny('.', ',') < 0),
        ContentType.Alphanumeric => char.IsAsciiLetterOrDigit(letter),
        ContentType.Name => char.IsLetter(letter) || char.IsSurrogate(letter) || letter is ' ' or '\'' or '-' or '.',
        ContentType.EmailAddress => char.IsLetterOrDigit(letter) || EMAIL_SIGNS.Contains(letter)
            || (letter == '@' && !text.Contains('@'))
            || (letter == '.' && index > 0 && text[index - 1] != '.' && (index >= text.Length || text[index] != '.')),
        ContentType.Pin => char.IsAsciiDigit(letter),
        _ => true,
    };

    /// <summary>
    /// A minus fits only in front: "5" can become "-5", but "-5" takes no second one.
    /// </summary>
    private static bool IsSign(string text, int index, char letter) => letter == '-' && index == 0 && !text.StartsWith('-');
}
