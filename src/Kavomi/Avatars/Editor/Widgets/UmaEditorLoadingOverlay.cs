using System.Collections;
using Extensions;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Covers the editor while it loads, and offers to give up when that takes too long.</summary>
public sealed class UmaEditorLoadingOverlay : Component
{
    private const double CANCEL_BUTTON_APPEAR_TIME = 30;

    [Expected] private Button _cancelButton = null!;

    private Action? _onCancelButtonClicked;

    public void Show(Action? onCancelClicked)
    {
        _onCancelButtonClicked = onCancelClicked;
        _cancelButton.SetActive(false);
        SceneObject.SetActive(true);
        StopAllRoutines();
        StartRoutine(OfferCancel());
    }

    public void Hide() => SceneObject.SetActive(false);

    protected override void OnCreated() => _cancelButton.OnClick += () => _onCancelButtonClicked?.Invoke();

    private IEnumerator OfferCancel()
    {
        yield return Wait.Seconds(CANCEL_BUTTON_APPEAR_TIME);
        _cancelButton.SetActive(true);
    }
}
