/*
 * Holds the texts about login methods and puts together those that name a method. Fixed texts are
 * public and read directly, whereas names and templates are private and reached through the Get
 * methods, which choose a template by operation and outcome and fill in the method's name. Names
 * come in two forms: GetMethodName gives the one that stands alone, GetNameInSentence the one for
 * the middle of a sentence. The templates are filled with one argument, so a translation that uses
 * {1} would make string.Format throw.
 */
using Modules.AccountVerification.Events;
using Ravura.AccountVerification.Models;

namespace UIManaging.Localization;

/// <summary>What pages, popups and snack bars say about login methods.</summary>
public sealed class AccountVerificationLocalization : LocalizedTexts
{
    public string UnlinkFailedMessage => Text();
    public string AddLabel => Text();
    public string ChangeLabel => Text();
    public string LinkedLabel => Text();
    public string UnlinkAction => Text();
    public string ChangeAction => Text();
    public string SendCodeButtonLabel => Text();
    public string ContinueButtonLabel => Text();
    public string FinishButtonLabel => Text();
    public string PhoneNumberUsedError => Text();
    public string UpdateMethodPageDescription => Text();
    public string UpdatePasswordPageDescription => Text();

    private string Email => Text();
    private string PhoneNumber => Text();
    private string Password => Text();
    private string AppleId => Text();
    private string GoogleId => Text();
    private string EmailInSentence => Text();
    private string PhoneNumberInSentence => Text();
    private string PasswordInSentence => Text();
    private string UpdateMethodPageAddPasswordHeader => Text();
    private string UpdateMethodPageAddHeader => Text();
    private string UpdateMethodPageChangeHeader => Text();
    private string MethodAddedMessage => Text();
    private string MethodChangedMessage => Text();
    private string MethodRemovedMessage => Text();
    private string MethodAddedFailedMessage => Text();
    private string MethodChangedFailedMessage => Text();
    private string MethodRemovedFailedMessage => Text();
    private string MethodInvalidError => Text();

    /// <summary>
    /// Throws for a type without a name here, so a new CredentialType needs an arm in this switch
    /// before it can be shown.
    /// </summary>
    public string GetMethodName(CredentialType type) => type switch
    {
        CredentialType.Email => Email,
        CredentialType.PhoneNumber => PhoneNumber,
        CredentialType.Password => Password,
        CredentialType.AppleId => AppleId,
        CredentialType.GoogleId => GoogleId,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>
    /// The order of the arms matters: adding a password has a header of its own without a name in
    /// it, and would otherwise fall to the general Add arm. Email with Add gives
    /// UpdateMethodPageAddHeader filled with EmailInSentence; Password with Change reaches the last
    /// arm, as does every operation other than Add.
    /// </summary>
    public string GetHeader(CredentialType type, VerificationMethodOperationType operationType) => (type, operationType) switch
    {
        (CredentialType.Password, VerificationMethodOperationType.Add) => UpdateMethodPageAddPasswordHeader,
        (_, VerificationMethodOperationType.Add) => string.Format(UpdateMethodPageAddHeader, GetNameInSentence(type)),
        _ => string.Format(UpdateMethodPageChangeHeader, GetNameInSentence(type)),
    };

    /// <summary>
    /// Apple and Google have no separate form for sentences, so GetNameInSentence falls back to
    /// GetMethodName for them.
    /// </summary>
    public string GetInvalidMessage(CredentialType type) => string.Format(MethodInvalidError, GetNameInSentence(type));

    /// <summary>
    /// Add and Change are matched by name, and the last two arms take what remains, which is how a
    /// removal gets its message. A failed Change of a password gives MethodChangedFailedMessage
    /// filled with Password, the form that stands alone.
    /// </summary>
    public string GetMethodUpdatedMessage(VerificationMethodUpdateResult result) => string.Format(
        (result.OperationType, result.IsSuccess) switch
        {
            (VerificationMethodOperationType.Add, true) => MethodAddedMessage,
            (VerificationMethodOperationType.Add, false) => MethodAddedFailedMessage,
            (VerificationMethodOperationType.Change, true) => MethodChangedMessage,
            (VerificationMethodOperationType.Change, false) => MethodChangedFailedMessage,
            (_, true) => MethodRemovedMessage,
            (_, false) => MethodRemovedFailedMessage,
        },
        GetMethodName(result.Type));

    /// <summary>Which letters are small depends on the language, so these names are texts of their own.</summary>
    private string GetNameInSentence(CredentialType type) => type switch
    {
        CredentialType.Email => EmailInSentence,
        CredentialType.PhoneNumber => PhoneNumberInSentence,
        CredentialType.Password => PasswordInSentence,
        _ => GetMethodName(type),
    };
}
