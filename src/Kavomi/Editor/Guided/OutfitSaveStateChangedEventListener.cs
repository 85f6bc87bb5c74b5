namespace UIManaging.Pages.LevelEditor;

/// <summary>Shows a notice while an outfit is still being saved and the user can already go on.</summary>
public sealed class OutfitSaveStateChangedEventListener : Component
{
    [Expected] private SceneObject _notice = null!;

    [Inject] private LevelEditorPageModel _levelEditorPageModel = null!;

    protected override void OnEnabled()
    {
        _levelEditorPageModel.OutfitSaveStarted += OnSaveStarted;
        _levelEditorPageModel.OutfitSaved += OnSaveFinished;
    }

    protected override void OnDisabled()
    {
        _levelEditorPageModel.OutfitSaved -= OnSaveFinished;
        _levelEditorPageModel.OutfitSaveStarted -= OnSaveStarted;
        _notice.SetActive(false);
    }

    private void OnSaveStarted() => _notice.SetActive(true);

    private void OnSaveFinished() => _notice.SetActive(false);
}
