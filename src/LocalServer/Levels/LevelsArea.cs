using LocalServer.Web;

namespace LocalServer.Levels;

/// <summary>Levels, and the templates that others begin with.</summary>
public static class LevelsArea
{
    private const long VIDEO_MESSAGE = 5;

    private sealed record NameBody(string Name);

    public static IServiceCollection AddLevels(this IServiceCollection services) => services
        .AddScoped<LevelStore>().AddScoped<LevelReader>().AddScoped<Templates>();

    public static void MapLevels(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("level/video-message", (LevelReader levels) => levels.Read(VIDEO_MESSAGE));

        client.MapGet("template", ([AsParameters] TemplateQuery query, Templates templates) => templates.Newest(query));
        client.MapGet("template/discovery", ([AsParameters] TemplateQuery query, Templates templates) => templates.Newest(query));
        client.MapGet("template/trending", ([AsParameters] TemplateQuery query, Templates templates) => templates.Trending(query));
        client.MapGet("template/personal", ([AsParameters] TemplateQuery query, Templates templates) => templates.Own(query));
        client.MapGet("template/on-boarding", ([AsParameters] TemplateQuery query, Templates templates) => templates.Onboarding(query));
        client.MapGet("template/on-boarding/randomized", ([AsParameters] TemplateQuery query, Templates templates) =>
            templates.Onboarding(query).OrderBy(_ => Random.Shared.Next()).ToList());
        client.MapGet("template/{id:long}", (long id, Templates templates) => templates.Get(id));
        client.MapPut("template/{id:long}", (long id, Body<NameBody> body, Templates templates) => templates.Rename(id, body.Value.Name));
        client.MapGet("template/{id:long}/level", (long id, Templates templates, LevelReader levels) => levels.Read(templates.LevelOf(id)));
    }
}
