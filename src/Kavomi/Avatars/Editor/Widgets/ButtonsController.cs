/*
 * Reacts to avatar-processing and panel events for as long as the component exists. When a build
 * starts, the listed buttons that are in use are switched off and remembered, and the end of the
 * build switches on just those. The panel and cart handlers only show or hide scene parts, and are
 * set up only if there is an editor panel.
 */
using Extensions;
using Modules.KavomiUMA;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Takes buttons out of the way while the avatar is built, the colour picker is open or the cart is shown.</summary>
public sealed class ButtonsController : Component
{
    [Optional] private List<Button> _notInteractiveWhileUmaIsBuilding = [];
    [Optional] private List<SceneObject> _hiddenWhileDnaPanelIsShown = [];
    [Optional] private List<SceneObject> _hiddenWhileShoppingCartShonw = [];
    [Optional] private UmaEditorPanel? _umaEditorPanel;

    [Inject] private AvatarHelper _avatarHelper = null!;

    private Button[] _previouslyDisabledButtons = [];

    protected override void OnCreated()
    {
        _avatarHelper.StartedProcessingAvatar += OnBuildStarted;
        _avatarHelper.FinishedProcessingAvatar += OnBuildFinished;
        if (_umaEditorPanel == null) return;

        _umaEditorPanel.DNAPanelShown += isShown => _hiddenWhileDnaPanelIsShown.ForEach(part => part.SetActive(!isShown));
        _umaEditorPanel.ShoppingCartShown += isShown => _hiddenWhileShoppingCartShonw.ForEach(part => part.SetActive(!isShown));
    }

    protected override void OnDestroyed()
    {
        _avatarHelper.FinishedProcessingAvatar -= OnBuildFinished;
        _avatarHelper.StartedProcessingAvatar -= OnBuildStarted;
    }

    private void OnBuildStarted()
    {
        // Buttons that were already off are left out, so the end of a build does not wake them. A
        // new start replaces the list, so starts and finishes have to alternate.
        _previouslyDisabledButtons = [.. _notInteractiveWhileUmaIsBuilding.Where(button => button.Interactable)];
        foreach (var button in _previouslyDisabledButtons) button.Interactable = false;
    }

    private void OnBuildFinished()
    {
        foreach (var button in _previouslyDisabledButtons) button.Interactable = true;
    }
}
