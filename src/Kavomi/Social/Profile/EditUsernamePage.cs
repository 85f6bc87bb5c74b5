/*
 * Lets the user choose a name and hands it to the opener through UpdateRequested. Edits go through
 * OnNameChanged to the input panel, whose verdict enables the action button for a valid, changed
 * name. The opener can run its saving on that button through args.Saving.
 */
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.OnBoardingPage;

namespace UIManaging.Pages.EditProfile;

/// <summary>The user chooses another name. Whoever opened the page saves it.</summary>
public sealed class EditUsernamePage : EditorPage<EditUsernamePageArgs>
{
    [Expected] private InputField _inputField = null!;
    [Expected] private UsernameInputPanel _usernameInputPanel = null!;
    [Expected] private Label _updateStatusInfo = null!;

    [Inject] private EditUsernameLocalization _localization = null!;

    public override PageId Id => PageId.EditUsername;

    protected override bool IsChanged => _inputField.Text != LocalUser.NickName;

    /// <summary>
    /// Without a date, default lies in the year 1, so the wait is negative and the name may be
    /// changed.
    /// </summary>
    private TimeSpan Wait => (LocalUser.UsernameUpdateAvailableOn ?? default) - Time.UtcNow;

    public override void Save() => OpenPageArgs.UpdateRequested?.Invoke(_inputField.Text);

    protected override void OnInit(PageManager pageManager)
    {
        _inputField.OnValueChanged += OnNameChanged;
        _usernameInputPanel.SuggestionTaken += _inputField.SetTextWithoutNotify;
        _usernameInputPanel.InputValidated += isValid => ActionButton.Interactable = isValid && IsChanged;
        _inputField.OnEndEdit += OnEndEdit;
    }

    protected override void OnDisplayStart(EditUsernamePageArgs args)
    {
        args.Saving = ActionButton.Run;
        _inputField.SetTextWithoutNotify(args.Name);
        // Called by hand, as the text was set without notification.
        OnNameChanged(args.Name);
        var canUpdate = Wait <= TimeSpan.Zero;
        _inputField.Interactable = _usernameInputPanel.CanRandomize = canUpdate;
        _updateStatusInfo.SceneObject.SetActive(!canUpdate);
        // Days drops the fraction: 2 days and 5 hours give 2, while 3 hours give 0, which is
        // raised to 1.
        _updateStatusInfo.Text = _localization.GetNextUsernameUpdateInfo(Math.Max(1, Wait.Days));
        base.OnDisplayStart(args);
        if (canUpdate) _inputField.Select();
    }

    private void OnNameChanged(string name)
    {
        // One's own name skips the panel's usual check, also in other case: "Sunny" to "sunny" is
        // accepted, and IsChanged, which minds the case, counts it as a change.
        var hasNameAlready = name.Equals(LocalUser.NickName, StringComparison.OrdinalIgnoreCase);
        if (hasNameAlready) _usernameInputPanel.Accept(name);
        else _usernameInputPanel.OnInputChanged(name);
    }

    private void OnEndEdit(EditEnd end)
    {
        // The keyboard's key saves only when the button could, so it cannot get round the
        // validation.
        if (end.Reason == EditEndReason.KeyboardDone && ActionButton.CanInteract) Save();
    }
}
