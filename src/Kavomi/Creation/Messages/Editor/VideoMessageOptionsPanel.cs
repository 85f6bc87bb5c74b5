using Navigation.Args;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.VideoMessage;

/// <summary>The menu of the video-message editor: upload a video, or record one in the level editor instead.</summary>
public sealed class VideoMessageOptionsPanel : SwitchEditorOptionsPanelBase
{
    [Expected] private Button _enterLevelEditorButton = null!;

    public event Action? EnterLevelEditorButtonClicked;

    public event Action<NonLeveVideoData>? GalleryVideoForUploadingPicked;

    public void SetEnterLevelEditorButtonInteractability(bool isInteractable) => SetWaiting(!isInteractable);

    protected override void OnCreated()
    {
        base.OnCreated();
        _enterLevelEditorButton.OnClick += () => EnterLevelEditorButtonClicked?.Invoke();
    }

    protected override void OnVideoSelected(NonLeveVideoData nonLeveVideoData) => GalleryVideoForUploadingPicked?.Invoke(nonLeveVideoData);
}
