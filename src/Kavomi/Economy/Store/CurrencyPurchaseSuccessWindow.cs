/*
 * Holds back the close action of an exchange until the user closes the window. Show stores the
 * action, Close runs it once while the window fades, and Dismiss drops it and tells the caller,
 * who must then bring the balance up to date.
 */
using Engine.Tweens;

namespace UIManaging.Popups.Store;

/// <summary>Shows what an exchange has brought, before it flies into the wallet.</summary>
public sealed class CurrencyPurchaseSuccessWindow : Component
{
    private const float CLOSE_FADE_DURATION = 0.5f;

    [Expected] private CanvasGroup _bodyCanvasGroup = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private Label _currencyAmount = null!;

    private Action? _onClose;

    public void Show(string currencyAmount, Action onClose)
    {
        // Added to those still waiting, so two exchanges confirmed in a row are both paid out on
        // one close, though the label shows the later amount.
        _onClose += onClose;
        _currencyAmount.Text = currencyAmount;
        // A fade still running from the last Close would otherwise hide the window again when it
        // completes.
        MotionRunner.KillAllOf(_bodyCanvasGroup);
        _bodyCanvasGroup.Alpha = 1;
        SceneObject.SetActive(true);
    }

    /// <summary>Goes at once, without its close action; true when there was one.</summary>
    public bool Dismiss()
    {
        var wasWaiting = _onClose is not null;
        _onClose = null;
        SceneObject.SetActive(false);
        return wasWaiting;
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += Close;
        _confirmButton.OnClick += Close;
    }

    private void Close()
    {
        if (_onClose is not { } onClose) return;

        // Cleared before the action runs, so a second tap during the fade finds nothing to pay
        // out.
        _onClose = null;
        _bodyCanvasGroup.FadeTo(0, CLOSE_FADE_DURATION).OnComplete(() => SceneObject.SetActive(false)).Play();
        onClose();
    }
}
