using Modules.KavomiUMA;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.UmaEditorPage.Ui;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>What a user does again and again in the character editor.</summary>
internal sealed class WardrobeUser(User user)
{
    private const int MOST_ROWS = 12;

    private static readonly Dictionary<long, long[]> BOTTOMS_BY_GENDER = new()
    {
        [1] = [12102, 12103, 12104, 12201, 12101],
        [2] = [12202, 12203, 12204, 12205, 12206, 12201],
        [4] = [12401, 12104, 12205, 12101],
    };

    public ICharacterEditor Editor => user.Get<ICharacterEditor>();

    /// <summary>Those that are made for whoever is being dressed, first what no starting look has.</summary>
    public long[] Bottoms => BOTTOMS_BY_GENDER[GenderId];

    public long Trousers => Bottoms[0];

    /// <summary>What covers the page while it loads takes taps before it can be seen.</summary>
    public bool IsReady => user.IsAt(PageId.UmaEditorNew)
        && !user.Get<PopupManagerHelper>().IsLoadingOverlayShowing && !Target.All<UmaEditorLoadingOverlay>().Any()
        && user.World.Scenes.FindComponent<UMACharacterEditorRoom>()?.Avatar != null;

    /// <summary>Also in the wardrobe of the recording editor.</summary>
    private long GenderId => Target.All<WardrobePanelUIBase>().First().GenderId;

    public static Target TileOf(long itemId) => Target.Of<WardrobeUIItem>(tile => tile.Entity?.Id == itemId);

    /// <summary>The same garment as it is made for whoever is being dressed.</summary>
    public long CutOf(long itemId) => user.Await(user.Get<IRavura>().GetFitGenderWardrobe(itemId, GenderId)).Model!.Id;

    public bool Wears(long itemId) => Editor.GetCharacterWardrobes().Exists(item => item.Id == itemId);

    public void OpenFromFeed()
    {
        user.Tap("Me");
        user.Tap(Target.Named("Wardrobe"));
        WaitUntilReady();
    }

    public void WaitUntilReady()
    {
        user.WaitForPage(PageId.UmaEditorNew);
        user.WaitUntil(() => IsReady, "the character");
        user.WaitForData();
    }

    /// <summary>What seemed to fail may still come to a good end by itself.</summary>
    public void Save()
    {
        user.WaitUntil(() => !user.Get<PopupManager>().IsPopupOpen(PopupType.ContentSaving), "the end of the saving");
        if (IsReady) user.Tap(Target.Named("Save"));
    }

    /// <summary>Taps tabs, categories and sub-categories, one after the other.</summary>
    public void Browse(params string[] way)
    {
        foreach (var step in way)
        {
            user.Tap(step);
            user.Watch(0.3);
            user.WaitForData();
        }
    }

    public void Choose(long itemId) => user.Tap(TileOf(itemId));

    /// <summary>Scrolls the open list to an item further down, or from under what lies above the list's end.</summary>
    public void ScrollTo(long itemId)
    {
        for (var row = 0; !TileOf(itemId).Candidates.Any(tile => Reach.FindObstacle(tile) is null) && row < MOST_ROWS; row++)
        {
            user.WaitFor<WardrobeItemsHolder>().GetComponentInChildren<RecyclingScroller>()!.JumpToDataIndex(row);
            user.Watch(0.2);
        }
    }

    public void PutOn(long itemId)
    {
        Choose(itemId);
        user.WaitUntil(() => Wears(itemId), $"item {itemId} on the character");
        user.Watch(0.6);
    }

    /// <summary>Stops the server just before a tap, and waits until it is back.</summary>
    public void TapWithoutServer(Target target, Target message)
    {
        var place = user.Locate(target);
        user.StopServer();
        user.Finger.Tap(place);
        user.WaitFor(message);
        user.TakePictureNow("no-server");
        user.WaitForServer();
    }
}
