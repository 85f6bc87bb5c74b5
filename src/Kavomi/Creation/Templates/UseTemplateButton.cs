/*
 * One button serves for templates, hashtags and other flows: the latest Setup decides its text and
 * what a tap does. For a template the tap checks the feature lock, then the template and its
 * music, then lets the user select a universe and begins the scenario. The stored _action doubles
 * as a mark of the current setup, by which a slow check finds out that the button has been given
 * to something else.
 */
using Modules.FeaturesOpening;
using Modules.LevelManaging.Editing;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem;

namespace UIManaging.Common;

/// <summary>Begins a video from a template, if its music may be played here, or with a hashtag.</summary>
public sealed partial class UseTemplateButton : ScenarioButton
{
    [Inject] private ITemplateProvider _templateProvider = null!;
    [Inject] private MusicDownloadHelper _musicDownloadHelper = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private IAppFeaturesManager _featuresManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private FeedLocalization _feedLocalization = null!;

    [Expected] private Label _buttonText = null!;

    /// <summary>
    /// Has no default, so a Setup must come before the first tap.
    /// </summary>
    private Action _action = null!;

    /// <param name="templateId">The template to begin from.</param>
    /// <param name="callback">For a flow that runs already; it replaces all that the button would do.</param>
    public void Setup(long templateId, Func<Task>? callback) =>
        Setup(_feedLocalization.UseTemplateButton, callback is null ? () => ApplyTemplate(templateId) : () => Run(callback));

    public void Setup(HashtagInfo hashtagInfo) => Setup(_feedLocalization.JoinHashtagButton, () => _universeManager.SelectUniverse(universe =>
    {
        Interactable = false;
        ScenarioManager.ExecuteNewLevelCreation(universe, hashtagInfo);
    }));

    protected override void OnClick() => _action();

    /// <summary>
    /// All public setups end here. The button becomes tappable again, even if an earlier flow had
    /// disabled it.
    /// </summary>
    private void Setup(string text, Action action)
    {
        ForgetWork();
        (_buttonText.Text, _action, Interactable) = (text, action, true);
    }

    /// <summary>Whether the user still waits for what the button stood for when he tapped it.</summary>
    private bool IsAwaited(Action action) => IsActiveAndEnabled && action == _action;

    private void ApplyTemplate(long templateId)
    {
        // Asked before any request, so a locked user gets the popup at once.
        if (!_featuresManager.IsCreationNewLevelAllowed)
        {
            _popupManagerHelper.ShowLockedLevelCreationFeaturePopup(_featuresManager.ChallengesRemainedForEnablingNewLevelCreation);
            return;
        }

        Run(() => CheckAndApply(templateId));
    }

    private async Task CheckAndApply(long templateId)
    {
        // Kept to compare after the wait. Each Setup makes a new closure, so even a second Setup
        // for the same template counts as a change.
        var action = _action;
        // The music is checked only if the template was found; without a template the button isn't
        // usable.
        var isUsable = await _templateProvider.GetTemplateEvent(templateId, isAwaited: true) is { } ev
            && await _musicDownloadHelper.CheckIfMusicAvailableAsync(ev);
        if (!isUsable || !IsAwaited(action)) return;

        _universeManager.SelectUniverse(universe =>
        {
            Interactable = false;
            // The scenario gets a TemplateInfo with nothing but its Id set, not the event that was
            // fetched for the check.
            ScenarioManager.ExecuteNewLevelCreationBasedOnTemplate(new CreateNewLevelBasedOnTemplateScenarioArgs
            {
                Universe = universe, Template = new TemplateInfo { Id = templateId }, OnCancelCallback = AllowTap,
            });
        });
    }
}
