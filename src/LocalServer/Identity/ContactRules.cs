using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;
using LocalServer.Web;

namespace LocalServer.Identity;

/// <summary>What an e-mail address and a phone number must look like, and that each belongs to one account.</summary>
public partial class ContactRules(AccountStore accounts)
{
    public static bool IsEmail([NotNullWhen(true)] string? email) => email is not null && Email().IsMatch(email);

    public static bool IsPhoneNumber([NotNullWhen(true)] string? number) => number is not null && PhoneNumber().IsMatch(number);

    /// <summary>
    /// The form in which numbers are kept: as they are dialled from abroad. Many write the 0 behind the country's code, too, that goes before
    /// a number at home. An e-mail address stays as it is.
    /// </summary>
    [return: NotNullIfNotNull(nameof(number))]
    public static string? WithoutHomeZero(string? number) => number is null ? null : CodeAndHomeZero().Replace(number, "$1");

    /// <summary>How an older account may have it.</summary>
    public static string? WithHomeZero(string? number) => number is null ? null : CodeAndHomeZero().Replace(number, "${1}0");

    public static void RequireEmail([NotNull] string? email)
    {
        if (!IsEmail(email)) throw Refusal.Invalid("ERROR_USER_WITH_EMAIL_NOT_FOUND", "This isn't an e-mail address.");
    }

    public static void RequirePhoneNumber([NotNull] string? number)
    {
        if (!IsPhoneNumber(number)) throw Refusal.Invalid("ERROR_PHONE_NUMBER_FORMAT_INVALID", "This isn't a phone number.");
    }

    /// <summary>Looks at the number only where there is no address.</summary>
    public void RequireFree(string? email, string? number)
    {
        if (email is not null) RequireFreeEmail(email);
        else RequireFreePhoneNumber(number);
    }

    public void RequireFreeEmail(string? email)
    {
        RequireEmail(email);
        if (accounts.FindByEmail(email) is not null)
            throw Refusal.Invalid("ERROR_EMAIL_USED", "An account with this e-mail address already exists.");
    }

    public void RequireFreePhoneNumber(string? number)
    {
        RequirePhoneNumber(number);
        if (accounts.FindByPhoneNumber(number) is not null)
            throw Refusal.Invalid("ERROR_PHONE_NUMBER_USED", "An account with this phone number already exists.");
    }

    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s.]+\z")]
    private static partial Regex Email();

    [GeneratedRegex(@"^\+[0-9]{8,15}\z")]
    private static partial Regex PhoneNumber();

    /// <summary>
    /// In Italy, San Marino, the Vatican, Benin, Burkina Faso, the Congo, Côte d'Ivoire and Tajikistan the 0 belongs to the number. Codes
    /// have three digits unless they are among the shorter ones.
    /// </summary>
    [GeneratedRegex(
        @"^(\+(?!39|37[89]|22[569]|242|992)(?>[17]|2[07]|3[0-46]|4[013-9]|5[1-8]|6[0-6]|8[1246]|9[0-58]|[2-9][0-9]{2}))0*(?=[0-9]+\z)")]
    private static partial Regex CodeAndHomeZero();
}
