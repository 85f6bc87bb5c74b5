/*
 * Shows the user's favourite sounds as a list and leads from a row to the videos that use its
 * sound. Each display builds a new list model and initializes the list with it, and each row hands
 * its sound to a preview panel. Hiding stops the music player before the list is cleaned up and
 * its model reset.
 */
using Modules.Sound;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

public sealed class SavedSoundsPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.SavedSounds;
}

/// <summary>The user's favourite sounds, to listen to and to get to their videos.</summary>
public sealed class SavedSoundsPage : GenericPage<SavedSoundsPageArgs>
{
    [Expected] private SavedSoundsList _savedSoundsList = null!;

    [Inject] private IMusicRavura _favouriteMusicService = null!;
    [Inject] private MusicLicenseValidator _musicLicenseValidator = null!;
    [Inject] private MusicPlayerController _musicPlayerController = null!;

    private FavoriteSoundsListModel? _listModel;

    public override PageId Id => PageId.SavedSounds;

    public void GoBack() => Manager.MoveBack();

    /// <summary>
    /// Hooked when a cell is instantiated rather than when it is filled, so showing another sound
    /// in the same cell adds no second handler. The sound comes with the event.
    /// </summary>
    protected override void OnInit(PageManager pageManager) => _savedSoundsList.OnCellViewInstantiatedEvent +=
        item => item.OpenSoundPageRequested += sound => pageManager.MoveNext(new VideosBasedOnSoundPageArgs(sound));

    protected override void OnDisplayStart(SavedSoundsPageArgs args)
    {
        _listModel = new FavoriteSoundsListModel(
            _favouriteMusicService, _musicLicenseValidator.IsPremiumSoundsEnabled, commercialOnly: false);
        _savedSoundsList.Initialize(_listModel);
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _musicPlayerController.Stop();
        _savedSoundsList.CleanUp();
        _listModel?.Reset();
        base.OnHidingBegin(onComplete);
    }
}

public sealed class SavedSoundsList : SoundList<SavedSoundItem, UsedSoundItemModel>;

public sealed class SavedSoundItem : FeedSoundItemBase
{
    [Expected] private FeedSoundPreviewPanel _soundPreviewPanel = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        // The panel tells by the sound's key whether it is the one playing, so it takes the bare
        // sound and not the row's model.
        _soundPreviewPanel.Initialize(ContextData!.Sound);
    }
}

public sealed class OpenSavedSoundsButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveNext(new SavedSoundsPageArgs());
}
