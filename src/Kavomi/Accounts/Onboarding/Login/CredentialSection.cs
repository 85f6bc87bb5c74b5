using System.Collections;
using Ravura.Authorization;
using UIManaging.Localization;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>Where a popup or page gets credentials from, whatever their kind.</summary>
public interface ICredentialsProvider
{
    ICredentials Credentials { get; }

    void ShowValidationError(string message);
}

/// <summary>A part of a form that judges what is typed, and that Enter hands in.</summary>
public interface ITypedInput
{
    event Action<bool>? InputValidated;

    /// <summary>Enter was pressed in the last field.</summary>
    event Action? Submitted;

    /// <summary>Puts the user back into the last field, which Enter has left.</summary>
    void ResumeTyping();
}

public static class TypedInputExtensions
{
    /// <summary>The button can be used while the input is valid, and Enter leads on whenever a tap on the button would.</summary>
    public static void LeadOnWith(this ITypedInput input, ProgressButton button, Action leadOn)
    {
        input.InputValidated += isValid => button.Interactable = isValid;
        input.Submitted += () =>
        {
            if (button.IsBusy || button.IsWorking) return;

            if (button.CanInteract) leadOn();
            else input.ResumeTyping();
        };
    }
}

/// <summary>Asks for one kind of credentials. It looks only at their form; its host asks the server about them.</summary>
public abstract class CredentialSection : Component, ICredentialsProvider, ITypedInput
{
    /// <summary>The field that is typed into first.</summary>
    [Expected] protected InputField FirstField { get; private set; } = null!;

    /// <summary>The one whose frame turns red, and below which the message stands.</summary>
    [Expected] private FieldFrame _validationError = null!;

    [Optional] private TappableText? _validationErrorButton;

    [Inject] private OnBoardingLocalization _texts = null!;

    public event Action<bool>? InputValidated;

    /// <summary>The message says that the user is new here, or is not; a lost connection tells neither.</summary>
    public event Action? ValidationErrorClicked;

    public event Action? Submitted;

    /// <summary>As typed until now.</summary>
    public abstract ICredentials Credentials { get; }

    public void Show()
    {
        SceneObject.SetActive(true);
        OnShown();
        Focus(FirstField);
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        _validationError.Problem = "";
        foreach (var field in GetComponentsInChildren<InputField>(true)) field.SetTextWithoutNotify("");
    }

    /// <summary>Also lets the user try again at once.</summary>
    public void ShowValidationError(string message)
    {
        ShowProblem(message);
        if (IsActiveAndEnabled) ResumeTyping();
    }

    public void ResumeTyping() => Focus(_validationError.GetComponent<InputField>()!);

    protected virtual void OnShown() { }

    /// <summary>Where the user is typing by now, he stays.</summary>
    protected void ShowProblem(string message) => _validationError.Problem = message;

    /// <summary>Any edit begins a new try, so an old message goes.</summary>
    protected void Report(bool isValid)
    {
        _validationError.Problem = "";
        InputValidated?.Invoke(isValid);
    }

    protected override void OnCreated()
    {
        if (_validationErrorButton != null) _validationErrorButton.OnClick += OnValidationErrorClicked;
        _validationError.GetComponent<InputField>()!.OnSubmit += _ => Submitted?.Invoke();
    }

    private void OnValidationErrorClicked()
    {
        if (_validationError.Problem != _texts.ConnectionFailed) ValidationErrorClicked?.Invoke();
    }

    /// <summary>In the next frame: until then the field that is left still lets go.</summary>
    protected void Focus(InputField field)
    {
        StartRoutine(FocusInNextFrame());

        IEnumerator FocusInNextFrame()
        {
            yield return null;
            field.Select();
        }
    }
}

/// <summary>A text that does something when it is tapped.</summary>
[Needs(typeof(Label))]
public sealed class TappableText : Component, IPointerClickHandler
{
    [Optional] public UIEvent OnClick { get; set; } = new();

    public void OnPointerClick(PointerData pointer) => OnClick.Invoke();
}
