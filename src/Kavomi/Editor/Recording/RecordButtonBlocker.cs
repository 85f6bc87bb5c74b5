using Extensions;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Stands in for the record button while a take must not start.</summary>
public sealed class RecordButtonBlocker : Component
{
    [Expected] private SceneObject _recordButton = null!;

    public void Switch(bool isActive)
    {
        _recordButton.SetActive(!isActive);
        SceneObject.SetActive(isActive);
    }
}
