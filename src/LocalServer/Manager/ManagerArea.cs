/*
 * Maps the routes under /manager/api: a few fixed ones for baked characters and broken wardrobe
 * items, and general ones that pass any other type name to EntityStore. A fixed segment such as
 * "baking" wins over "{type}" in routing whatever the order here, so a new fixed route takes that
 * name away from the store for its method.
 */
using LocalServer.Characters;
using LocalServer.Levels;
using LocalServer.Safety;
using LocalServer.Web;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.Models.AdminService;

namespace LocalServer.Manager;

/// <summary>The client's own models, and characters that somebody prepares ahead of time.</summary>
public static class ManagerArea
{
    private sealed record BrokenItem(long WardrobeId, string? Reason);

    /// <summary>
    /// The store holds the Caller and Session it was built with, so one instance must not serve
    /// several requests.
    /// </summary>
    public static IServiceCollection AddManager(this IServiceCollection services) => services.AddScoped<EntityStore>();

    public static void MapManager(this IEndpointRouteBuilder routes)
    {
        var manager = routes.MapArea("/manager/api");
        manager.MapGet("baking/non-baked", (int count, BakedViews views, CharacterReader characters) =>
            characters.GetFull(views.FindMissing(count)));
        manager.MapPost("baking", (Body<CharacterBakedViewDto> view, BakedViews views) => views.Add(view));
        manager.MapPatch("baking/{id:long}", (long id, Body<CharacterBakedViewDto> view, BakedViews views) => views.Replace(id, view));
        manager.MapPost("baking/characters", async (Body<List<long>> ids, LevelAccess access, CharacterReader characters) =>
            characters.GetFull(await access.CastAsync(ids.Value))).ReadingOnly();
        manager.MapPost("asset/moderation/wardrobe/baking/availability", (Body<BrokenItem> item, Reports reports) =>
            new { IncidentId = reports.Add($"wardrobe {item.Value.WardrobeId}", 0, item.Value.Reason) });

        // An id that is no whole number doesn't match this route at all, which keeps
        // "baking/non-baked" apart from it.
        manager.MapGet("{type}/{id:long}", (string type, long id, EntityStore store) => AsJson(store.Get(type, id)));
        manager.MapGet("{type}", (string type, [AsParameters] EntityQuery query, EntityStore store) =>
            AsJson(new JArray(store.Find(type, query))));
        manager.MapPost("{type}", (string type, Body<JObject> entity, EntityStore store) => AsJson(store.Add(type, entity)));
        manager.MapPatch("{type}", (string type, Body<JObject> change, EntityStore store) => AsJson(store.Change(type, change)));
        manager.MapDelete("{type}/{id:long}", (string type, long id, EntityStore store) => store.Delete(type, id));
    }

    /// <summary>
    /// Newtonsoft writes its own trees, so members leave under the very names they are stored with.
    /// </summary>
    private static IResult AsJson(JToken entity) => Answers.OfJson(entity.ToString(Formatting.None));
}
