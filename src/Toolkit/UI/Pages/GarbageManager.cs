using Engine.Files;
using Navigation.Args;

namespace Navigation.Core;

/// <summary>Frees memory before and after the pages that need much of it.</summary>
public sealed class GarbageManager(PageManager pageManager)
{
    private static readonly HashSet<PageId> PAGES_REQUIRED_RAM_CLEANUP =
    [
        PageId.AvatarCreation, PageId.Feed, PageId.GamifiedFeed, PageId.LevelEditor, PageId.PublishPage, PageId.UmaEditorNew,
    ];

    public void Run() => pageManager.PageSwitchingBegan += OnPageSwitching;

    private static void OnPageSwitching(PageId? fromPage, PageData toPage)
    {
        // A start has left nothing behind yet, and the first video waits for this.
        if (fromPage == PageId.StartupLoadingPage) return;

        if (PAGES_REQUIRED_RAM_CLEANUP.Contains(toPage.PageId) || fromPage is { } left && PAGES_REQUIRED_RAM_CLEANUP.Contains(left))
            Resources.UnloadUnused();
    }
}
