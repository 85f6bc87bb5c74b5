using Modules.SignUp;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common.InputFields;
using UIManaging.Localization;

namespace UIManaging.Pages.OnBoardingPage;

public class OnBoardingTextInputPageArgs : OnBoardingBasePageArgs
{
    public override PageId TargetPage => PageId.OnBoardingTextInputPage;

    public SpecializationType RegistrationType { get; init; }

    public InputType InputType { get; init; }

    public ContentType ContentType { get; init; }

    public string PlaceholderText { get; init; } = "";

    public string InitialText { get; init; } = "";

    /// <summary>Goes before <see cref="InitialText"/>, unless it gives nothing.</summary>
    public Func<string?>? InitialTextFunction { get; init; }

    public int MaxCharactersAmount { get; init; } = 25;

    public Action<string>? OnInputChanged { get; init; }

    /// <summary>Gets the text that the user goes on with.</summary>
    public Action<string>? SetFinishedText { get; init; }

    /// <summary>The first of two checks before the user may go on.</summary>
    public Func<Task<ValidationResult>>? ValidationCheck { get; init; }

    /// <summary>What to say when the first check fails, in place of its own error.</summary>
    public string? ValidationErrorCodeOverride { get; init; }

    public Func<Task<ValidationResult>>? IsAllowedToContinue { get; init; }

    public Func<string, string> FormatValidationText { get; init; } = static text => text;

    /// <summary>A tap on the message that a check has failed.</summary>
    public Action? ValidationFailedButtonClicked { get; init; }

    public bool ShowChangeFlowButton { get; init; }

    public string ChangeFlowButtonText { get; init; } = "";

    public Action? ChangeFlowButtonClicked { get; init; }
}

/// <summary>Asks for one line of text, and has it checked before the user goes on.</summary>
public class OnBoardingTextInputPage<TArgs> : OnBoardingBasePage<TArgs> where TArgs : OnBoardingTextInputPageArgs
{
    private const string TOO_MANY_REQUESTS = "ERROR_PHONE_NUMBER_TOO_MANY_REQUESTS";
    private const string RETRY_NOT_AVAILABLE = "ERROR_PHONE_NUMBER_RETRY_NOT_AVAILABLE";

    [Expected] private SpecializedInputFieldBase[] _registrationInputFields = [];
    [Expected] private Button _validationFailedButton = null!;
    [Expected] private Label _validationText = null!;
    [Expected] private Button _changeFlowButton = null!;
    [Expected] private Label _changeFlowButtonText = null!;

    [Inject] private OnboardingServerErrorLocalization _errorLocalization = null!;

    public override PageId Id => PageId.OnBoardingTextInputPage;

    protected SpecializedInputFieldBase CurrentRegistrationInputField { get; private set; } = null!;

    public void DisplayErrorMessage(string message)
    {
        _validationFailedButton.Interactable = true;
        _validationText.Text = OpenPageArgs.FormatValidationText(message);
    }

    protected override void OnInit(PageManager pageManager)
    {
        base.OnInit(pageManager);
        _validationFailedButton.OnClick += () => OpenPageArgs.ValidationFailedButtonClicked?.Invoke();
        _changeFlowButton.OnClick += () => OpenPageArgs.ChangeFlowButtonClicked?.Invoke();
    }

    protected override void OnDisplayStart(TArgs args)
    {
        foreach (var field in _registrationInputFields) field.Hide();
        CurrentRegistrationInputField = Array.Find(_registrationInputFields, field => field.Type == args.RegistrationType)
            ?? throw new InvalidOperationException($"The page has no field for {args.RegistrationType}.");
        CurrentRegistrationInputField.Initialize(new SpecializedInputFieldModel
        {
            InitialText = args.InitialTextFunction?.Invoke() ?? args.InitialText,
            PlaceHolderText = args.PlaceholderText,
            InputType = args.InputType,
            ContentType = args.ContentType,
            CharacterLimit = args.MaxCharactersAmount,
            OnValueChanged = OnValueChanged,
            OnKeyboardSubmit = OnContinueButtonClicked,
        });
        CurrentRegistrationInputField.Display();
        base.OnDisplayStart(args);
        _validationText.Text = "";
        _validationFailedButton.Interactable = false;
        _changeFlowButton.SceneObject.SetActive(args.ShowChangeFlowButton);
        _changeFlowButtonText.Text = args.ChangeFlowButtonText;
    }

    protected virtual void OnValueChanged(string value)
    {
        _validationText.Text = "";
        OpenPageArgs.OnInputChanged?.Invoke(value);
        RefreshContinueButtonInteractivity();
        if (OpenPageArgs.InputCheckerFunction is null) ContinueButton.Interactable = true;
    }

    /// <summary>Enter and the button lead here; one check runs at a time.</summary>
    protected override void OnContinueButtonClicked()
    {
        if (ContinueButton.CanInteract) ContinueButton.Run(CheckAndContinue);
    }

    private async Task CheckAndContinue()
    {
        var (args, text) = (OpenPageArgs, CurrentRegistrationInputField.ApplyTextAlterations());
        args.SetFinishedText?.Invoke(text);
        var errorCode = await FindError(args);
        if (!IsShowing(args) || CurrentRegistrationInputField.ApplyTextAlterations() != text) return;

        if (errorCode is null) base.OnContinueButtonClicked();
        else DisplayValidationError(errorCode);
    }

    /// <summary>Null when both checks are passed.</summary>
    private static async Task<string?> FindError(TArgs args)
    {
        if (args.ValidationCheck is { } check && await check() is { IsValid: false } first)
            return args.ValidationErrorCodeOverride ?? first.ErrorCode;

        return args.IsAllowedToContinue is { } isAllowed && await isAllowed() is { IsValid: false } second ? second.ErrorCode : null;
    }

    private void DisplayValidationError(string errorCode)
    {
        if (errorCode == RETRY_NOT_AVAILABLE) errorCode = TOO_MANY_REQUESTS;
        DisplayErrorMessage(_errorLocalization.GetLocalized(errorCode));
        _validationFailedButton.Interactable = errorCode != TOO_MANY_REQUESTS;
        CurrentRegistrationInputField.Select();
    }
}

public sealed class OnBoardingTextInputPage : OnBoardingTextInputPage<OnBoardingTextInputPageArgs>;
