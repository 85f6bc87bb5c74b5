/*
 * Shows the name input or a locked layout, and hands an accepted name to the opener's callback
 * before it moves back. A tap on the rename button first asks to make the video public if it
 * isn't, and then has the name checked. The check waits for the server, and meanwhile the user can
 * type, leave or open the page for something else. So the name, the args and _hasLeft are compared
 * again before the result is used.
 */
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.EditTemplate;

/// <summary>Takes the name of a template, and has it checked.</summary>
public class EditTemplatePage : GenericPage<EditTemplatePageArgs>
{
    /// <summary>
    /// Bounds the search for a free name, since each try costs a request.
    /// </summary>
    private const int MOST_NUMBERS = 20;

    [Expected] private InputField _inputField = null!;
    [Expected] private Button _renameButton = null!;
    [Expected] private Label _errorText = null!;
    [Expected] private SceneObject _generateHeader = null!;
    [Expected] private SceneObject _defaultLayout = null!;
    [Expected] private SceneObject _lockedLayout = null!;

    [Inject] private TemplateNameValidator _nameValidator = null!;
    [Inject] private EditTemplateLocalization _localization = null!;
    [Inject] private PopupManager _popupManager = null!;

    /// <summary>
    /// Set once the user has agreed. The args still say that the video isn't public, so without
    /// this flag Rename would ask again without end.
    /// </summary>
    private bool _privacyMessageDisplayed;
    private bool _hasLeft;

    public override PageId Id => PageId.EditTemplate;

    public void GoBack()
    {
        // Set before the page moves back, so that a check still running can't report a name after
        // the user gave up.
        _hasLeft = true;
        OpenPageArgs.BackButtonCallback?.Invoke();
        Manager.MoveBack();
    }

    protected override void OnInit(PageManager pageManager)
    {
        _renameButton.OnClick += Rename;
        _inputField.OnValueChanged += OnNameChanged;
    }

    protected override void OnDisplayStart(EditTemplatePageArgs args)
    {
        base.OnDisplayStart(args);
        var isUnlocked = args.IsTemplateCreationUnlocked || args.OpenForRename;
        _defaultLayout.SetActive(isUnlocked);
        _lockedLayout.SetActive(!isUnlocked);
        _generateHeader.SetActive(!args.OpenForRename);
        _privacyMessageDisplayed = _hasLeft = false;
        _inputField.SetTextWithoutNotify(args.TemplateName ?? "");
        // The text was set without notice, so the handler is called by hand to set the button and
        // to clear an error from the last visit.
        OnNameChanged(_inputField.Text);
        if (isUnlocked) _inputField.Select();
    }

    private void OnNameChanged(string name)
    {
        _renameButton.Interactable = name != "";
        ShowError(null);
    }

    private void ShowError(string? problem)
    {
        _errorText.Text = problem ?? "";
        _errorText.SceneObject.SetActive(problem is not null);
    }

    private void Rename()
    {
        var args = OpenPageArgs;
        if (!args.IsVideoPublic && !_privacyMessageDisplayed)
        {
            AskToMakePublic(args);
            return;
        }

        _renameButton.Run(() => CheckAndRename(args));
    }

    private async Task CheckAndRename(EditTemplatePageArgs args)
    {
        var name = _inputField.Text.TrimEnd();
        // Renaming "Roof" to "roof" passes without a request, as the name belongs to this template
        // already.
        var isOwnName = args.OpenForRename && name.Equals(args.TemplateName, StringComparison.OrdinalIgnoreCase);
        var isOffered = !args.OpenForRename && name == args.TemplateName;
        var problem = isOwnName ? null : await _nameValidator.FindProblem(name);

        // Others were offered the same name, and whoever leaves it as it is doesn't mind its number.
        for (var tries = 0; isOffered && problem == _localization.TemplateNameTaken && tries < MOST_NUMBERS && IsUnchanged(); tries++)
        {
            // A taken "Roof" becomes "Roof 2", then "Roof 3". The input has to follow, because
            // IsUnchanged compares it with the name.
            name = TemplateNameValidator.MakeNameLike(name);
            _inputField.SetTextWithoutNotify(name);
            problem = await _nameValidator.FindProblem(name);
        }

        // If the user typed on or left, neither an error nor a rename follows from the old name.
        if (!IsUnchanged()) return;

        ShowError(problem);
        if (problem is not null) return;

        _hasLeft = true;
        args.NameUpdatedCallback?.Invoke(true, name);
        Manager.MoveBack();

        // Trimmed as at the start, so a space added at the end during the wait doesn't count as a
        // change.
        bool IsUnchanged() => !_hasLeft && IsShowing(args) && name == _inputField.Text.TrimEnd();
    }

    private void AskToMakePublic(EditTemplatePageArgs args) => _popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDark,
        Title = _localization.TemplateVideoPrivacyPopupTitle,
        Description = _localization.TemplateVideoPrivacyPopupText,
        YesButtonText = _localization.TemplateVideoPrivacyPopupYesText,
        NoButtonText = _localization.TemplateVideoPrivacyPopupNoText,
        OnYes = () =>
        {
            args.SetVideoPublicCallback?.Invoke();
            _privacyMessageDisplayed = true;
            // Goes through Rename again, which now skips the question and starts the check.
            Rename();
        },
    });
}

public sealed class EditTemplateFeedPage : EditTemplatePage
{
    public override PageId Id => PageId.EditTemplateFeed;
}
