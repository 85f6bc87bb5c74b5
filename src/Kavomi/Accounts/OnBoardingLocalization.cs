/*
 * Holds the texts for signing up and logging in, and maps error codes of the identity server to
 * texts. The properties of the first class each fetch one text, which other classes show or
 * format. The second class uses an error code directly as the key of its text and falls back to a
 * general one for unknown codes.
 */
namespace UIManaging.Localization;

/// <summary>The texts of signing up and logging in; one whose name ends in Format or Description may hold a placeholder.</summary>
public sealed class OnBoardingLocalization : LocalizedTexts
{
    /// <summary>
    /// Shown both for a login whose request was lost and when OnboardingLoadingState gives up.
    /// Text() gets no argument, so the property's name is all that tells these texts apart; look at
    /// how Text() finds its entry before renaming one.
    /// </summary>
    public string ConnectionFailed => Text();
    public string BirthdateTitle => Text();
    /// <summary>
    /// OnboardingBirthdayState formats this with four values: {0} the terms link, {1} a colour, {2}
    /// the privacy link, {3} a colour. A higher placeholder would throw a FormatException.
    /// </summary>
    public string BirthdateDescription => Text();
    public string BirthdateFutureAgeMessage => Text();
    public string BirthdateMinAgeMessage => Text();
    public string EmailIsWrong => Text();
    /// <summary>
    /// ErrorsManager shows this text for a wrong password.
    /// </summary>
    public string UsernameContentErrorMessage => Text();
    public string EmailLoginValidationOverrideMessage => Text();
    public string PhoneLoginValidationOverrideMessage => Text();
    public string EmailSignUpValidationOverrideMessage => Text();
    public string PhoneSignUpValidationOverrideMessage => Text();
    public string PasswordTooShortFormat => Text();
    public string SignUpDescription => Text();
    public string SignUpEmailDescription => Text();
    public string SignUpPhoneDescription => Text();
    public string SignUpPasswordDescription => Text();
    public string SignUpCodeButton => Text();
    public string SignUpPasswordButton => Text();
    public string SignUpFailed => Text();
    public string GoToLogInTitle => Text();
    public string GoToLogInDescription => Text();
    public string GoToLogInYesButton => Text();
    public string GoToLogInNoButton => Text();
    public string AddLoginMethodDescription => Text();
    public string ContinueButton => Text();
    public string FollowButtonFormat => Text();
    public string FollowersCounterFormat => Text();
    public string VerificationCodeEmailDescription => Text();
    public string VerificationCodePhoneDescription => Text();
    /// <summary>
    /// ErrorsManager falls back to this text for error types other than a wrong email or password.
    /// </summary>
    public string VerificationCodeValidationOverrideMessage => Text();
    public string OutboxHintFormat => Text();
    public string ResendInButtonFormat => Text();
    public string ResendCodeButton => Text();
}

/// <summary>What to tell the user for an error code of the identity server.</summary>
public sealed class OnboardingServerErrorLocalization
{
    /// <summary>
    /// The value is both the error code and the key of the text, so it can't be changed on one side
    /// alone.
    /// </summary>
    public const string PhoneNumberFormatInvalid = "ERROR_PHONE_NUMBER_FORMAT_INVALID";
    public const string TooManyPasswords = "ERROR_PASSWORD_TOO_MANY_TRIES";

    private const string UNKNOWN_REASON = "ON_BOARDING_VERIFICATION_CODE_VALIDATION_OVERRIDE_MESSAGE";

    /// <summary>A code that this version doesn't know yet is nothing to read.</summary>
    public string GetLocalized(string code) => Terms.Current.Get(Terms.Current.Has(code) ? code : UNKNOWN_REASON);
}
