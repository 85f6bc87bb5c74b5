using Modules.TempSaves.Manager;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.DraftsPage;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// Tells whoever has closed the program too early that his videos aren't published: it leads to those that are still drafts, and offers to
/// send a film from the gallery again.
/// </summary>
public sealed class InterruptedPublication(
    PublicationNote note, GalleryVideoUpload galleryUpload, IRavura ravura, PageManager pageManager, SecondTry secondTry,
    PublishingLocalization texts)
{
    private const int RECENT_DRAFTS = 50;
    private const int RECENT_VIDEOS = 20;

    [Inject]
    private void Subscribe() => pageManager.PageDisplayed += OnPageDisplayed;

    private async void OnPageDisplayed(PageData page)
    {
        if (!TempLevelSaveChecker.VALID_PAGE_IDS.Contains(page.PageId) || note.Interrupted is not { Length: > 0 } interrupted) return;

        var reading = ravura.GetMyVideoListAsync(targetVideo: null, RECENT_VIDEOS, 0);
        var (drafts, published) = (await ravura.GetLevelDrafts(RECENT_DRAFTS, skip: 0), await reading);
        var isKnown = drafts.IsSuccess && published.IsSuccess;
        if (!isKnown || interrupted.Except(note.Interrupted).Any()) return; // asked again on the next page

        foreach (var video in interrupted)
        {
            if (video.LevelId is null && !published.Models.Any(other => IsSame(video, other))) OfferAgain(video);
            else note.Remove(video);
        }

        var count = drafts.Models.Count(draft => interrupted.Any(video => video.LevelId == draft.Id));
        if (count == 1) secondTry.Offer(texts.Interrupted, texts.StaysDraft, OpenDrafts, retryText: texts.GoToDrafts);
        else if (count > 1) secondTry.Offer(texts.SeveralInterrupted, texts.StayDrafts, OpenDrafts, retryText: texts.GoToDrafts);
    }

    /// <summary>The program may have ended before it heard that the film is published. Whether a message was sent only its chat can tell.</summary>
    private static bool IsSame(VideoOnItsWay film, Video video)
    {
        if (!film.IsPostedFilm || video.LevelId is not null || video.IsPublishedAsMessage()) return false;

        var file = new System.IO.FileInfo(film.Film.Path);
        return file.Exists && file.Length == video.Size && (film.Choices.PublishInfo.DescriptionText ?? "") == (video.Description ?? "");
    }

    private void OfferAgain(VideoOnItsWay film)
    {
        note.Add(film); // until he has answered
        var isMessage = film.Choices.PublishingType == PublishingType.VideoMessage;
        secondTry.Offer(
            isMessage ? texts.MessageNotSent : texts.Interrupted, texts.TrySameText, () => galleryUpload.Start(film.Film, film.Choices),
            () => note.Remove(film));
    }

    private void OpenDrafts() => pageManager.MoveNext(new DraftsPageArgs([]));
}
