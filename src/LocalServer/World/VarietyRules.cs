/*
 * Finds what the sample world lacks for showing every notice, task, video and comment that is
 * listed here, and returns a sentence for each gap. The constructor reads levels, videos and tasks
 * once; Find adds the notices and comments and compares them all with the lists. TaskKinds,
 * VideoKinds and CommentKinds pair the end of a sentence with a test, and Missing reports the
 * pairs that no record fits. To ask for something more, add a pair to one of them.
 */
using LocalServer.Economy;
using LocalServer.Levels;
using LocalServer.Notices;
using LocalServer.Videos;
using Ravura.Models;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;
using Ravura.NotificationServer;
using Page = Ravura.Models.ClientServer.Tasks.Page;

namespace LocalServer.World;

/// <summary>Whatever the client shows in a way of its own is in the sample world once, so that it can be seen and tried there.</summary>
internal sealed class VarietyRules(WorldTables tables)
{
    /// <summary>
    /// Least numbers: 30 comments below a video, or 4 direct replies to a comment, are enough.
    /// </summary>
    private const int LONG_DISCUSSION = 30, LONG_THREAD = 4;

    /// <summary>The client knows no other way through its editors.</summary>
    private static readonly Page[][] EDITOR_PAGES =
    [
        [Page.PostRecordEditor],
        [Page.PostRecordEditor, Page.CharacterEditor],
        [Page.LevelEditor, Page.PostRecordEditor],
        [Page.PostRecordEditor, Page.LevelEditor],
        [Page.PostRecordEditor, Page.CharacterEditor, Page.LevelEditor],
        [Page.CharacterEditor, Page.PostRecordEditor],
    ];

    /// <summary>The client has a row for each of these.</summary>
    private static readonly NotificationType[] NOTICES =
    [
        NotificationType.NewFollower, NotificationType.NewLikeOnVideo, NotificationType.YouTaggedOnVideo, NotificationType.YourVideoRemixed,
        NotificationType.NewFriendVideo, NotificationType.NewCommentOnVideo, NotificationType.NewCommentOnVideoYouHaveCommented,
        NotificationType.VideoDeleted, NotificationType.NewMentionInCommentOnVideo, NotificationType.NewMentionOnVideo,
        NotificationType.SeasonQuestAccomplished, NotificationType.InvitationAccepted, NotificationType.NonCharacterTagOnVideo,
        NotificationType.BattleResultCompleted, NotificationType.CrewInvitationReceived, NotificationType.CrewJoinRequestAccepted,
        NotificationType.CrewJoinRequestReceived, NotificationType.FriendJoinedCrew, NotificationType.VideoRatingCompleted,
    ];

    /// <summary>
    /// By id, as the tests go from a video or a task to its level again and again. Two levels with
    /// the same id make this throw.
    /// </summary>
    private readonly Dictionary<long, LevelFullInfo> _levels = SampleLevels.ReadAll(tables).ToDictionary(level => level.Id);
    private readonly IReadOnlyList<SampleVideo> _videos = tables.All<SampleVideo>(SampleVideo.TABLE);
    private readonly IReadOnlyList<TaskPlan> _tasks = tables.All<TaskPlan>(TaskBook.TABLE);

    /// <summary>
    /// The routes through the editors are checked both ways: each task must follow a known one, and
    /// each known one needs a task that is open at the start. The order of pages counts, so the
    /// level editor before the post editor is another route than after it. The list is complete
    /// when this returns.
    /// </summary>
    public IEnumerable<string> Find()
    {
        var notices = tables.ReadPlain<SavedNotice>("people/notices").Select(notice => notice.Type).ToHashSet();
        return
        [
            .. NOTICES.Where(type => !notices.Contains(type)).Select(type => $"The sample user needs a notice of {type}."),
            .. _tasks.Where(task => !EDITOR_PAGES.Any(task.Pages.SequenceEqual))
                .Select(task => $"Task {task.Name} leads through the editors in a way that the client doesn't know."),
            .. EDITOR_PAGES.Where(pages => !_tasks.Any(task => task.IsOpenAtStart && task.Pages.SequenceEqual(pages)))
                .Select(pages => $"A task with {string.Join(" and ", pages)} must be open at the first start."),
            .. Missing("task", _tasks, TaskKinds), .. Missing("video", _videos, VideoKinds),
            .. Missing("comment", tables.All<SampleComment>(SampleComment.TABLE), CommentKinds),
        ];
    }

    /// <summary>
    /// One record may fit several kinds, and one is enough for each. An empty list misses them all.
    /// The kind ends the sentence, as in "There must be a task with captions."
    /// </summary>
    private static IEnumerable<string> Missing<T>(string what, IReadOnlyList<T> all, (string Kind, Func<T, bool> Fits)[] kinds) =>
        kinds.Where(kind => !all.Any(kind.Fits)).Select(kind => $"There must be a {what} {kind.Kind}.");

    /// <summary>
    /// A task without a level has no captions either, so "without captions" asks for a level first;
    /// otherwise such a task would pass for it. The three battles tell apart whether the sample
    /// user has entered, and whether the battle is still open or decided.
    /// </summary>
    private (string Kind, Func<TaskPlan, bool> Fits)[] TaskKinds =>
    [
        ("that leaves a character open", task => task.HasOpenCharacter),
        ("with captions", task => HasCaptions(task.LevelId)),
        ("without captions", task => task.LevelId is not null && !HasCaptions(task.LevelId)),
        ("that is a style battle to join", task => IsOpenBattle(task) && !HasEntered(task)),
        ("that is a style battle of the sample user, still open", task => IsOpenBattle(task) && HasEntered(task)),
        ("that is a style battle of the sample user, decided", task => task.IsDecidedAtStart && HasEntered(task)),
    ];

    /// <summary>
    /// Each value of VideoAccess needs a video, so a new value calls for a new sample. A message
    /// must be marked as one and also have a level of the message type. The battle of four counts
    /// owners, not videos: two entries of one person count once. A video without a task fits
    /// neither of the tests that look for its task, as null equals no id.
    /// </summary>
    private (string Kind, Func<SampleVideo, bool> Fits)[] VideoKinds =>
    [
        .. Enum.GetValues<VideoAccess>().Select(access =>
            ($"with the access {access}", (Func<SampleVideo, bool>)(video => video.Access == access))),
        ("that is a remix", video => video.RemixedFromId is not null),
        ("from a gallery", video => video.FromGallery),
        ("that is a message", video =>
            video.IsMessage && _levels.GetValueOrDefault(video.LevelId)?.LevelTypeId == ServerConstants.LevelType.VIDEO_MESSAGE),
        ("made from a template", video => video.TemplateId is not null),
        ("made for a task that is no battle", video => _tasks.Any(task => task.Id == video.TaskId && !task.IsBattle)),
        ("in a decided battle of four", video => _tasks.Any(task => task.Id == video.TaskId && task.IsDecidedAtStart)
            && _videos.Where(other => other.TaskId == video.TaskId).DistinctBy(other => other.OwnerId).Count() >= 4),
        ("with several people's characters", video =>
            EventsOf(video).SelectMany(e => e.CharacterController).DistinctBy(actor => actor.CharacterId).Count() > 1),
        ("with tagged people", video => video.TaggedIds.Count > 0),
        ("that mentions somebody", video => VideoStore.MentionedIn(video.Description).Any()),
        ("with a hashtag", video => video.Description.Contains('#')),
        ("without comments", video => video.NoComments),
        ("with both kinds of links", video => video.Links.ContainsKey("discord") && video.Links.ContainsKey("otherlink")),
        ("with one sound", video => SoundsOf(video).Count() == 1),
        ("with several sounds", video => SoundsOf(video).Count() > 1),
        ("with a licensed track", video => EventsOf(video).Any(e => e.MusicController?.ExternalTrackId is not null)),
    ];

    private (string Kind, Func<SampleComment, bool> Fits)[] CommentKinds
    {
        get
        {
            // Read once for each call of the property, and shared by the tests below.
            var all = tables.All<SampleComment>(SampleComment.TABLE);
            // Two comments with one id make this throw, and so does a reply to an id that isn't
            // there, once the last test looks it up. For that test, if 3 answers 2 and 2 answers
            // 1, then 3 fits, because 2 is a reply itself.
            var byId = all.ToDictionary(comment => comment.Id);
            return
            [
                ($"among {LONG_DISCUSSION} below one video", comment =>
                    all.Count(other => other.VideoId == comment.VideoId) >= LONG_DISCUSSION),
                ($"with {LONG_THREAD} replies", comment => all.Count(other => other.ReplyToId == comment.Id) >= LONG_THREAD),
                ("that answers a reply", comment => comment.ReplyToId is { } answered && byId[answered].ReplyToId is not null),
            ];
        }
    }

    private static bool IsOpenBattle(TaskPlan task) => task is { IsBattle: true, IsOpenAtStart: true };

    /// <summary>
    /// Null is looked up as 0; a level that isn't found counts as one without captions, and so does
    /// an empty list of them.
    /// </summary>
    private bool HasCaptions(long? level) => _levels.GetValueOrDefault(level ?? 0)?.Event.Exists(e => e.Caption is { Count: > 0 }) == true;

    /// <summary>
    /// To enter a task is to own a video made for it; there is no other mark.
    /// </summary>
    private bool HasEntered(TaskPlan task) => _videos.Any(video => video.TaskId == task.Id && video.OwnerId == WorldSeed.SAMPLE_USER);

    /// <summary>
    /// Empty when the level isn't found, so that the tests for characters and sounds fail instead
    /// of throwing.
    /// </summary>
    private List<EventFullInfo> EventsOf(SampleVideo video) => _levels.GetValueOrDefault(video.LevelId)?.Event ?? [];

    /// <summary>
    /// Events without music are dropped, and the three ids are compared together: one song in three
    /// events is one sound, while a song and a user sound are two. A silent video has none and fits
    /// neither "one" nor "several".
    /// </summary>
    private IEnumerable<(long?, long?, long?)> SoundsOf(SampleVideo video) => EventsOf(video).Select(e => e.MusicController)
        .OfType<MusicControllerFullInfo>().Select(music => (music.SongId, music.UserSound?.Id, music.ExternalTrackId)).Distinct();
}
