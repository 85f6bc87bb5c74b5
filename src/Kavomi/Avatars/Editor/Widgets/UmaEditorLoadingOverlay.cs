using UIManaging.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Covers the editor while it loads, and offers to give up when that takes too long.</summary>
public sealed class UmaEditorLoadingOverlay : Component
{
    [Expected] private WayOut _wayOut = null!;

    public void Show(Action onCancelled)
    {
        SceneObject.SetActive(true);
        _wayOut.Offer(onCancelled);
    }

    public void Hide() => SceneObject.SetActive(false);
}
