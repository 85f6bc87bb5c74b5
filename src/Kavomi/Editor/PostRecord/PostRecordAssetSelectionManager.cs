using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The selector panel of the post-record editor. It stays open until a change has arrived, since closing confirms it.</summary>
public sealed class PostRecordAssetSelectionManager : AssetSelectionViewManager
{
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private CharacterSwitch _characterSwitch = null!;

    [Inject] private PostRecordEditorPageModel _editorPageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;

    private bool _isPurchasable;

    /// <summary>The user has chosen something that has not begun to load yet.</summary>
    public bool IsChangeAwaited { get; set; }

    protected override bool CanClose => !IsChangeAwaited && !IsSceneChanging && !IsCovered;

    private bool IsCovered => _editorPageModel.CurrentState is PostRecordEditorState.CameraAngle or PostRecordEditorState.ShoppingCart;

    private bool IsSceneChanging => _levelManager.IsChangingOutfit || _levelManager.IsReplacingCharacter || _levelManager.IsLoadingAssets();

    public void Open(AssetSelectorsHolder holder, bool isPurchasable)
    {
        (_isPurchasable, IsChangeAwaited) = (isPurchasable, false);
        SceneObject.SetActive(true);
        _characterSwitch.SceneObject.SetActive(_editorPageModel.CurrentAssetType is DbModelType.BodyAnimation or DbModelType.Outfit);
        Initialize(holder);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _editorPageModel.StateChanged += state => _canvasGroup.SetEnable(state != PostRecordEditorState.CameraAngle);
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _editorPageModel.OnAssetSelectionViewOpened(_isPurchasable);
    }

    protected override void Close()
    {
        base.Close();
        _editorPageModel.OnAssetSelectionViewClosed();
    }

    /// <summary>What was chosen here counts, as if the user had closed the panel first.</summary>
    protected override void OnApplicationQuit()
    {
        if (IsInitialized && !IsCovered) Close();
    }
}
