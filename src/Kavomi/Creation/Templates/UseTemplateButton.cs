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

/// <summary>Begins a video from a template, if its music may be played here, or one with a hashtag.</summary>
public sealed class UseTemplateButton : ButtonBase
{
    [Expected] private Label _buttonText = null!;

    [Inject] private ITemplateProvider _templateProvider = null!;
    [Inject] private MusicDownloadHelper _musicDownloadHelper = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IAppFeaturesManager _featuresManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private FeedLocalization _feedLocalization = null!;

    private long _templateId;
    private Action? _callback;

    /// <param name="templateId">The template to begin from.</param>
    /// <param name="callback">For a flow that runs already; it replaces all that the button would do.</param>
    public void Setup(long templateId, Action? callback)
    {
        (_templateId, _callback, Interactable) = (templateId, callback, true);
        _buttonText.Text = _feedLocalization.UseTemplateButton;
    }

    public void Setup(HashtagInfo hashtagInfo)
    {
        (_callback, Interactable) = (() => JoinHashtag(hashtagInfo), true);
        _buttonText.Text = _feedLocalization.JoinHashtagButton;
    }

    protected override void OnClick() => (_callback ?? ApplyTemplate)();

    private async void ApplyTemplate()
    {
        if (!_featuresManager.IsCreationNewLevelAllowed)
        {
            _popupManagerHelper.ShowLockedLevelCreationFeaturePopup(_featuresManager.ChallengesRemainedForEnablingNewLevelCreation);
            return;
        }

        var templateId = _templateId;
        Interactable = false;
        var isUsable = await _templateProvider.GetTemplateEvent(templateId) is { } ev && await _musicDownloadHelper.CheckIfMusicAvailableAsync(ev);
        AllowTap();
        if (!isUsable || IsDestroyed || !IsActiveAndEnabled || templateId != _templateId) return;

        _universeManager.SelectUniverse(universe =>
        {
            Interactable = false;
            _scenarioManager.ExecuteNewLevelCreationBasedOnTemplate(new CreateNewLevelBasedOnTemplateScenarioArgs
            {
                Universe = universe, Template = new TemplateInfo { Id = templateId }, OnCancelCallback = AllowTap,
            });
        });
    }

    private void JoinHashtag(HashtagInfo hashtagInfo) => _universeManager.SelectUniverse(universe =>
    {
        Interactable = false;
        _scenarioManager.ExecuteNewLevelCreation(universe, hashtagInfo);
    });

    private void AllowTap()
    {
        if (!IsDestroyed) Interactable = true;
    }
}
