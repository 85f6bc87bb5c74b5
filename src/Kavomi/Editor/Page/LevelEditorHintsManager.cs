using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The tips that explain the recording editor's controls.</summary>
public interface ILevelEditorTips
{
    void ShowLevelEditorTips();
}

/// <summary>Shows the editor's tips once the question about the camera is answered and the plain controls are on the screen.</summary>
public sealed class LevelEditorHintsManager(ILevelEditorTips[] tips, PopupManager popupManager, LevelEditorPageModel pageModel)
    : IStartable, IDisposable
{
    public void Initialize() => popupManager.PopupHidden += OnPopupHidden;

    public void Dispose()
    {
        pageModel.StateChanged -= OnStateChanged;
        popupManager.PopupHidden -= OnPopupHidden;
    }

    private void OnPopupHidden(PopupType type)
    {
        if (type != PopupType.CameraPermission) return;

        popupManager.PopupHidden -= OnPopupHidden;
        pageModel.StateChanged += OnStateChanged;
        OnStateChanged(pageModel.EditorState);
    }

    private void OnStateChanged(LevelEditorState state)
    {
        if (state != LevelEditorState.Default) return;

        pageModel.StateChanged -= OnStateChanged;
        foreach (var source in tips) source.ShowLevelEditorTips();
    }
}
