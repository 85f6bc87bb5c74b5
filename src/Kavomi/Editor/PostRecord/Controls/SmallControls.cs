using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The button that stops a preview of the whole level, as far as the page shows and hides it between the level's pieces.</summary>
public sealed class CancelPreviewButton : Component
{
    public bool IsShown => SceneObject.IsActiveInHierarchy;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);
}

/// <summary>Shows its mark while the selected event has music.</summary>
public sealed class IsMusicEnabledToggle : Component
{
    [Expected] private SceneObject _musicEnabledSceneObject = null!;

    [Inject] private ILevelEditor _levelManager = null!;

    /// <summary>Neither choosing another event nor removing a song is reported as a change of song.</summary>
    protected override void OnUpdate() => _musicEnabledSceneObject.SetActive(_levelManager.IsSongSelected);
}
