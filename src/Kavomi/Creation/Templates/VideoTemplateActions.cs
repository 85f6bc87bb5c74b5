/*
 * Edit looks at the state of the video and shows a restriction, opens the naming page, asks to
 * make the video public, or opens its template. The naming page comes back through callbacks: one
 * may start the publication, the other hands over the name, and GenerateTemplate waits for the
 * first before it uses the second. A new template's id is written to the video, so the next Edit
 * finds it. Outcomes are told by snack bars, and after a slow request a page opens only if the
 * user is still in a fitting place.
 */
using Common;
using Modules.AssetsStoraging.Core;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common;

/// <summary>
/// Makes a template of a user's own video, and opens the template of any. Each action keeps to its video, whatever the user looks at
/// meanwhile.
/// </summary>
public sealed class VideoTemplateActions(
    IRavura ravura, VideoManager videoManager, PageManager pageManager, PopupManager popupManager, SnackBarHelper snackBarHelper,
    IMetadataProvider metadata, PersonalTemplates personalTemplates, FeedLocalization localization,
    TemplateRestrictionLocalization restrictions)
{
    /// <summary>Leads the owner of a video on to its template; he makes it first if there is none.</summary>
    public void Edit(Video video)
    {
        // The order matters: a missing TemplateFromVideo counts as not allowed, and the
        // restriction comes before all else, even for a video that has its template already.
        if (video.TemplateFromVideo is not { AllowFeature: true }) ShowRestriction(video.TemplateFromVideo?.RestrictionReason);
        else if (video.GeneratedTemplateId is null) OpenGenerateTemplatePage(video);
        else if (video.Access != VideoAccess.Public) AskToMakePublic(video);
        else OpenTemplatePage(video.GeneratedTemplateId);
    }

    public async void OpenTemplatePage(long? templateId)
    {
        if (templateId is not { } id)
        {
            snackBarHelper.ShowInformationSnackBar(localization.TemplateNotFoundSnackbarMessage);
            return;
        }

        // Taken before the wait, so that an answer that comes after the user has moved on neither
        // opens a page nor shows a message.
        var isStillHere = pageManager.RememberPlace();
        var result = await ravura.GetEventTemplate(id);
        if (!isStillHere()) return;

        if (result.IsSuccess) OpenTemplatePage(result.Model);
        else snackBarHelper.ShowVideoFailure(result, localization.TemplateNotAvailableSnackbarMessage);
    }

    private void OpenTemplatePage(TemplateInfo template) => pageManager.MoveNext(VideosBasedOnTemplatePageArgs.For(template));

    private void ShowRestriction(RestrictionReason? reason)
    {
        var texts = metadata.MetadataStartPack!.TemplateFromVideoRestrictionReasons;
        // Null if there is no reason, no table or no entry for the reason; each of these leads to
        // the general text below.
        var text = reason is { } known ? texts?.GetValueOrDefault(known) : null;
        snackBarHelper.ShowInformationSnackBar(
            text is null ? localization.TemplateGenerationFailedSnackbarMessage : restrictions.GetLocalized(text));
    }

    private void OpenGenerateTemplatePage(Video video)
    {
        // The completed task stands for "nothing to wait for". Both callbacks share this variable,
        // so the name callback sees the publication if the user agreed to one first. The opener is
        // kept to judge later whether the user is still around.
        var (opener, publication) = (pageManager.CurrentPage?.Id, Task.CompletedTask);
        pageManager.MoveNext(new EditTemplateFeedPageArgs
        {
            TemplateName = video.MainTemplate?.Title is { Length: > 0 } title ? TemplateNameValidator.MakeNameLike(title) : "",
            IsTemplateCreationUnlocked = true,
            IsVideoPublic = video.Access == VideoAccess.Public,
            NameUpdatedCallback = (generateTemplate, name) =>
            {
                if (generateTemplate) GenerateTemplate(video, publication, name, opener);
            },
            SetVideoPublicCallback = () => publication = MakePublic(video),
        });
    }

    private void AskToMakePublic(Video video) => popupManager.PushPopupToQueue(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDark,
        Title = localization.TemplateChangePrivacyPopupTitle,
        Description = localization.TemplateChangePrivacyPopupDescription,
        YesButtonText = localization.TemplateChangePrivacyPopupConfirmButton,
        NoButtonText = localization.TemplateChangePrivacyPopupCancelButton,
        OnYes = async () =>
        {
            // The template opens only once the video is public; after a failure MakePublic has
            // told the user already.
            if (await MakePublic(video)) OpenTemplatePage(video.GeneratedTemplateId);
        },
    });

    private async Task<bool> MakePublic(Video video)
    {
        // Turns the two callbacks into one result to await. SetResult throws when called twice, so
        // just one of them may run, and only once.
        var change = new TaskCompletionSource<bool>();
        videoManager.ChangeVideoPrivacy(video, VideoAccess.Public, [], () => change.SetResult(true), () => change.SetResult(false));
        var isPublic = await change.Task;
        snackBarHelper.ShowInformationSnackBar(
            isPublic ? localization.TemplatePrivacyUpdateSuccessSnackbarMessage : localization.TemplatePrivacyUpdateFailedSnackbarMessage);
        return isPublic;
    }

    /// <param name="publication">Of a video that was not public yet, which can have failed.</param>
    private async void GenerateTemplate(Video video, Task publication, string name, PageId? opener)
    {
        // Waits only for the end of the publication. Its outcome is read from the video's Access
        // on the next line, and if the video still isn't public, one more attempt is made. Should
        // that fail too, no template is requested.
        await publication;
        if (video.Access != VideoAccess.Public && !await MakePublic(video)) return;

        var result = await ravura.GenerateTemplate(video.Id, name);
        // A cancelled request ends without a message, unlike a failed one.
        if (result.IsRequestCanceled) return;
        if (!result.IsSuccess)
        {
            // The server's own message goes first. Without one, a lost request gets the text for a
            // missing answer, since the template may have been made all the same, and the rest get
            // the general text.
            var reason = ServerError.ReadMessage(result.ErrorMessage);
            snackBarHelper.ShowInformationSnackBar(reason
                ?? (result.IsLost ? Terms.Current.Get("REQUEST_NOT_ANSWERED") : localization.TemplateGenerationFailedSnackbarMessage));
            return;
        }

        // Makes the next Edit of this video lead to the template instead of the naming page.
        video.GeneratedTemplateId = result.Model.Id;
        personalTemplates.Forget();
        snackBarHelper.ShowInformationSnackBar(localization.TemplateGenerationSuccessSnackbarMessage);
        videoManager.RefreshVideoKPIInCache(video.Id);

        // Over a slow line the user may have gone elsewhere.
        if (pageManager.CurrentPage?.Id is { } page && (page == opener || page == PageId.EditTemplateFeed)) OpenTemplatePage(result.Model);
    }
}

/// <summary>Why a video can't become a template, which the server says in English.</summary>
public sealed class TemplateRestrictionLocalization : LocalizationMapping;
