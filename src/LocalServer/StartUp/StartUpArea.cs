/*
 * Registers the start-up services and maps the routes that a client reads before its first page:
 * texts, countries, start packs, editor settings and emotions. The texts and the lookup of one
 * country are open without a login; the rest belongs to the second group. Handlers mostly pass on
 * what a service or a table holds.
 */
using LocalServer.Catalogue;
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Levels;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;

namespace LocalServer.StartUp;

/// <summary>What a client reads before it shows its first page.</summary>
public static class StartUpArea
{
    /// <summary>
    /// Used both ways: the server sends the version of the texts under this name, and the client
    /// sends back the one it has.
    /// </summary>
    private const string VERSION_HEADER = "x-localization-version";

    private sealed record KeyBody(string Key);

    /// <summary>
    /// StartPacks needs the caller of a request and so is scoped, while Countries, DialCodes and
    /// Localization build their tables once and share them.
    /// </summary>
    public static IServiceCollection AddStartUp(this IServiceCollection services) => services
        .AddSingleton<Countries>().AddSingleton<DialCodes>().AddSingleton<Localization>().AddSingleton<WorldClock>()
        .AddSingleton<StartPack>().AddSingleton<WorldVersion>().AddScoped<WorldSeed>().AddScoped<WorldRules>().AddScoped<StartPacks>();

    public static void MapStartUp(this IEndpointRouteBuilder routes)
    {
        var open = routes.MapArea("/client/api").AllowAnonymous();
        // The version is a hash of the table, so it changes exactly when the texts are built
        // differently. A client that sends the current one gets 304 without a body; one that sends
        // none, or an older one, gets the whole table.
        open.MapGet("localization/{language}", (string language, HttpContext context, Localization localization) =>
        {
            var (version, table) = localization.Get(language);
            // Set before the choice below, so that both answers carry it.
            context.Response.Headers[VERSION_HEADER] = version;
            return context.Request.Headers[VERSION_HEADER] == version
                ? Results.StatusCode(StatusCodes.Status304NotModified)
                : Results.Text(table, "text/csv");
        });
        open.MapGet("country/{code}", (string code, Countries countries) => countries.Get(code));

        var client = routes.MapArea("/client/api");
        client.MapGet("country", (Countries countries) => countries.All);
        client.MapGet("start-pack/metadata", (StartPack pack) => pack.Metadata);
        client.MapGet("start-pack/default-user-assets", (StartPacks packs) => packs.GetOwnAssets());
        client.MapGet("start-pack/pre-fetch", (StartPacks packs) => packs.GetPreFetch());
        client.MapGet("assets/wardrobe/categories/by-gender", (StartPacks packs) => packs.GetWardrobeCategories());
        client.MapPost("storagefile", (Body<KeyBody> body, StoredPictures pictures, Templates templates) =>
        {
            // The key found here serves only to look up the version. The answer repeats the key as
            // the client sent it, so that the client can match it to its question.
            var key = templates.FindPictureKey(body.Value.Key);
            return new { body.Value.Key, Version = pictures.FindVersion(key) ?? throw Refusal.NotFound("This picture") };
        }).ReadingOnly();

        client.MapGet("editor-settings/default", (WorldTables tables) => tables.One<EditorsSettings>("levels/editor-settings-default"));
        client.MapGet("editor-settings/remix", (WorldTables tables) => tables.One<EditorsSettings>("levels/editor-settings-remix"));
        client.MapGet("editor-settings/by-task/{id:long}", (long id, TaskEditors editors) => editors.GetSettings(id));

        // Without skip the list starts at the first emotion; Page.Limit settles the number, also
        // when take is absent.
        client.MapGet("emotion", (int? take, int? skip, WorldTables tables) =>
            tables.All<Emotion>(WorldTable.EMOTIONS).Skip(skip ?? 0).Take(Page.Limit(take)).ToList());
        client.MapGet("emotion/{id:long}/assets", (long id, WorldTables tables) =>
        {
            // Reads the same table as the list above, but as EmotionPlan, which holds the ids of
            // the move and the song. The song comes straight from the table, without the use count
            // and favourite mark that Songs would add.
            var plan = tables.Get<EmotionPlan>(WorldTable.EMOTIONS, id);
            return new EmotionAssetsSetup
            {
                BodyAnimation = tables.Get<BodyAnimationInfo>(WorldTable.MOVES, plan.BodyAnimationId),
                Song = tables.Get<SongInfo>(WorldTable.SONGS, plan.SongId),
            };
        });
    }
}
