using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

public sealed class SetLocationUIItemModel
{
    public required SetLocationFullInfo SetLocationFullInfo { get; init; }
    public bool IsSelected { get; set; }
    public Action<SetLocationFullInfo>? OnClick { get; init; }
}

/// <summary>A set location to choose, with its picture and name. A picture that doesn't come is asked for again.</summary>
public sealed class SetLocationUIItem : CellView
{
    [Optional] private Resolution _thumbnailResolution = Resolution._256x256;
    [Expected] private SceneObject[] _selectionSceneObjects = [];
    [Expected] private RawImage _image = null!;
    [Expected] private Label _text = null!;
    [Expected] private Button _button = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly DelayedRetry _retry;
    private SetLocationUIItemModel _model = null!;
    private CancellationTokenSource? _cancellationTokenSource;

    public SetLocationUIItem() => _retry = new DelayedRetry(this, LoadThumbnail, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public void Setup(SetLocationUIItemModel model)
    {
        _model = model;
        RefreshSelectionState();
        ReleaseThumbnail();
        SetAlpha(0);
        _text.Text = model.SetLocationFullInfo.Name;
        _retry.Reset();
        LoadThumbnail();
    }

    public void RefreshSelectionState()
    {
        foreach (var mark in _selectionSceneObjects) mark.SetActive(_model.IsSelected);
    }

    public void SetAlpha(float alpha) => _image.Color = _image.Color with { A = alpha };

    protected override void OnCreated() => _button.OnClick += () => _model.OnClick?.Invoke(_model.SetLocationFullInfo);

    protected override void OnDestroyed()
    {
        _retry.Cancel();
        _cancellationTokenSource.CancelAndDispose();
        _cancellationTokenSource = null;
        ReleaseThumbnail();
    }

    private void ReleaseThumbnail()
    {
        _image.Texture?.Destroy();
        _image.Texture = null;
    }

    private async void LoadThumbnail()
    {
        _cancellationTokenSource.CancelAndDispose();
        var source = _cancellationTokenSource = new CancellationTokenSource();
        var result = await _ravura.GetThumbnailAsync(_model.SetLocationFullInfo, _thumbnailResolution, cacheFile: true, source.Token);
        if (source != _cancellationTokenSource)
        {
            if (result.Object is Texture late) late.Destroy();
            return;
        }

        if (result.Object is not Texture texture)
        {
            Log.Warning(result.ErrorMessage ?? "Wrong thumbnail format");
            _retry.Schedule();
            return;
        }

        _image.Texture = texture;
        SetAlpha(1);
    }
}
