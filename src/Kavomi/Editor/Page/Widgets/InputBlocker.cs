using Extensions;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Takes all touches while the page must not be used.</summary>
public sealed class InputBlocker : Component
{
    [Expected] private Image _transparentOverlay = null!;

    public bool IsBlocking => _transparentOverlay.SceneObject.IsActive;

    public void Block() => Switch(true);

    public void UnBlock() => Switch(false);

    public void Switch(bool isOn) => _transparentOverlay.SetActive(isOn);
}
