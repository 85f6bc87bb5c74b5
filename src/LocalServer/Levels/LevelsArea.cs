/*
 * Connects levels and templates to the web server: AddLevels registers the services, and MapLevels
 * ties the client's routes to them. The handlers hold little logic; they unpack the request, call
 * a service or two and return the result as the answer. Where a level is opened by its id or
 * through a template, LevelAccess is awaited before LevelReader is asked, so nothing is sent if it
 * throws. The two methods belong together, since handlers receive as parameters what was
 * registered.
 */
using LocalServer.Web;
using LocalServer.World;
using Microsoft.AspNetCore.Mvc;
using Ravura.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace LocalServer.Levels;

/// <summary>Levels, and the templates that others begin with.</summary>
public static class LevelsArea
{
    /// <summary>The scene in which every video message begins.</summary>
    private const long MESSAGE_SCENE = 5;

    private sealed record NameBody(string Name);
    private sealed record DescriptionBody(long Id, string? Description);

    /// <summary>
    /// Scoped services live for one request, and LevelSaver relies on that, as it keeps the former
    /// ids of the level at hand in a field. RemixRequests has to be a singleton: a remix is asked
    /// for in one request and fetched in a later one.
    /// </summary>
    public static IServiceCollection AddLevels(this IServiceCollection services) => services
        .AddScoped<LevelStore>().AddScoped<LevelReader>().AddScoped<LevelSaver>().AddScoped<LevelAccess>().AddScoped<BegunVideos>()
        .AddScoped<TemplateAccess>().AddScoped<Drafts>().AddScoped<Shuffler>()
        .AddSingleton<RemixRequests>().AddScoped<Templates>().AddScoped<ISamples, SampleLevels>();

    public static void MapLevels(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("level/{id:long}", async (long id, LevelReader levels, LevelAccess access) =>
        {
            await access.OpenAsync(id);
            return levels.Read(id);
        });
        client.MapGet("level/video-message", (LevelReader levels) => levels.Read(MESSAGE_SCENE));
        client.MapGet("level/drafts", (int skip, int take, Drafts drafts) => drafts.List(take, skip));
        client.MapGet("level/{id:long}/info", (long id, Drafts drafts) => drafts.Get(id));
        // The level is read back after saving, so the client learns the new ids of its parts and
        // gets the records that they name.
        client.MapPost("level", (
            Body<LevelFullInfo> level, [FromHeader(Name = ILevelService.DRAFT_KEY_HEADER)] string? draftKey, LevelSaver saver,
            LevelReader levels) => levels.Read(saver.Save(level, draftKey)));
        client.MapPost("level/description", (Body<DescriptionBody> body, LevelSaver saver) =>
            saver.Describe(body.Value.Id, body.Value.Description));
        client.MapPost("level/events/thumbnails", (Body<Dictionary<long, List<FileInfo>>> files, LevelSaver saver) =>
            saver.ReplaceFiles(files, ofCameras: false));
        client.MapPost("level/events/camera-animations", (Body<Dictionary<long, List<FileInfo>>> files, LevelSaver saver) =>
            saver.ReplaceFiles(files, ofCameras: true));
        // With a draft key, the draft last saved under that key is deleted, whatever id the path
        // has. If there is none, Delete refuses.
        client.MapDelete("level/{id:long}/mark-deleted", (
            long id, [FromHeader(Name = ILevelService.DRAFT_KEY_HEADER)] string? draftKey, LevelSaver saver) => saver.Delete(id, draftKey));

        client.MapPost("level/shuffle", (Body<LevelShuffleInput> input, Shuffler shuffler) => shuffler.Shuffle(input)).ReadingOnly();
        client.MapPost("level/shuffle/level/ai", (Body<LevelShuffleInputAI> input, Shuffler shuffler) =>
            shuffler.Shuffle(input.Value, input.Value.Text)).ReadingOnly();
        // The remix is only sent; the stored level stays as it is.
        client.MapGet("level/remix/{id:long}/shuffle", (long id, Shuffler shuffler) => shuffler.RemixAsync(id));
        // Only keeps the wish and answers with its id. The shuffling is done when the client polls
        // with that id, so the first poll already finds the remix ready.
        client.MapPost("level/shuffle/ai", (Body<MlRemixRequest> request, RemixRequests requests, Caller caller) =>
            new { RemixRequestId = requests.Add(caller.Id, request) }).ReadingOnly();
        client.MapPost("level/shuffle/ai/poll-status/{id}", (string id, Shuffler shuffler) => shuffler.AnswerRequestAsync(id))
            .ReadingOnly();

        client.MapGet("template", ([AsParameters] TemplateQuery query, Templates templates) => templates.Newest(query));
        client.MapGet("template/discovery", ([AsParameters] TemplateQuery query, Templates templates) => templates.Newest(query));
        client.MapGet("template/trending", ([AsParameters] TemplateQuery query, Templates templates) => templates.Trending(query));
        client.MapGet("template/personal", ([AsParameters] TemplateQuery query, Templates templates) => templates.ForCaller(query));
        client.MapGet("template/on-boarding", ([AsParameters] TemplateQuery query, Templates templates) => templates.Onboarding(query));
        client.MapGet("template/on-boarding/randomized", (Templates templates) => templates.GetRandomForOnboarding());
        client.MapGet("template/{id:long}", (long id, Templates templates) => templates.Get(id));
        client.MapPut("template/{id:long}", (long id, Body<NameBody> body, Templates templates) => templates.Rename(id, body.Value.Name));
        client.MapGet("template/{id:long}/level", async (long id, TemplateAccess templates, LevelReader levels, LevelAccess access) =>
        {
            // OpenAsync gets the template itself here, where the route for levels passes an id.
            var template = templates.GetOpen(id);
            await access.OpenAsync(template);
            return levels.Read(template.LevelId);
        });
    }
}
