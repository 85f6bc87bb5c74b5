using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A background to choose. Those that are yet to be painted carry a mark.</summary>
public sealed class BackgroundView : CellView
{
    [Expected] private Button _button = null!;
    [Expected] private RawImage _image = null!;
    [Expected] private SceneObject _selectionOutline = null!;
    [Expected] private SceneObject _aiIcon = null!;

    private CancellationTokenSource? _cancellationSource;

    public event Action<IBackgroundOption>? Clicked;

    public IBackgroundOption? Background { get; private set; }

    public Texture? Texture => _image.Texture;

    public async void Init(IBackgroundOption background, SetLocationBackgroundThumbnailProvider thumbnailProvider)
    {
        _cancellationSource.CancelAndDispose();
        var source = _cancellationSource = new CancellationTokenSource();
        Background = background;
        _image.Texture = null;
        _aiIcon.SetActive(background.Type == BackgroundOptionType.GenerationSettings);

        var texture = await thumbnailProvider.GetThumbnailAsync(background, source.Token);
        if (!IsDestroyed && source == _cancellationSource) _image.Texture = texture;
    }

    public void SetSelected(bool isSelected) => _selectionOutline.SetActive(isSelected);

    protected override void OnCreated() => _button.OnClick += () => Clicked?.Invoke(Background!);

    protected override void OnDestroyed()
    {
        _cancellationSource.CancelAndDispose();
        _cancellationSource = null;
    }
}
