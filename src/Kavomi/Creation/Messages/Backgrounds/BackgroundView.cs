using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A background to choose. Those that are yet to be painted carry a mark.</summary>
public sealed class BackgroundView : CellView
{
    [Expected] private Button _button = null!;
    [Expected] private RawImage _image = null!;
    [Expected] private SceneObject _selectionOutline = null!;
    [Expected] private SceneObject _aiIcon = null!;

    private readonly DelayedRetry _retry;
    private SetLocationBackgroundThumbnailProvider _thumbnailProvider = null!;
    private CancellationTokenSource? _cancellationSource;

    public BackgroundView() => _retry = new DelayedRetry(this, ShowThumbnail, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public event Action<IBackgroundOption>? Clicked;

    public IBackgroundOption? Background { get; private set; }

    public Texture? Texture => _image.Texture;

    public void Init(IBackgroundOption background, SetLocationBackgroundThumbnailProvider thumbnailProvider)
    {
        (Background, _thumbnailProvider) = (background, thumbnailProvider);
        _image.Texture = null;
        _aiIcon.SetActive(background.Type == BackgroundOptionType.GenerationSettings);
        _retry.Reset();
        ShowThumbnail();
    }

    public void SetSelected(bool isSelected) => _selectionOutline.SetActive(isSelected);

    protected override void OnCreated() => _button.OnClick += () => Clicked?.Invoke(Background!);

    protected override void OnDestroyed()
    {
        _cancellationSource.CancelAndDispose();
        _cancellationSource = null;
    }

    private async void ShowThumbnail()
    {
        _cancellationSource.CancelAndDispose();
        var source = _cancellationSource = new CancellationTokenSource();
        var texture = await _thumbnailProvider.GetThumbnailAsync(Background!, source.Token);
        if (IsDestroyed || source != _cancellationSource) return;

        _image.Texture = texture;
        if (texture is null) _retry.Schedule();
    }
}
