/*
 * Popups that ask the user for something: a choice among answers, a line of text, or a password.
 * Each sets its fields anew in OnConfigure, because PopupManager keeps popups and uses them again.
 * The fixed buttons are wired once in OnCreated, while the answer buttons are made for each
 * configuration. The text goes out through Hide, a choice through Answer, and a matching password
 * through OnSuccess.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks a question with as many answers as needed.</summary>
public sealed class QuestionPopup : InformationPopup<QuestionPopupConfiguration>
{
    [Expected] private RectTransform _buttonsParent = null!;
    [Expected] private OptionButton _answerButton = null!;

    private readonly List<OptionButton> _answerButtons = [];

    /// <summary>
    /// Null for no answer as well as for two or more, so GoBack and PopupManager's PressOnlyAnswer
    /// then click nothing.
    /// </summary>
    internal override Button? OnlyAnswer => _answerButtons is [var only] ? only.TargetButton : null;

    /// <summary>Among several answers the back key cannot choose.</summary>
    internal override void GoBack() => OnlyAnswer?.Click();

    protected override void OnConfigure(QuestionPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        // Buttons from the last question would otherwise stay beside the new ones, and OnlyAnswer
        // would count them.
        foreach (var button in _answerButtons) button.SceneObject.Destroy();
        _answerButtons.Clear();
        for (var i = 0; i < configuration.Answers.Count; i++) AddAnswer(i, configuration.Answers[i]);
    }

    private void AddAnswer(int index, KeyValuePair<string, Action?> answer)
    {
        var button = _answerButton.SceneObject.Copy(_buttonsParent).GetComponent<OptionButton>()!;
        button.NameText.Text = answer.Key;
        button.TargetButton.OnClick += () => Answer(answer.Value, index);
        button.SceneObject.SetActive(true);
        _answerButtons.Add(button);
    }
}

/// <summary>Asks for a line of text.</summary>
public sealed class InputPopup : InformationPopup<InputPopupConfiguration>
{
    [Expected] private InputField _inputField = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private Button _cancelButton = null!;

    protected override void OnCreated()
    {
        // Only confirming hands the text to Hide; cancelling hides without it.
        _confirmButton.OnClick += () => Hide(_inputField.Text);
        _cancelButton.OnClick += Hide;
    }

    protected override void OnConfigure(InputPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _inputField.PlaceholderText = configuration.PlaceholderText ?? "";
        _inputField.Text = "";
    }
}

/// <summary>Lets through who knows the word; others are told nothing.</summary>
public sealed class PasswordPopup : BasePopup<PasswordPopupConfiguration>
{
    [Expected] private InputField _inputField = null!;
    [Expected] private Button _confirmButton = null!;

    protected override void OnCreated() => _confirmButton.OnClick += Confirm;

    protected override void OnConfigure(PasswordPopupConfiguration configuration) => _inputField.Text = "";

    private void Confirm()
    {
        // Taken before Hide, so the comparison doesn't rest on what hiding does to Config or the
        // field.
        var (configuration, word) = (Config!, _inputField.Text);
        Hide();
        if (word == configuration.Password) configuration.OnSuccess?.Invoke();
    }
}
