using System.Text.RegularExpressions;
using Common;
using Ravura.AccountVerification.Models;

namespace Modules.AccountVerification;

/// <summary>A login method that is being added, changed, proven or removed.</summary>
public interface IVerificationMethod
{
    /// <summary>Told with each input whether it can be right.</summary>
    event Action<bool> InputValidated;

    CredentialType Type { get; }

    /// <summary>The address, the number, the password, or the user's id at another company.</summary>
    string? Input { get; set; }

    /// <summary>The code that was sent to the address or number.</summary>
    string? VerificationCode { get; set; }

    /// <summary>Proves the user: by another login method, or by the company that vouches for them.</summary>
    string? VerificationToken { get; set; }
}

public sealed class VerificationMethod(CredentialType type) : IVerificationMethod
{
    public event Action<bool>? InputValidated;

    public CredentialType Type => type;

    public string? Input
    {
        get;
        set
        {
            field = value;
            InputValidated?.Invoke(this.IsInputValid());
        }
    }

    public string? VerificationCode { get; set; }

    public string? VerificationToken { get; set; }
}

public static partial class VerificationMethodExtensions
{
    private const int SHOWN_DIGITS = 4;

    [GeneratedRegex(@"^([\w\.\-]+)@([\w\-]+)((\.(\w){2,3})+)\z")]
    private static partial Regex EMAIL_REGEX { get; }

    [GeneratedRegex(@"^\+\d{11,15}\z")]
    private static partial Regex PHONE_NUMBER_REGEX { get; }

    public static bool IsInputValid(this IVerificationMethod method) => method.Type switch
    {
        CredentialType.Email => EMAIL_REGEX.IsMatch(method.Input ?? ""),
        CredentialType.PhoneNumber => PHONE_NUMBER_REGEX.IsMatch(method.Input ?? ""),
        CredentialType.Password => method.Input?.Length >= Constants.Onboarding.MIN_PASSWORD_LENGTH,
        _ => throw new ArgumentOutOfRangeException(nameof(method)),
    };

    /// <summary>Enough of an address or number for its owner to know it.</summary>
    public static string GetCredentialsMasked(this IVerificationMethod method) => method.Type switch
    {
        CredentialType.Email => MaskEmail(method.Input ?? ""),
        CredentialType.PhoneNumber => MaskNumber(method.Input ?? ""),
        _ => throw new ArgumentOutOfRangeException(nameof(method)),
    };

    private static string MaskEmail(string email)
    {
        var at = email.IndexOf('@');
        return at < 2 ? email : $"{email[0]}***{email[(at - 1)..]}";
    }

    private static string MaskNumber(string number)
    {
        var hidden = number.Length - 2 * SHOWN_DIGITS;
        return hidden < 0 ? number : number[..SHOWN_DIGITS] + new string('*', hidden) + number[^SHOWN_DIGITS..];
    }
}
