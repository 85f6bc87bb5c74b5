/*
 * Presents one sound: its thumbnail, name, artist and usage count, a preview, a favourite toggle,
 * a button that starts a level with it and a grid of the videos that use it. The page arguments
 * carry the sound's model and build the grid's loader. On display the page hands each part either
 * the whole model or the bare sound, and the info panel finds out whether there is an uploader
 * whose profile can be opened.
 */
using Extensions;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

public sealed class VideosBasedOnSoundPageArgs(UsedSoundItemModel usedSoundModel) : PageArgs
{
    public override PageId TargetPage => PageId.VideosBasedOnSound;

    public UsedSoundItemModel UsedSoundModel => usedSoundModel;

    /// <summary>
    /// The page sees only the base loader; that the videos are chosen by sound is settled here.
    /// </summary>
    public BaseVideoListLoader GetVideoListLoader(PageManager pageManager, VideoManager videoManager, IRavura ravura) =>
        new SoundVideoListLoader(usedSoundModel.Sound, videoManager, pageManager, ravura);
}

/// <summary>One sound, the videos that use it, and a button to make another.</summary>
public sealed class VideosBasedOnSoundPage : GenericPage<VideosBasedOnSoundPageArgs>
{
    [Expected] private SoundThumbnail _soundThumbnail = null!;
    [Expected] private FeedSoundPreviewPanel _previewPanel = null!;
    [Expected] private UsedSoundInfoPanel _usedSoundInfoPanel = null!;
    [Expected] private FavoriteSoundToggle _favoriteSoundToggle = null!;
    [Expected] private UseFavoriteSoundButton _useFavoriteSoundButton = null!;
    [Expected] private VideoGrid _videosGrid = null!;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IRavura _ravura = null!;

    public override PageId Id => PageId.VideosBasedOnSound;

    public void GoBack() => Manager.MoveBack();

    protected override void OnDisplayStart(VideosBasedOnSoundPageArgs args)
    {
        var model = args.UsedSoundModel;
        _soundThumbnail.Initialize(model.Sound);
        _previewPanel.Initialize(model.Sound);
        _usedSoundInfoPanel.Initialize(model);
        _favoriteSoundToggle.Initialize(model);
        _useFavoriteSoundButton.Initialize(model.Sound);
        _videosGrid.Initialize(args.GetVideoListLoader(Manager, _videoManager, _ravura));
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // Disposes the adapter that the button holds for a favourite and lets go of its running
        // work.
        _useFavoriteSoundButton.CleanUp();
        // This is also what silences the preview: the panel stops the player during cleanup if its
        // toggle is on.
        _previewPanel.CleanUp();
        _soundThumbnail.CleanUp();
        base.OnHidingBegin(onComplete);
    }
}

/// <summary>Name, artist and use of a sound. The name of an uploader leads to the profile.</summary>
public sealed class UsedSoundInfoPanel : BaseContextDataView<UsedSoundItemModel>
{
    [Expected] private Label _soundName = null!;
    [Expected] private Label _artistName = null!;
    [Expected] private Label _usageCount = null!;
    [Expected] private Button _openSoundUploaderProfileButton = null!;
    [Expected] private SceneObject _arrow = null!;

    [Inject] private PageManager _pageManager = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    protected override void OnCreated() => _openSoundUploaderProfileButton.OnClick += OpenProfilePage;

    protected override void OnInitialized()
    {
        var (sound, count) = (ContextData!.Sound, ContextData.UsageCount);
        // Only user sounds can have an owner, and some of them have none. The button is then
        // disabled and the arrow hidden, while the artist name is still shown.
        var hasOwner = sound.GetOwner() is not null;
        _soundName.Text = sound.GetSoundName() ?? "";
        _artistName.Text = sound.GetArtistName() ?? "";
        // A count of 1 takes the singular text; 0 and 2 both take the other.
        _usageCount.Text = $"{count} {(count == 1 ? _localization.SingleUsageCount : _localization.UsageCount)}";
        _openSoundUploaderProfileButton.Interactable = hasOwner;
        _arrow.SetActive(hasOwner);
    }

    private void OpenProfilePage()
    {
        // The owner is read at the click, so the profile belongs to the sound shown at that
        // moment; without an owner nothing opens.
        if (ContextData?.Sound.GetOwner() is { } owner) _pageManager.MoveNext(new UserProfileArgs(owner.Id, owner.Nickname));
    }
}
