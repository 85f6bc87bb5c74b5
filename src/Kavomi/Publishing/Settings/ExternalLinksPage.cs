/*
 * Lets the user switch a link on or off and edit it, and hands the result to the opener through
 * OnSave. Typing only refreshes the icons, half a second after the last change; a link is passed
 * on by Save, once ExternalLinks recognises its type. Switching off is reported at once.
 * UpdateLink redraws what depends on the text and the toggle.
 */
using Models;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

public sealed class ExternalLinksPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.ExternalLinks;

    public override bool ReturnsToOpener => true;

    /// <summary>A link is in use.</summary>
    public bool IsActive { get; init; }

    public string? CurrentLink { get; init; }

    /// <summary>Told <see cref="ExternalLinkType.Invalid"/> when the link is switched off.</summary>
    public Action<ExternalLinkType, string>? OnSave { get; init; }
}

/// <summary>Edits the one link that a star creator may attach to a video.</summary>
public sealed class ExternalLinksPage : GenericPage<ExternalLinksPageArgs>
{
    private const float LINK_UPDATE_TIME = 0.5f;
    private const float FADE_INACTIVE_VALUE = 0.5f;

    [Expected] private Toggle _useLinkToggle = null!;
    [Expected] private CanvasGroup _linkArea = null!;
    [Expected] private InputField _linkInput = null!;
    [Expected] private Label _errorMessage = null!;
    [Expected] private SceneObject _discordIcon = null!;
    [Expected] private SceneObject _otherLinkIcon = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;

    public override PageId Id => PageId.ExternalLinks;

    /// <summary>
    /// The field itself keeps what was typed. An empty one gives the bare protocol, which counts as
    /// Invalid.
    /// </summary>
    private string Link => ExternalLinks.FixLinkProtocol(_linkInput.Text.Trim());

    public void GoBack() => Manager.MoveBack();

    public void Save()
    {
        var type = ExternalLinks.GetLinkType(Link);
        if (type == ExternalLinkType.Invalid)
        {
            // A refresh still waiting from the last keystroke would hide the error again.
            StopAllRoutines();
            _errorMessage.Text = _linkInput.Text == "" ? Terms.Current.Get("LINK_EMPTY") : Terms.Current.Get("LINK_INVALID");
            _errorMessage.SceneObject.SetActive(true);
            // OnSave must not be called here, as Invalid tells the opener that the link is
            // switched off.
            return;
        }

        OpenPageArgs.OnSave?.Invoke(type, Link);
        _snackBarHelper.ShowInformationShortSnackBar(Terms.Current.Get("LINK_ADDED"));
    }

    protected override void OnCreated()
    {
        _useLinkToggle.OnValueChanged += OnToggleChanged;
        _linkInput.OnValueChanged += OnLinkChanged;
    }

    protected override void OnDisplayStart(ExternalLinksPageArgs args)
    {
        // Set silently, because OnToggleChanged would report a link as switched off while the page
        // is only opening.
        _useLinkToggle.SetIsOnWithoutNotify(args.IsActive);
        _linkInput.SetTextWithoutNotify(args.CurrentLink ?? "");
        UpdateLink();
        base.OnDisplayStart(args);
    }

    private void OnToggleChanged(bool isOn)
    {
        UpdateLink();
        if (isOn) _linkInput.Select();
        else OpenPageArgs.OnSave?.Invoke(ExternalLinkType.Invalid, Link);
    }

    private void OnLinkChanged(string text)
    {
        // Every change restarts the pause: after keystrokes at 0 and 0.3 seconds the icons change
        // at 0.8.
        StopAllRoutines();
        StartRoutine(UpdateAfterPause());

        IEnumerator<Wait> UpdateAfterPause()
        {
            yield return Wait.RealSeconds(LINK_UPDATE_TIME);
            UpdateLink();
        }
    }

    private void UpdateLink()
    {
        var type = ExternalLinks.GetLinkType(Link);
        _discordIcon.SetActive(type == ExternalLinkType.Discord);
        _otherLinkIcon.SetActive(type == ExternalLinkType.OtherLink);
        // Also clears the error of a failed Save.
        _errorMessage.SceneObject.SetActive(false);
        _linkArea.Interactable = _useLinkToggle.IsOn;
        _linkArea.Alpha = _useLinkToggle.IsOn ? 1 : FADE_INACTIVE_VALUE;
    }
}
