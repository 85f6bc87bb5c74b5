/*
 * Takes its states from the page model's StateChanged event, which the base class subscribes to on
 * creation and leaves on destruction.
 */
namespace UIManaging.Pages.LevelEditor;

public sealed class LevelEditorVisibilityChanger : VisibilityChanger<LevelEditorState>
{
    [Inject] private LevelEditorPageModel _pageModel = null!;

    protected override void StartListeningStateChanging(Action<LevelEditorState> onStateChanged) =>
        _pageModel.StateChanged += onStateChanged;

    protected override void StopListeningStateChanging(Action<LevelEditorState> onStateChanged) =>
        _pageModel.StateChanged -= onStateChanged;
}
