/*
 * Loads one picture for the owner in ContextData and fades it in. OnInitialized picks the file,
 * Ask chooses the matching request, and Load shows the result. BeforeCleanup cancels the request
 * and destroys the texture, which this view owns once it is shown.
 */
using Engine.Tweens;
using Extensions;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;
using Ravura.Results;

namespace UIManaging.Common;

/// <summary>Shows the picture of an asset, a character or whatever else has one. The picture lives as long as the view shows it.</summary>
public sealed class ThumbnailLoader : BaseContextDataView<IThumbnailOwner>
{
    private const double FADE_SECONDS = 0.15;

    [Expected] private RawImage _thumbnail = null!;
    [Optional] private Resolution _resolution = Resolution._256x256;

    [Inject] private IStorageRavura _ravura = null!;

    private CancellationTokenSource? _cancellationSource;

    public event Action? OnThumbnailReady;

    protected override void OnInitialized()
    {
        // Null means that the wanted resolution exists. Otherwise the first file stands in: if 256
        // is wanted and only 512 is there, 512 is requested. Without files nothing is loaded.
        if (ContextData!.Files is [var first, ..]) Load(ContextData, ContextData.Files.Exists(file => file.Resolution == _resolution) ? null : first);
    }

    protected override void BeforeCleanup()
    {
        _cancellationSource.CancelAndDispose();
        _cancellationSource = null;
        if (_thumbnail == null) return;

        _thumbnail.Texture?.Destroy();
        _thumbnail.Texture = null;
    }

    /// <summary>Some have only one file, whatever its size, and it may be the thing itself.</summary>
    private async void Load(IThumbnailOwner owner, FileInfo? only)
    {
        var source = _cancellationSource = new CancellationTokenSource();
        var result = await Ask(owner, only, source.Token);
        if (!result.IsSuccess || result.Object is not Texture texture) return;

        // Cleanup or a newer load has replaced the source while this one waited. The texture has
        // no other owner yet, so it is destroyed here.
        if (_cancellationSource != source || IsDestroyed)
        {
            texture.Destroy();
            return;
        }

        _thumbnail.Texture = texture;
        _thumbnail.Color = Color.WHITE with { A = 0 };
        _ = _thumbnail.FadeTo(1, FADE_SECONDS).Play();
        OnThumbnailReady?.Invoke();
    }

    private Task<GetAssetResult> Ask(IThumbnailOwner owner, FileInfo? only, CancellationToken token)
    {
        var resolution = only is null ? _resolution : only.Resolution ?? Resolution._256x256;
        if (owner is AssetInfo asset) return _ravura.GetThumbnailAsync(asset, resolution, cacheFile: true, token);
        // A main file is the picture itself and is fetched as the asset, not as a thumbnail.
        return only is { FileType: FileType.MainFile }
            ? _ravura.GetAssetAsync(owner, cacheFile: true, token)
            : _ravura.GetThumbnailAsync((IFilesAttachedEntity)owner, resolution, cacheFile: true, token);
    }
}
