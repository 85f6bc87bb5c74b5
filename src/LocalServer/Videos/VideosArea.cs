/*
 * Registers the services for videos and maps their routes to them. AddVideos also ties each kind
 * of background work to the class that does it. MapVideos puts nearly everything under one area
 * and leaves groups of routes, such as comments and templates, to helpers. Lists share one path
 * through MapList: a method of VideoLists chooses the ids, and VideoReader describes them. Most
 * handlers only pass their arguments on, but making a template and asking for a new style hold
 * checks of their own, whose order matters.
 */
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using LocalServer.World;
using Microsoft.AspNetCore.Mvc;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;

namespace LocalServer.Videos;

/// <summary>Videos: their lists, what people do with them, and the streams themselves.</summary>
public static class VideosArea
{
    private sealed record TemplateBody(long VideoId, string? TemplateName);
    private sealed record NameBody(string? Name);

    /// <summary>
    /// ForYouOrders is a singleton, so what it holds is shared by all requests. The scoped services
    /// are made anew for each request and shared within it.
    /// </summary>
    public static IServiceCollection AddVideos(this IServiceCollection services) => services
        .AddSingleton<ForYouOrders>().AddScoped<VideoStore>().AddScoped<VideoLists>().AddScoped<VideoReader>().AddScoped<VideoSounds>().AddScoped<Reactions>()
        .AddScoped<Comments>().AddScoped<Publisher>().AddScoped<VideoEditor>().AddScoped<VideoScores>().AddScoped<Hashtags>()
        .AddScoped<VideoAnnouncer>().AddScoped<CreatePage>().AddScoped<ISamples, SampleVideos>().AddWork<VideoToProcess, VideoProcessor>()
        .AddWork<VideoToRestyle, VideoRestyler>();

    public static void MapVideos(this IEndpointRouteBuilder routes)
    {
        var videos = routes.MapArea("/videos");
        // Lists without an id in their path ignore the second argument, which MapList then sets to
        // 0.
        MapList(videos, "video/my-videos", (lists, _, page) => lists.Own(page));
        MapList(videos, "video/by-group/{id:long}", (lists, id, page) => lists.Of(id, page));
        MapList(videos, "video/by-group/{id:long}/tasks", (lists, id, page) => lists.OfTasksOf(id, page));
        MapList(videos, "video/{id:long}/remixes", (lists, id, page) => lists.RemixesOf(id, page));
        MapList(videos, "video/tagged/{id:long}", (lists, id, page) => lists.With(id, page));
        MapList(videos, "video/new", (lists, _, page) => lists.New(page));
        // Both versions of this path give the same list.
        MapList(videos, "video/fyp", (lists, _, page) => lists.ForYou(page));
        MapList(videos, "video/fyp-v2", (lists, _, page) => lists.ForYou(page));
        MapList(videos, "video/trending", (lists, _, page) => lists.Trending(page));
        MapList(videos, "video/featured", (lists, _, page) => lists.Featured(page));
        MapList(videos, "video/my-following", (lists, _, page) => lists.OfFollowed(page));
        MapList(videos, "video/my-friends-videos", (lists, _, page) => lists.OfFriends(page));
        MapList(videos, "video/by-task/{id:long}", (lists, id, page) => lists.OfTask(id, page));
        MapList(videos, "video/hashtag/{id:long}", (lists, id, page) => lists.OfHashtag(id, page));
        MapList(videos, "video/template/{id:long}", (lists, id, page) => lists.OfTemplate(id, page));
        // Mapped by hand because it needs the type from the path as well, and MapList passes on
        // only an id.
        videos.MapGet("video/sound/{id:long}/{type:int}",
            (long id, int type, [AsParameters] VideoPage page, VideoLists lists, VideoReader reader) =>
            reader.Read(lists.OfSound(id, (SoundType)type, page)));

        // This picks the Read that checks visibility first. The constraint to a number keeps paths
        // such as "video/new" from ending up here.
        videos.MapGet("video/{id:long}", (long id, VideoReader reader) => reader.Read(id));
        // What was deleted counts too: only a new video makes this number change.
        videos.MapGet("video/feed/newestid", (Session session) =>
            session.Value<long>($"select coalesce(max(id), 0) from videos where (is_shown or is_deleted) and not is_message").ToString());
        videos.MapGet("video/{id:long}/player-url", (long id, VideoEditor editor) => editor.GetPlayerAddress(id));
        videos.MapGet("video/{id:long}/file-url", (long id, VideoEditor editor) => editor.GetFileAddress(id));
        videos.MapGet("video/{id:long}/sharing-info", (long id, VideoEditor editor) => editor.GetSharing(id));
        videos.MapGet("video/watch/{key}", (string key, VideoEditor editor) => editor.FindShared(key));
        videos.MapPost("video/share/{key}", (string key, VideoEditor editor) => editor.Share(key));

        videos.MapPost("video/upload", (Uploads uploads) => uploads.Begin());
        // The type of the request body chooses the overload of PublishAsync, here and in the route
        // for videos without a level. The result goes out as plain text, since handlers that
        // return a string don't write JSON.
        videos.MapPut("video/upload/{id}",
            async (string id, string[] lost, Body<CompleteLevelVideoUploadingRequest> request, Publisher publisher) =>
            (await publisher.PublishAsync(id, lost, request.Value)).ToString());
        videos.MapPut("video/upload-non-level/{id}",
            async (string id, string[] lost, Body<CompleteNonLevelVideoUploadingRequest> request, Publisher publisher) =>
            (await publisher.PublishAsync(id, lost, request.Value)).ToString());
        videos.MapPost("video/{id:long}/access", (long id, Body<UpdateVideoAccessRequest> request, VideoEditor editor) =>
            editor.ChangeAccess(id, request));
        videos.MapDelete("video/{id:long}", (long id, VideoEditor editor) => editor.Delete(id));
        videos.MapDelete("video/level/{level:long}", (long level, VideoEditor editor) => editor.DeleteOfLevel(level));
        videos.MapPost("video/{id:long}/like", (long id, Reactions reactions) => reactions.Like(id));
        videos.MapPost("video/{id:long}/unlike", (long id, Reactions reactions) => reactions.Unlike(id));
        videos.MapPost("video/views", (Body<List<VideoView>> views, Reactions reactions) => reactions.View(views.Value));

        // The video's id is in the path of the group, so the handlers in MapComments can take it
        // although their own paths don't show it.
        MapComments(videos.MapGroup("video/{id:long}/comment"));
        videos.MapGet("video/{id:long}/who-commented", (long id, Comments comments) => comments.GetAuthors(id));
        // Marked as writing although it is a GET; the POST that checks a template's name is marked
        // the opposite way.
        videos.MapGet("rating/{level:long}", (long level, Ratings ratings) => ratings.GetRound(level)).Writing();
        videos.MapPost("rating", (Body<RateVideoRequest> request, Ratings ratings) => ratings.Rate(request));
        MapTemplates(videos);
        MapSafety(videos);
        MapCreatePage(videos.MapGroup("create-page"));
        MapStyles(videos.MapGroup("style-transformation"));
        // Find takes the count before the offset, the reverse of the parameters here. Both are
        // ints, so a mix-up would compile.
        videos.MapGet("hashtag/all", (string? name, int skip, int take, Hashtags hashtags) => hashtags.Find(name, take, skip));

        // Players send no token; nobody guesses a version.
        routes.MapArea("/open").AllowAnonymous().MapGet("media/{version}", (string version, RecordFiles files) =>
            files.Find(version) is { } file ? FilesArea.Stream(file.Path, file.Extension) : throw Refusal.NotFound("This video"));
    }

    private static void MapComments(Area comments)
    {
        // The key may be left out, but both counts are required: a request without one of them is
        // refused before the handler runs.
        comments.MapGet("root", (long id, string? key, int takeNewer, int takeOlder, Comments all) =>
            all.GetRoots(id, key, takeNewer, takeOlder));
        comments.MapGet("thread/{root}", (long id, string root, string? key, int takeNewer, int takeOlder, Comments all) =>
            all.GetThread(id, root, key, takeNewer, takeOlder));
        // The names with "$" can't be C# parameters, so they are bound by attribute. Without
        // "$skip" the list starts at 0, while "$top" must be given.
        comments.MapGet("", (long id, [FromQuery(Name = "$top")] int top, [FromQuery(Name = "$skip")] int? skip, Comments all) =>
            all.GetAll(id, top, skip ?? 0));
        comments.MapGet("by-id/{comment:long}", (long id, long comment, Comments all) => all.Get(id, comment));
        comments.MapPost("", (long id, Body<AddCommentRequest> request, Comments all) => all.Add(id, request));
        comments.MapPut("{comment:long}/like", (long id, long comment, Comments all) => all.Like(id, comment));
        // Unlike needs only the comment, whereas Like is also given the video.
        comments.MapDelete("{comment:long}/like", (long comment, Comments all) => all.Unlike(comment));
    }

    private static void MapTemplates(Area videos)
    {
        videos.MapPost("template/my", (Body<TemplateBody> body, Templates templates, LevelStore levels, VideoEditor editor, VideoStore store) =>
        {
            var video = editor.GetOwn(body.Value.VideoId);
            // Checked before anything is made, so that a repeated request doesn't leave a second
            // template behind.
            if (video.GeneratedTemplateId is not null) throw Refusal.Invalid("VideoHasTemplate", "This video has a template already.");
            // The scene must belong to the video's owner or to OFFICIAL: for a video of person 12,
            // a level of person 12 passes and one of person 30 doesn't. A video without a level
            // asks for level 0, and an owner that isn't found counts as a no.
            var isOwnScene = levels.OwnerOf(video.LevelId ?? 0) is { } owner && (owner == video.OwnerId || owner == PeopleLists.OFFICIAL);
            if (!isOwnScene) throw Refusal.NotFound("This video's scene");
            // Reading LevelId without a check relies on the test above, and so on level 0 having
            // no owner.
            video.GeneratedTemplateId = templates.Make(video, levels.Get(video.LevelId!.Value), body.Value.TemplateName);
            // Without this the video would not remember its template, and the check at the top
            // would let another one be made.
            store.Save(video);
            return templates.Get(video.GeneratedTemplateId.Value);
        });
        videos.MapPost("template/check-name", (Body<NameBody> body, Templates templates) =>
        {
            // The verdict lies in this call alone, because the answer below is the same for every
            // name that gets past it.
            templates.CheckName(body.Value.Name);
            return new { isUnique = true, templateId = (long?)null };
        }).ReadingOnly();
        // The callback fills each challenge with up to videoCount described videos of its
        // template.
        videos.MapGet("template/trending-challenges",
            (int top, int skip, int videoCount, Templates templates, VideoLists lists, VideoReader reader, WorldTables tables) =>
            templates.GetChallenges(top, skip, template => reader.Read(lists.OfTemplate(template, new Page(null, videoCount)))));
    }

    private static void MapCreatePage(Area page)
    {
        // The row in the paths below must be a number for the route to match, but no handler reads
        // it: target and takeNext alone decide what comes back.
        page.MapGet("content", (CreatePage create) => create.GetRows());
        page.MapGet("row/{row:long}/videos", (long? target, int takeNext, CreatePage create) => create.GetVideos(target, takeNext));
        page.MapGet("row/{row:long}/hashtags", (long? target, int takeNext, CreatePage create) => create.GetHashtags(target, takeNext));
        page.MapGet("row/{row:long}/templates", (long? target, int takeNext, CreatePage create) => create.GetTemplates(target, takeNext));
        page.MapGet("row/{row:long}/songs", (long? target, int takeNext, CreatePage create) => create.GetSongs(target, takeNext));
    }

    private static void MapStyles(Area styles)
    {
        styles.MapGet("style", (WorldTables tables) => tables.All<TransformationStyle>("people/transformation-styles"));
        styles.MapPost("{id:long}", (long id, Body<StyleTransformRequest> request, VideoEditor editor, WorkQueue work) =>
        {
            // Called only for its check, so the result is dropped. It has to come before the work
            // is queued, as VideoRestyler doesn't ask who wants the new look.
            editor.GetOwn(id);
            // The request ends once the work is queued; the video keeps its old files until
            // VideoRestyler.Finish saves the new ones.
            work.Add(new VideoToRestyle(id, request.Value.StyleId));
        });
        // This needs a service that learned faces.
        styles.MapPost("{id:long}/face-swap/v2", object () =>
            throw new Refusal(StatusCodes.Status501NotImplemented, "NotAvailable", "Faces can't be swapped here."));
    }

    private static void MapSafety(Area videos)
    {
        videos.MapGet("video-report/moderation/reasons", (WorldTables tables) =>
            tables.All<VideoReportReason>("people/video-report-reasons"));
        videos.MapPost("video/{id:long}/report", (long id, Body<ReportData> report, VideoLists lists, Reports reports) =>
        {
            // Comes first, so that a refusal here leaves no report behind.
            lists.RequireVisible(id);
            // The subject is stored as text, such as "video 7" for id 7.
            return new { IncidentId = reports.Add($"video {id}", report.Value.ReasonId, report.Value.Message) };
        });
    }

    /// <summary>
    /// The given function only chooses ids, in the order in which they are to be shown; the reader
    /// keeps that order and doesn't check visibility again, so each list must leave out what the
    /// caller may not see.
    /// </summary>
    private static void MapList(Area videos, string path, Func<VideoLists, long, Page, List<long>> list) =>
        videos.MapGet(path, ([AsParameters] VideoPage page, HttpRequest request, VideoLists lists, VideoReader reader) =>
        {
            // Read by hand because one handler serves paths with and without an id:
            // "video/by-group/42" gives 42 and "video/new" gives 0. The parsing relies on the path
            // declaring the id as a long, so a new list must do that too.
            var id = request.RouteValues.TryGetValue("id", out var value) ? long.Parse((string)value!) : 0;
            return reader.Read(list(lists, id, page));
        });
}
