/*
 * Turns a finished upload into a saved video and queues it for processing. One PublishAsync takes
 * a video made of a level, the other a film without one. Both look at the film, answer with the
 * former id if this upload was published before, let Begin check and build the video, take back
 * lost tries, and have Keep save it before any reward. The look must come before the first change,
 * because it commits the transaction and begins another; what it found reaches Begin through
 * _playableFilm.
 */
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Levels;
using LocalServer.Media;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Ravura.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;

namespace LocalServer.Videos;

/// <summary>Makes a video of what the caller uploaded. Others see it once the file is converted.</summary>
public class Publisher(
    VideoStore videos, VideoLists lists, VideoEditor editor, LevelStore levels, Templates templates, CharacterStore characters,
    PeopleStore people, Relations relations, ProgressBook progress, TaskBook tasks, TaskRewards taskRewards, LevelAccess levelAccess,
    Uploads uploads, Blobs blobs, Converter converter, Moderation moderation, ProtectedFiles known, WorkQueue work, EconomyRules rules,
    Session session, Caller caller, TimeProvider clock)
{
    /// <summary>
    /// The source file in which LookAtFilmAsync found a picture; null if it found none or didn't
    /// look.
    /// </summary>
    private string? _playableFilm;

    /// <param name="lostUploads">
    /// What the client has completed before without hearing an answer. If that made videos, this one takes their place, unless people
    /// have found them already.
    /// </param>
    public async Task<long> PublishAsync(string uploadId, string[] lostUploads, CompleteLevelVideoUploadingRequest request)
    {
        // A change made before this would be committed on its own and stay even if publishing is
        // refused later.
        await LookAtFilmAsync(uploadId);
        // Asked again after the look, since another request may have published this upload while
        // the transaction was given up. A repeated request gets the same id and no second reward.
        if (videos.FindByUpload(uploadId, caller.Id) is { } former) return former;
        levels.Restore(request.LevelId, caller.Id);
        if (levels.OwnerOf(request.LevelId) != caller.Id) throw Refusal.NotFound("This video's scene");

        var level = levels.Get(request.LevelId);
        if (level.RemixedFromLevelId is { } remixed) levelAccess.RequireRemixPublishable(remixed);
        var video = Begin(
            uploadId, request.Description, request.Access, request.IsPublic,
            request.PublishTypeId == ServerConstants.VideoPublishingType.VIDEO_MESSAGE || request.IsVideoMessage, request.Links);
        // Needs IsMessage, which Begin has set, and comes before Reward, which goes by the task,
        // template and remix source set here.
        SetOrigin(video, level);
        video.Duration = request.DurationSec;
        video.Size = request.Size;
        video.AllowRemix = request.AllowRemix;
        video.AllowComment = request.AllowComment;
        // The scene of a deleted video can be published again.
        var wasRewarded = TakeBack(lostUploads) || videos.WasMadeOf(level.Id);
        // Comes before Keep, so that the template's id is saved with the video.
        if (request.CreateTemplate && !video.IsMessage)
            video.GeneratedTemplateId = templates.Make(video, level, request.CreateTemplateWithName);
        Keep(video, request.TaggedFriendIds);
        TagFromLevel(video.Id, level);
        // A message can still be lost on its way into a chat.
        if (!video.IsMessage) levels.MarkPublished(level.Id);
        // wasRewarded was settled before Keep saved this video, so the new video itself can't
        // count as an earlier one of the scene.
        if (!video.IsMessage && !wasRewarded) Reward(video);
        return video.Id;
    }

    /// <inheritdoc cref="PublishAsync(string, string[], CompleteLevelVideoUploadingRequest)" />
    public async Task<long> PublishAsync(string uploadId, string[] lostUploads, CompleteNonLevelVideoUploadingRequest request)
    {
        await LookAtFilmAsync(uploadId);
        if (videos.FindByUpload(uploadId, caller.Id) is { } former) return former;

        var video = Begin(
            uploadId, request.Description, request.Access, request.IsPublic,
            request.PublishTypeId == ServerConstants.VideoPublishingType.VIDEO_MESSAGE || request.IsVideoMessage, request.Links);
        // Begin has only built the video in memory, so a refusal here comes before it is saved.
        // Messages are exempt, as they don't go to the feed.
        if (!video.IsMessage && !progress.AllowsVideoToFeed(caller.Id))
            throw Refusal.NotAllowed("You can't post videos from your gallery yet.");

        video.Duration = request.DurationSec;
        video.Size = request.Size;
        video.AllowRemix = false;
        video.AllowComment = request.AllowComment;
        // With no scene to ask about, only the lost uploads tell whether this film was rewarded
        // before.
        var isSecondTry = TakeBack(lostUploads);
        Keep(video, request.TaggedFriendIds);
        if (!video.IsMessage && !isSecondTry) Reward(video);
        return video.Id;
    }

    /// <summary>Others don't wait for this. What comes to the same address meanwhile is not what was looked at.</summary>
    private async Task LookAtFilmAsync(string uploadId)
    {
        // There is nothing to look at for an upload already published, and one without a source is
        // left to Begin, which asks for it again.
        if (videos.FindByUpload(uploadId, caller.Id) is not null || uploads.FindSource(uploadId) is not { } file) return;

        // The converter runs between two transactions, so a slow film doesn't keep other writers
        // waiting. The file's name is kept rather than a yes or no, so that Begin can tell whether
        // the upload still has the same source.
        _playableFilm = await session.StepAsideAsync(() => converter.HasPictureAsync(blobs.PathOf(file))) ? file : null;
    }

    /// <summary>Whether these uploads had made anything; it has been rewarded already.</summary>
    private bool TakeBack(string[] uploads)
    {
        // The list is fixed before anything is deleted, and it also counts videos that stay. Of
        // two lost videos, one with reactions, only the other is deleted, yet the answer is true
        // and no second reward follows.
        var made = uploads.Select(upload => videos.FindByUpload(upload, caller.Id)).OfType<long>().Where(videos.IsKept).ToArray();
        foreach (var id in made.Where(id => !videos.HasReactions(id))) editor.Delete(id);
        return made.Length > 0;
    }

    private SavedVideo Begin(string uploadId, string? description, VideoAccess? access, bool isPublic, bool isMessage,
        Dictionary<string, string>? links)
    {
        var (file, original) = (uploads.GetSource(uploadId), uploads.GetOriginal(uploadId));
        if (known.Contains(original)) throw Refusal.Invalid("CopyrightedContent", "This video holds something that belongs to somebody else.");
        TextLength.Require(description, TextLength.DESCRIPTION);
        TextLength.RequireLinks(links);
        if (known.IsRefused(original) || !moderation.Passes(description))
            throw Refusal.Invalid("ModerationFailed", "Video content is inappropriate");
        // If A was looked at and the upload now has B as its source, B is refused although A could
        // be played. A film without a picture left null here and is refused too.
        if (file != _playableFilm)
            throw Refusal.Invalid("VideoUnreadable", "This file is no video that can be played.");

        // An access given outright wins over isPublic, which decides only when there is none.
        // Links with an empty value are dropped, and the keys of the others become lower case.
        return new SavedVideo
        {
            Id = session.NewId(),
            OwnerId = caller.Id,
            UploadId = uploadId,
            ShareKey = VideoStore.NewShareKey(),
            Description = description ?? "",
            Access = access ?? (isPublic ? VideoAccess.Public : VideoAccess.Private),
            IsMessage = isMessage,
            CreatedAt = clock.GetUtcNow().UtcDateTime,
            Links = (links ?? []).Where(link => !string.IsNullOrEmpty(link.Value))
                .ToDictionary(link => link.Key.ToLowerInvariant(), link => link.Value),
        };
    }

    private void SetOrigin(SavedVideo video, LevelFullInfo level)
    {
        video.LevelId = level.Id;
        video.LevelTypeId = level.LevelTypeId;
        // What is sent to a chat is not for all who vote.
        video.TaskId = !video.IsMessage && level.SchoolTaskId is { } task && tasks.TakesEntries(task) ? task : null;
        // The first id above 0 in the order of the events wins: 0, 7, 9 gives 7.
        video.TemplateId = level.Event.Select(e => e.TemplateId).FirstOrDefault(id => id > 0);
        video.RemixedFromLevelId = level.RemixedFromLevelId;
        video.RemixedFromId = level.RemixedFromLevelId is { } source ? lists.FindOfLevel(source) : null;
        video.CharactersCount = CastOf(level).Length;
    }

    /// <summary>
    /// A character that appears in three events counts once, both in CharactersCount and when its
    /// owner is tagged.
    /// </summary>
    private static long[] CastOf(LevelFullInfo level) =>
        [.. level.Event.SelectMany(e => e.CharacterController).Select(actor => actor.CharacterId).Distinct()];

    /// <summary>
    /// The video is saved first, then tagged, then queued by its id alone. Tagged people who don't
    /// exist are passed over without a refusal, and null counts as nobody.
    /// </summary>
    private void Keep(SavedVideo video, long[]? tagged)
    {
        videos.Save(video);
        videos.TagFromDescription(video);
        foreach (var person in tagged ?? []) if (people.Find(person) is not null) videos.TagPerson(video.Id, person, hasCharacter: false);
        work.Add(new VideoToProcess(video.Id));
    }

    /// <summary>With the characters that it shows, their owners, and the music that it plays.</summary>
    private void TagFromLevel(long video, LevelFullInfo level)
    {
        // Copies the cast as it is now, so later changes to level_cast don't reach this video.
        session.Run($"insert into video_cast select {video}, character, outfit from level_cast where level = {level.Id}");
        foreach (var actor in CastOf(level))
            if (characters.Find(actor) is { } character && !relations.IsGoneFor(caller.Id, people.Get(character.OwnerId)))
                videos.TagPerson(video, character.OwnerId, hasCharacter: true);
        // Events without music drop out in OfType. The three ids are checked one by one, so a
        // controller that has several gets a tag for each.
        foreach (var music in level.Event.Select(e => e.MusicController).OfType<MusicControllerFullInfo>())
        {
            if (music.SongId is { } song) videos.TagSound(video, song, SoundType.Song);
            if (music.ExternalTrackId is { } track) videos.TagSound(video, track, SoundType.ExternalSong);
            if (music.UserSound is { } sound) videos.TagSound(video, sound.Id, SoundType.UserSound);
        }
    }

    /// <summary>
    /// Both callers leave out messages and what was rewarded before; nothing here checks that
    /// again.
    /// </summary>
    private void Reward(SavedVideo video)
    {
        // Its original may be hidden by now, and isn't named then.
        var isRemix = video.RemixedFromLevelId is not null;
        // A remix made without a template is still no idea of one's own: it earns
        // VideoFromTemplate and counts for both quests below.
        var isOwnIdea = video.TemplateId is null && !isRemix;
        progress.Gain(caller.Id, isOwnIdea ? rules.OwnVideo : rules.VideoFromTemplate);
        progress.Change(caller.Id, mine =>
        {
            mine.CountQuest("create_video");
            if (isRemix) mine.CountQuest("remix_video");
        });
        // SetOrigin sets a task only if it takes entries, and a film without a level has none, so
        // it completes nothing.
        if (video.TaskId is { } task) taskRewards.Complete(task);
    }
}
