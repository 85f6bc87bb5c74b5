/*
 * Shows an error text in a panel that a button makes taller and shorter again. Fold does both: it
 * switches the extended panel, turns the button and animates the height. The new size is reckoned
 * from the present one, so _isExpanded and the panel must stay in step.
 */
using System.Numerics;
using Engine.Device;
using Engine.Tweens;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Shows an error to those who can mend it. It unfolds to the whole text, which can be copied.</summary>
public sealed class ExceptionPopup : InformationPopup<ExceptionPopupConfiguration>
{
    private const float EXPAND_SIZE = 600f;
    private const double EXPAND_DURATION = 0.1;

    [Expected] private Button _quitButton = null!;
    [Expected] private Button _expandButton = null!;
    [Expected] private Button _copyMessageButton = null!;
    [Expected] private RectTransform _panelRect = null!;
    [Expected] private SceneObject _extendedMessagePanel = null!;
    [Optional] private Vector3 _expandButtonRotation = new(-180f, 0f, 0f);

    private bool _isExpanded;
    private Motion? _folding;

    protected override void OnCreated()
    {
        _quitButton.OnClick += Hide;
        _expandButton.OnClick += () => Fold(!_isExpanded);
        _copyMessageButton.OnClick += () => Clipboard.Current.Text = DescriptionText!.Text;
    }

    protected override void OnConfigure(ExceptionPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _extendedMessagePanel.SetActive(false);
    }

    protected override void OnHidden()
    {
        if (_isExpanded) Fold(false);
        // Ends at once the folding begun above, so that the next showing starts at the small size
        // with a usable button.
        _folding?.Complete();
    }

    private void Fold(bool isExpanded)
    {
        // The running motion must end before the size is read: caught at 700 on the way from 400
        // to 1000, folding back would end at 100 instead of 400. Its callback also enables the
        // button, so it has to come before the disabling.
        _folding?.Complete();
        _isExpanded = isExpanded;
        _expandButton.Interactable = false;
        _expandButton.Transform.LocalRotation = isExpanded ? Rotations.FromEuler(_expandButtonRotation) : Quaternion.Identity;
        _extendedMessagePanel.SetActive(isExpanded);
        var size = _panelRect.SizeDelta + new Vector2(0f, isExpanded ? EXPAND_SIZE : -EXPAND_SIZE);
        _folding = _panelRect.SizeTo(size, EXPAND_DURATION).InRealTime().OnComplete(() => _expandButton.Interactable = true).Play();
    }
}
