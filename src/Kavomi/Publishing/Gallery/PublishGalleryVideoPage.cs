/*
 * Shows the publish form for a video file, with a thumbnail and a full preview in a media player.
 * Displaying the page fills the form only for new arguments, so coming back with the same ones
 * keeps what the user entered. Filling also starts loading the thumbnail, which may arrive after
 * the page has moved on to another video. The page owns the thumbnail texture and destroys it when
 * it is replaced or when the page goes.
 */
using Common;
using Modules.AppsFlyerManaging;
using Navigation.Args;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.PageHeader;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>Publishes a video file of the user's own.</summary>
public sealed class PublishGalleryVideoPage : PublishPageBase<PublishGalleryVideoPageArgs, NonLevelVideoPostSettingsPanel>
{
    [Expected] private CanvasGroup _controls = null!;
    [Expected] private NonLevelVideoPostPreviewPanel[] _previewPanels = [];
    [Expected] private SceneObject _preview = null!;
    [Expected] private MediaPlayer _player = null!;

    [Inject] private INativeGallery _nativeGallery = null!;
    [Inject] private IAttributionClient _attribution = null!;

    /// <summary>
    /// The arguments the form now shows. Also tells a late thumbnail whether it still belongs to
    /// the page.
    /// </summary>
    private PublishGalleryVideoPageArgs? _filledFrom;
    private Texture? _videoThumbnail;

    public override PageId Id => PageId.PublishGalleryVideoPage;

    public void CancelVideoPreview()
    {
        _player.Close();
        _preview.SetActive(false);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _player.Events += occurred =>
        {
            // A video that ends or fails closes its own preview, so the user is not left with a
            // blank player over the form.
            if (occurred.Type is MediaEventType.FinishedPlaying or MediaEventType.Error) CancelVideoPreview();
        };
    }

    protected override void OnDisplayStart(PublishGalleryVideoPageArgs args)
    {
        // HandOver switches the controls off, so a page that is displayed again has to switch them
        // back on.
        _controls.Interactable = true;
        VideoPostAttributesModel.UploadVideo.Value = true;
        if (_filledFrom != args) Fill(args);
        base.OnDisplayStart(args);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _videoThumbnail?.Destroy();
    }

    /// <summary>The flow leaves by itself.</summary>
    protected override void HandOver(VideoUploadingSettings settings)
    {
        // Comes first, so that a second tap cannot publish the video again while the flow is
        // leaving.
        _controls.Interactable = false;
        OpenPageArgs.OnMoveForward?.Invoke(settings);
        _attribution.SendEvent(PublishingExtensions.VIDEO_CREATED_EVENT);
    }

    private void Fill(PublishGalleryVideoPageArgs args)
    {
        Form.Header.Init(new PageHeaderArgs(null, new ButtonArgs(null, () => Leave(args.OnMoveBack ?? Manager.MoveBack))));
        Form.TypeSelection.Init(args.PublishingType);
        PostSettingsPanel.Init();
        VideoMessageSettingsPanel.ShareDestinationData = new ShareDestinationData(args.ShareDestination);
        // Clears the previous video's picture at once, so it is not seen while the new one loads.
        ShowThumbnail(null);
        // Must be set before LoadThumbnail: a thumbnail that is ready at once would otherwise be
        // compared with the old arguments and thrown away.
        _filledFrom = args;
        LoadThumbnail(args);
    }

    private async void LoadThumbnail(PublishGalleryVideoPageArgs args)
    {
        var thumbnail = await _nativeGallery.GetVideoThumbnail(args.VideoData.Path);
        // The page may be gone or show another video after the wait. No one else holds this
        // texture then, so it is destroyed here.
        if (IsDestroyed || _filledFrom != args) thumbnail?.Destroy();
        else ShowThumbnail(thumbnail);
    }

    private void ShowThumbnail(Texture? thumbnail)
    {
        // The panels get the new texture before the old one is destroyed, so they never hold a
        // dead one.
        foreach (var panel in _previewPanels) panel.Initialize(new NonLevelVideoPostPreviewPanelModel(PreviewVideo, thumbnail));
        _videoThumbnail?.Destroy();
        _videoThumbnail = thumbnail;
    }

    private void PreviewVideo()
    {
        _preview.SetActive(true);
        _player.Open(OpenPageArgs.VideoData.Path, MediaLocation.File, autoPlay: true);
    }
}
