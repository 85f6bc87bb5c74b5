using Navigation.Core;
using UIManaging.Common;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.MusicSelection;

public sealed class UsedVideoSoundsPopupConfiguration(IReadOnlyList<UsedSoundItemModel> sounds)
    : PopupConfiguration(PopupType.UsedVideoSounds, null, null)
{
    public IReadOnlyList<UsedSoundItemModel> Sounds => sounds;
}

/// <summary>Lists the sounds of a video that has several.</summary>
public sealed class UsedVideoSoundsPopup : BasePopup<UsedVideoSoundsPopupConfiguration>
{
    [Expected] private ViewSpawner _rows = null!;
    [Expected] private Button _outsideButton = null!;

    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated() => _outsideButton.OnClick += Hide;

    protected override void OnConfigure(UsedVideoSoundsPopupConfiguration configuration)
    {
        foreach (var row in _rows.Spawn<UsedSoundItemModel, UsedSoundItem>(configuration.Sounds))
        {
            row.OpenSoundPageRequested -= OpenSoundPage;
            row.OpenSoundPageRequested += OpenSoundPage;
        }
    }

    private void OpenSoundPage(UsedSoundItemModel sound)
    {
        Hide();
        _pageManager.MoveNext(new VideosBasedOnSoundPageArgs(sound));
    }
}

public sealed class UsedSoundItem : FeedSoundItemBase;
