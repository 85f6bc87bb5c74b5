/*
 * Switches between three input sections so that only the one for the current login method is used.
 * A section's input is stored on the method and its validity passed on through InputValidated; a
 * submit is passed on as Submitted. ChangeVerificationMethod must be called with a method before
 * input is taken, and with null when the page closes.
 */
using Modules.AccountVerification;
using Ravura.AccountVerification.Models;
using UIManaging.Pages.OnBoardingPage;

namespace UIManaging.Pages.AccountVerification;

/// <summary>Takes the address, number or password of a login method, in the section for its kind.</summary>
public sealed class VerificationMethodInputsHandler : Component, ITypedInput
{
    [Expected] private OnboardingEmailSection _emailSection = null!;
    [Expected] private OnboardingPhoneSection _phoneSection = null!;
    [Expected] private OnboardingPasswordSection _passwordSection = null!;

    private IVerificationMethod? _method;

    public event Action<bool>? InputValidated;

    public event Action? Submitted;

    /// <summary>
    /// Null without a method, or for a type that is not typed in, such as GoogleId; the calls
    /// through it then do nothing.
    /// </summary>
    private CredentialSection? CurrentSection => _method?.Type switch
    {
        CredentialType.Email => _emailSection,
        CredentialType.PhoneNumber => _phoneSection,
        CredentialType.Password => _passwordSection,
        _ => null,
    };

    /// <summary>Begins with an empty field. Null hides them all, so that no password stays in one.</summary>
    public void ChangeVerificationMethod(IVerificationMethod? method)
    {
        // CurrentSection follows _method, so the old section must be hidden before the assignment.
        // Going from email to password in the other order would hide the password section and
        // leave the email one open.
        CurrentSection?.Hide();
        _method = method;
        CurrentSection?.Show();
    }

    public void ShowValidationError(string error) => CurrentSection?.ShowValidationError(error);

    public void ResumeTyping() => CurrentSection?.ResumeTyping();

    protected override void OnCreated()
    {
        foreach (var section in new CredentialSection[] { _emailSection, _phoneSection, _passwordSection })
        {
            section.InputValidated += _ => TakeInput(section);
            section.Submitted += () => Submitted?.Invoke();
        }
    }

    private void TakeInput(CredentialSection section)
    {
        // All three sections stay subscribed, so input from one that is not current must not
        // overwrite the method's.
        if (_method is null || section != CurrentSection) return;

        _method.Input = AccountVerificationService.ToVerificationMethodModel(section.Credentials).Input;
        // Validity is judged from the Input just stored; the section's own verdict is ignored.
        InputValidated?.Invoke(_method.IsInputValid());
    }
}
