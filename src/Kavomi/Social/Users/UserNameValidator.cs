/*
 * Accepts a user name only if it consists wholly of ASCII letters, digits and the signs - . _ @ +,
 * and otherwise returns a localized message with the name put into it.
 */
using System.Text.RegularExpressions;
using UIManaging.Localization;

namespace UIManaging.Pages.Common.UsersManagement;

public readonly record struct UserNameValidationResult(bool IsValid, string? ErrorMessage = null);

public static partial class UserNameValidator
{
    /// <summary>
    /// The + refuses an empty name, and \z, unlike $, also refuses a line feed at the end, so
    /// "anna\n" fails.
    /// </summary>
    [GeneratedRegex(@"^[a-zA-Z0-9\-._@+]+\z")]
    private static partial Regex AllowedName { get; }

    public static UserNameValidationResult ValidateUserNameSymbols(string userName) => AllowedName.IsMatch(userName)
        ? new UserNameValidationResult(true)
        : new UserNameValidationResult(false, string.Format(Terms.Current.Get("USER_NAME_INVALID_FORMAT"), userName));
}
