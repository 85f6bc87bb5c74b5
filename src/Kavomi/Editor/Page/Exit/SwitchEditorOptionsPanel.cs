using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The recording editor's menu: upload a video, or make a video message instead.</summary>
public sealed class SwitchEditorOptionsPanel : SwitchEditorOptionsPanelBase
{
    [Expected] private Button _videoMessageButton = null!;

    [Inject] private LevelEditorPageModel _pageModel = null!;
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    /// <summary>Offers only what the flow has a way to. False when that is nothing.</summary>
    public bool TryInit(LevelEditorArgs args)
    {
        var (acceptsFilms, hasMessages) = (args.OnOpenVideoUploadPageRequested is not null, args.OnCreateVideoMessageRequested is not null);
        Init();
        UploadOption.SetActive(acceptsFilms);
        _videoMessageButton.SceneObject.SetActive(hasMessages);
        return acceptsFilms || hasMessages;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _videoMessageButton.OnClick += OnVideoMessageClicked;
    }

    protected override void OnVideoSelected(NonLeveVideoData nonLeveVideoData) =>
        _pageModel.RequestNonLevelVideoUploading(nonLeveVideoData);

    private void OnVideoMessageClicked()
    {
        SetWaiting(true);
        if (_levelManager.IsLevelEmpty && !_pageModel.HasUserChangedAnyAssetFromOriginalTemplate())
            OpenVideoMessageEditor();
        else _popupManagerHelper.ShowStashEditorChangesPopup(OpenVideoMessageEditor, () => SetWaiting(false));
    }

    /// <summary>The user stays in this one when the other cannot be opened.</summary>
    private void OpenVideoMessageEditor()
    {
        Hide();
        _pageModel.RequestOpeningVideoMessageEditor();
    }
}
