/*
 * Takes videos through upload, processing on the server and announcement, for levels as well as
 * for films from the gallery. Each upload becomes a Publication in _running, and the uploader's
 * callbacks lead it to Finish or to a failure. Finish polls until the video has an address and can
 * be read, then tells the chats, the video manager, the caller and the listeners, in that order.
 * End takes a publication out of the list and closes its popup. Whoever finds it gone stays
 * silent, which is how a logout stops everything that is still waiting.
 */
using Common;
using Extensions;
using Models;
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

public sealed class PublishVideoHelper(
    IRavura ravura, IVideoUploader uploader, VideoToChats videoToChats, SecondTry secondTry, DraftRestorer drafts, PublicationNote note,
    VideoManager videoManager, PopupManager popupManager, SnackBarHelper snackBars, LocalUserDataHolder localUser,
    PublishingLocalization texts)
    : IPublishVideoHelper, IUserDataOwner
{
    private const int POLL_INTERVAL_MS = 1000;
    /// <summary>
    /// With a pause of one second after each attempt, this gives the server at least ten minutes to
    /// process the film.
    /// </summary>
    private const int ADDRESS_ATTEMPTS = 600;
    /// <summary>
    /// About a minute, as the video is processed by then and only has to become readable.
    /// </summary>
    private const int READ_ATTEMPTS = 60;

    /// <summary>
    /// How long a failed upload may wait to learn whether its draft still exists, before the user
    /// is told of the failure.
    /// </summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Being in this list is what makes a publication alive. Polling goes on, and outcomes are
    /// told, only while it is here.
    /// </summary>
    private readonly List<Publication> _running = [];

    public event Action? VideoUploaded;
    public event Action<Video>? VideoPublished;

    public bool IsPublishing => _running.Count > 0;

    public long? PublishedLevelId { get; private set; }

    public bool IsPublishedFromTask { get; private set; }

    /// <summary>
    /// Two different marks are kept: isTaskVideo decides how the video is announced, while
    /// IsPublishedFromTask comes from the level's SchoolTaskId.
    /// </summary>
    public void UploadLevelVideo(DeployLevelVideoReq request, Level level, bool isTaskVideo, Action<long>? onComplete)
    {
        (PublishedLevelId, IsPublishedFromTask) = (level.Id, level.SchoolTaskId is not null);
        var publication = new Publication(PopupType.VideoUploadingCountdown, request.Access, onComplete)
        {
            LevelId = level.Id, PublishTypeId = request.PublishTypeId, IsTaskVideo = isTaskVideo,
            TemplateName = request.GenerateTemplate ? request.GenerateTemplateWithName : null,
        };
        // Has to come before the upload starts, since the callbacks treat a publication that isn't
        // listed as ended.
        _running.Add(publication);
        uploader.UploadLevelVideo(request, OnUploaded, OnFailed);

        void OnUploaded(long videoId)
        {
            VideoUploaded?.Invoke();
            Finish(publication, videoId);
        }

        async void OnFailed(VideoUploadResult result)
        {
            if (result.IsRequestCanceled) return; // its maker has logged out, and the film is still on its way

            // Set when the video may have been published although no answer came. It then takes
            // the place of the plain failure texts below.
            var unanswered = result.MayBePublished ? texts.GetUnansweredText(request.PublishTypeId) : null;
            // A message can be tried again from the dialog, so its file is kept until the user
            // gives up. End comes first to close the countdown and to make sure that the failure
            // is told only once.
            if (level.IsVideoMessageBased() && End(publication))
            {
                secondTry.Offer(unanswered ?? texts.UploadFailed, texts.NotKept, Retry, GiveUp);
                return;
            }

            // Nothing offers to send this file again, so it can go before the draft is looked for.
            DeleteFile();
            // When the connection is lost, the draft is taken to exist without asking. Otherwise
            // Restore looks for it and saves the level anew if it is gone.
            var isDraft = result.IsLost || await IsDraft(level);
            Fail(publication, unanswered ?? (isDraft ? texts.UploadFailedDraftKept : texts.UploadFailed));
        }

        void Retry()
        {
            // End has closed the countdown popup, and UploadLevelVideo doesn't open one itself.
            popupManager.ShowPopup(new VideoUploadingCountdownPopupConfiguration(Constants.RESERVED_PROGRESS_BAR_FOR_VIDEO_CAPTURING));
            UploadLevelVideo(request, level, isTaskVideo, onComplete);
        }

        void GiveUp()
        {
            videoToChats.Forget(level.Id);
            DeleteFile();
        }

        void DeleteFile()
        {
            if (File.Exists(request.LocalPath)) File.Delete(request.LocalPath);
        }
    }

    public void UploadNonLevelVideo(DeployNonLevelVideoReq request, Action<long>? onComplete, Action? onFail, Action? onUploaded = null)
    {
        var publication = new Publication(PopupType.VideoUploading, request.Access, onComplete)
        {
            PublishTypeId = request.PublishTypeId, OnFail = onFail,
        };
        _running.Add(publication);
        popupManager.ShowPopup(new VideoUploadingPopupConfiguration());
        uploader.UploadNonLevelVideo(request, OnUploaded, OnFailed);

        void OnUploaded(long videoId)
        {
            // Unlike VideoUploaded above, this is held back once the publication has ended, for
            // instance by a logout.
            if (_running.Contains(publication)) onUploaded?.Invoke();
            Finish(publication, videoId);
        }

        void OnFailed(string? problem)
        {
            // Without a problem to tell, the popup closes silently and onFail still runs. With
            // one, onFail waits until the user declines to try again.
            if (problem is null) Fail(publication, message: null);
            else if (End(publication)) secondTry.Offer(problem, texts.TrySameText, Retry, () => onFail?.Invoke());
        }

        // The old publication has ended, so this starts a new one with the same request and
        // callbacks.
        void Retry() => UploadNonLevelVideo(request, onComplete, onFail, onUploaded);
    }

    public async void ShowPublishSuccessPopup(Video video, string? templateName)
    {
        // Both requests are started before either is awaited, so they run side by side.
        var (score, sharing) = (ReadCreatorScore(), ReadSharingModel(video));
        var configuration = new PublishSuccessPopupConfiguration(video, await score, await sharing, templateName);
        // The user may have logged out or changed during the wait, and the popup is only for the
        // video's maker.
        if (localUser.GroupId == video.GroupId) popupManager.PushPopupToQueue(configuration);
    }

    /// <summary>Publications that still run end without a word. Their maker hears of it at the next login.</summary>
    public void ClearUserData()
    {
        // Runs over a copy, because End removes from the list and would break the enumeration.
        foreach (var publication in _running.ToArray()) End(publication);
        (PublishedLevelId, IsPublishedFromTask) = (null, false);
    }

    /// <summary>A server that falls silent has had the draft before.</summary>
    private async Task<bool> IsDraft(Level level)
    {
        // The time limit covers only the question whether the draft exists. Saving it anew, if
        // needed, isn't cut short by it.
        using var patience = new CancellationTokenSource(PATIENCE);
        return await drafts.Restore(level, patience.Token);
    }

    private async void Finish(Publication publication, long videoId)
    {
        // The video has an address once the server has processed it.
        var isProcessed = await Poll(publication, () => ravura.GetVideoFileUlr(videoId), ADDRESS_ATTEMPTS) is not null;
        var video = isProcessed ? (await Poll(publication, () => ravura.GetVideoAsync(videoId), READ_ATTEMPTS))?.ResultObject : null;
        if (video is null)
        {
            // Logged only for a video that was processed but couldn't be read. A publication that
            // has ended also arrives here with null, and that is no error.
            if (isProcessed && _running.Contains(publication)) Log.Error($"Failed to load new uploaded video {videoId}");
            Fail(publication, texts.GetUnfinishedText(publication.PublishTypeId));
            return;
        }

        // It may have been ended while the last answer was on its way. Then none of the steps
        // below may run.
        if (!End(publication)) return;

        // Comes before Announce, which asks videoToChats whether the video has receivers.
        videoToChats.OnPublished(video);
        videoManager.OnNewVideoUploaded(video);
        publication.OnComplete?.Invoke(video.Id);
        Announce(publication, video);
        VideoPublished?.Invoke(video);
    }

    /// <summary>
    /// Returns the first successful answer, or null when the attempts are used up or the
    /// publication has ended. Failed answers are simply asked again, so the caller can't tell why
    /// there was none.
    /// </summary>
    private async Task<T?> Poll<T>(Publication publication, Func<Task<T>> ask, int attempts) where T : Result
    {
        for (var attempt = 0; attempt < attempts && _running.Contains(publication); attempt++)
        {
            if (await ask() is { IsSuccess: true } answer) return answer;

            await Task.Delay(POLL_INTERVAL_MS);
        }

        return null;
    }

    private void Announce(Publication publication, Video video)
    {
        // Nobody finds a message in the feed. Its sender hears of it when it is in the chats.
        if (video.IsPublishedAsMessage()) return;

        // What comes too late for its challenge is an ordinary video.
        var isEntry = publication.IsTaskVideo && video.TaskId > 0;
        // Such a video gets this notice and then goes on like any other, so a public one still
        // brings the success popup.
        if (publication.IsTaskVideo && !isEntry) snackBars.ShowInformationSnackBar(Terms.Current.Get("CHALLENGE_DEADLINE_PASSED"));

        if (isEntry) snackBars.ShowSuccessDarkSnackBar(texts.VideoPublishedTaskSnackbarMessage);
        else if (publication.IsPrivate && videoToChats.HasReceivers(video.Id)) return; // who hears that it has been sent
        else if (publication.IsPrivate) snackBars.ShowSuccessDarkSnackBar(texts.VideoPublishedPrivateSnackbarMessage);
        else ShowPublishSuccessPopup(video, publication.TemplateName);
    }

    /// <summary>
    /// The gain is the difference between the score held locally and the one after the refresh, so
    /// the old value must be read first. 250 before and 270 after give a gain of 20; a missing
    /// score counts as 0.
    /// </summary>
    private async Task<CreatorScoreModel> ReadCreatorScore()
    {
        var before = (int)(localUser.LevelingProgress?.CreatorScore ?? 0);
        await localUser.RefreshUserInfoAsync();

        var after = (int)(localUser.LevelingProgress?.CreatorScore ?? 0);
        return new CreatorScoreModel(localUser.LevelingProgress?.CreatorScoreBadge ?? 0, after, after - before);
    }

    /// <summary>
    /// Null doesn't stop the success popup, which then asks again by itself. Only real errors are
    /// logged, not a request that was cancelled.
    /// </summary>
    private async Task<VideoSharingModel?> ReadSharingModel(Video video)
    {
        var result = await ravura.GetVideoSharingInfo(video.Id);
        if (result.IsSuccess) return new VideoSharingModel(video, result.Model);

        if (result.IsError) Log.Error($"[{nameof(PublishVideoHelper)}] Failed to get video sharing info # {result.ErrorMessage}");
        return null;
    }

    /// <summary>
    /// Does nothing for a publication that has already ended, so callers needn't check. A null
    /// message skips only the snack bar, not OnFail.
    /// </summary>
    private void Fail(Publication publication, string? message)
    {
        if (!End(publication)) return;

        // Records are compared by value, so a new one with just the level's id finds the note that
        // was made with the same id and nothing else.
        if (publication.LevelId is { } level) note.Remove(new(level));
        if (message is not null) snackBars.ShowFailSnackBar(message);
        publication.OnFail?.Invoke();
    }

    /// <summary>
    /// True only for the first caller, as Remove finds the publication once. Success, failure and
    /// logout all pass through here, so only one of them takes effect.
    /// </summary>
    private bool End(Publication publication)
    {
        if (!_running.Remove(publication)) return false;

        popupManager.ClosePopupByType(publication.Popup);
        return true;
    }

    /// <summary>A gallery video may be uploaded while a level's still is, so each has its own record.</summary>
    private sealed class Publication(PopupType popup, VideoAccess? access, Action<long>? onComplete)
    {
        public PopupType Popup => popup;
        /// <summary>
        /// A request that names no access is treated as private, so it never brings the success
        /// popup unless it is a challenge entry.
        /// </summary>
        public bool IsPrivate => access is null or VideoAccess.Private;
        public Action<long>? OnComplete => onComplete;

        /// <summary>None for a film from the gallery.</summary>
        public long? LevelId { get; init; }
        public long PublishTypeId { get; init; }
        public Action? OnFail { get; init; }
        public bool IsTaskVideo { get; init; }

        /// <summary>Of the template that the video is to become, if any.</summary>
        public string? TemplateName { get; init; }
    }
}
