/*
 * Lists the sounds of a video, one row each, and leads from a row to the page with that sound's
 * videos. Configuring the popup spawns the rows, hooks them up and fits the scroll view to their
 * number. Choosing a row hides the popup before the page opens.
 */
using System.Numerics;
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
    /// <summary>Half a row shows that there are more.</summary>
    private const float MOST_ROWS_IN_VIEW = 6.5f;

    [Expected] private ScrollView _scrollView = null!;
    [Expected] private ViewSpawner _rows = null!;
    [Expected] private Button _outsideButton = null!;

    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated() => _outsideButton.OnClick += Hide;

    protected override void OnConfigure(UsedVideoSoundsPopupConfiguration configuration)
    {
        foreach (var row in _rows.Spawn<UsedSoundItemModel, UsedSoundItem>(configuration.Sounds))
        {
            // A row that has been hooked up before would otherwise open the page twice; removing a
            // handler that is not there does nothing.
            row.OpenSoundPageRequested -= OpenSoundPage;
            row.OpenSoundPageRequested += OpenSoundPage;
        }

        // Three sounds give a height of 3 rows, ten give 6.5.
        _scrollView.SceneObject.Rect!.Height = Math.Min(configuration.Sounds.Count, MOST_ROWS_IN_VIEW) * _rows.ViewTemplate.Rect!.Height;
        _scrollView.Position = Vector2.Zero;
    }

    private void OpenSoundPage(UsedSoundItemModel sound)
    {
        Hide();
        _pageManager.MoveNext(new VideosBasedOnSoundPageArgs(sound));
    }
}

public sealed class UsedSoundItem : FeedSoundItemBase;
