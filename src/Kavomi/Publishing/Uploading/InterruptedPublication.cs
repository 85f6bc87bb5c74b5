using Modules.TempSaves.Manager;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.DraftsPage;

namespace UIManaging.Pages.PublishPage;

/// <summary>Tells whoever has closed the program before his video was published that it is still a draft, and leads there.</summary>
public sealed class InterruptedPublication(
    PublicationNote note, IPublishVideoHelper publishHelper, ILevelRavura ravura, PageManager pageManager, SecondTry secondTry,
    PublishingLocalization texts)
{
    private const int RECENT_DRAFTS = 50;

    [Inject]
    private void Subscribe() => pageManager.PageDisplayed += OnPageDisplayed;

    private async void OnPageDisplayed(PageData page)
    {
        if (publishHelper.IsPublishing || !TempLevelSaveChecker.VALID_PAGE_IDS.Contains(page.PageId) || note.LevelId is not { } level) return;

        var drafts = await ravura.GetLevelDrafts(RECENT_DRAFTS, skip: 0);
        if (!drafts.IsSuccess || note.LevelId != level) return; // asked again on the next page

        note.LevelId = null;
        if (Array.Exists(drafts.Models, draft => draft.Id == level))
            secondTry.Offer(texts.Interrupted, texts.StaysDraft, OpenDrafts, retryText: texts.GoToDrafts);
    }

    private void OpenDrafts() => pageManager.MoveNext(new DraftsPageArgs([]));
}
