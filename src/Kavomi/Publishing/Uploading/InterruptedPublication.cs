using Modules.TempSaves.Manager;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.DraftsPage;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// Tells whoever has closed the program too early that his videos aren't published: it leads to those that are still drafts, and offers to
/// send a film from the gallery again.
/// </summary>
public sealed class InterruptedPublication(
    PublicationNote note, GalleryVideoUpload galleryUpload, ILevelRavura ravura, PageManager pageManager, SecondTry secondTry,
    PublishingLocalization texts)
{
    private const int RECENT_DRAFTS = 50;

    [Inject]
    private void Subscribe() => pageManager.PageDisplayed += OnPageDisplayed;

    private void OnPageDisplayed(PageData page)
    {
        if (!TempLevelSaveChecker.VALID_PAGE_IDS.Contains(page.PageId)) return;

        foreach (var film in note.Interrupted.Where(video => video.LevelId is null)) OfferAgain(film);
        if (note.Interrupted is { Length: > 0 } levels) TellOfDrafts(levels);
    }

    private void OfferAgain(VideoOnItsWay film)
    {
        note.Add(film); // until he has answered
        var isMessage = film.Choices.PublishingType == PublishingType.VideoMessage;
        secondTry.Offer(
            isMessage ? texts.MessageNotSent : texts.Interrupted, texts.TrySameText, () => galleryUpload.Start(film.Film, film.Choices),
            () => note.Remove(film));
    }

    private async void TellOfDrafts(VideoOnItsWay[] levels)
    {
        var drafts = await ravura.GetLevelDrafts(RECENT_DRAFTS, skip: 0);
        if (!drafts.IsSuccess || levels.Except(note.Interrupted).Any()) return; // asked again on the next page

        foreach (var level in levels) note.Remove(level);
        var count = drafts.Models.Count(draft => levels.Any(level => level.LevelId == draft.Id));
        if (count == 1) secondTry.Offer(texts.Interrupted, texts.StaysDraft, OpenDrafts, retryText: texts.GoToDrafts);
        else if (count > 1) secondTry.Offer(texts.SeveralInterrupted, texts.StayDrafts, OpenDrafts, retryText: texts.GoToDrafts);
    }

    private void OpenDrafts() => pageManager.MoveNext(new DraftsPageArgs([]));
}
