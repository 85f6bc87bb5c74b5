/*
 * Fills a reusable list cell with a set location's name, thumbnail and selection marks. Setup
 * stores the model and starts loading the thumbnail, which arrives later through Show. Clicks are
 * passed to the model's callback.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

public sealed class SetLocationUIItemModel
{
    public required SetLocationFullInfo SetLocationFullInfo { get; init; }
    /// <summary>
    /// Changing this doesn't redraw the cell; call RefreshSelectionState afterwards.
    /// </summary>
    public bool IsSelected { get; set; }
    public Action<SetLocationFullInfo>? OnClick { get; init; }
}

/// <summary>A set location to choose, with its picture and name.</summary>
public sealed class SetLocationUIItem : CellView
{
    [Optional] private Resolution _thumbnailResolution = Resolution._256x256;
    [Expected] private SceneObject[] _selectionSceneObjects = [];
    [Expected] private RawImage _image = null!;
    [Expected] private Label _text = null!;
    [Expected] private Button _button = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly TextureLoader _loader;
    private SetLocationUIItemModel _model = null!;

    public SetLocationUIItem() => _loader = new TextureLoader(this, Show);

    public void Setup(SetLocationUIItemModel model)
    {
        _model = model;
        RefreshSelectionState();
        _text.Text = model.SetLocationFullInfo.Name;
        // The cell may have shown another place before, so its former load is dropped before the
        // new one starts.
        _loader.Clear();
        // An answer that holds no texture becomes null here, which Show turns into an invisible
        // image.
        _loader.Load(async token => (await _ravura.GetThumbnailAsync(
            model.SetLocationFullInfo, _thumbnailResolution, cacheFile: true, token)).Object as Texture);
    }

    public void RefreshSelectionState()
    {
        foreach (var mark in _selectionSceneObjects) mark.SetActive(_model.IsSelected);
    }

    public void SetAlpha(float alpha) => _image.Color = _image.Color with { A = alpha };

    /// <summary>
    /// The model is read at the time of the click, so this one subscription serves each model the
    /// cell is given later.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => _model.OnClick?.Invoke(_model.SetLocationFullInfo);

    protected override void OnDestroyed() => _loader.Clear();

    private void Show(Texture? texture)
    {
        _image.Texture = texture;
        // This overwrites an alpha set through SetAlpha before the thumbnail arrived.
        SetAlpha(texture is null ? 0 : 1);
    }
}
