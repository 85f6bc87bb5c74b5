using LocalServer.Files;
using LocalServer.Storage;
using LocalServer.Web;
using Microsoft.AspNetCore.Mvc;

namespace LocalServer.Videos;

/// <summary>Videos: their lists, what people do with them, and the streams themselves.</summary>
public static class VideosArea
{
    public static IServiceCollection AddVideos(this IServiceCollection services) => services
        .AddSingleton<ForYouOrders>().AddScoped<VideoStore>().AddScoped<VideoLists>().AddScoped<VideoReader>().AddScoped<Reactions>();

    public static void MapVideos(this IEndpointRouteBuilder routes)
    {
        var videos = routes.MapArea("/videos");
        MapList(videos, "video/my-videos", (lists, _, page) => lists.Own(page));
        MapList(videos, "video/by-group/{id:long}", (lists, id, page) => lists.Of(id, page));
        MapList(videos, "video/by-group/{id:long}/tasks", (lists, id, page) => lists.OfTasksOf(id, page));
        MapList(videos, "video/{id:long}/remixes", (lists, id, page) => lists.RemixesOf(id, page));
        MapList(videos, "video/tagged/{id:long}", (lists, id, page) => lists.With(id, page));
        MapList(videos, "video/new", (lists, _, page) => lists.New(page));
        MapList(videos, "video/fyp", (lists, _, page) => lists.ForYou(page));
        MapList(videos, "video/fyp-v2", (lists, _, page) => lists.ForYou(page));
        MapList(videos, "video/trending", (lists, _, page) => lists.Trending(page));
        MapList(videos, "video/featured", (lists, _, page) => lists.Featured(page));
        MapList(videos, "video/my-following", (lists, _, page) => lists.OfFollowed(page));
        MapList(videos, "video/my-friends-videos", (lists, _, page) => lists.OfFriends(page));
        MapList(videos, "video/by-task/{id:long}", (lists, id, page) => lists.OfTask(id, page));
        MapList(videos, "video/hashtag/{id:long}", (lists, id, page) => lists.OfHashtag(id, page));
        MapList(videos, "video/template/{id:long}", (lists, id, page) => lists.OfTemplate(id, page));
        videos.MapGet("video/sound/{id:long}/{type:int}", (long id, int type, [AsParameters] VideoPage page, VideoLists lists, VideoReader reader) =>
            reader.Read(lists.OfSound(id, type, page)));

        videos.MapGet("video/{id:long}", (long id, VideoReader reader) => reader.Read(id));
        videos.MapGet("video/feed/newestid", (Session session) =>
            session.Value<long>($"select coalesce(max(id), 0) from videos where is_shown and not is_message").ToString());
        videos.MapPost("video/{id:long}/like", (long id, Reactions reactions) => reactions.Like(id));
        videos.MapPost("video/{id:long}/unlike", (long id, Reactions reactions) => reactions.Unlike(id));
        videos.MapPost("video/views", (Body<List<VideoView>> views, Reactions reactions) => reactions.View(views.Value));

        // Players send no token; nobody guesses a version.
        routes.MapArea("/open").AllowAnonymous().MapGet("media/{version}", (string version, RecordFiles files) =>
            files.Find(version) is { } file ? FilesArea.Stream(file.Path, file.Extension) : throw Refusal.NotFound("This video"));
    }

    private static void MapList(RouteGroupBuilder videos, string path, Func<VideoLists, long, Page, List<long>> list) =>
        videos.MapGet(path, ([AsParameters] VideoPage page, HttpRequest request, VideoLists lists, VideoReader reader) =>
        {
            var id = request.RouteValues.TryGetValue("id", out var value) ? long.Parse((string)value!) : 0;
            return reader.Read(list(lists, id, page));
        });
}
