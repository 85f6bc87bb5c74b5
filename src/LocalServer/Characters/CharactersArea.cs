/*
 * Registers the services behind characters and outfits and maps their routes under /client/api.
 * Handlers hold hardly any logic: reads go to CharacterReader and OutfitStore, changes to
 * CharacterEditor and OutfitStore. Where a character or outfit is asked for by id, LevelAccess is
 * consulted before the read, while a save answers with the character read back afterwards.
 */
using LocalServer.Levels;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Characters and what they wear.</summary>
public static class CharactersArea
{
    private sealed record IdsBody(List<long> Ids);
    private sealed record FilesBody(long Id, List<FileInfo> Files);

    /// <summary>
    /// SampleLooks is a singleton, so the tables it reads lazily are built once and shared. The
    /// others are scoped, so each request scope has its own.
    /// </summary>
    public static IServiceCollection AddCharacters(this IServiceCollection services) => services
        .AddSingleton<SampleLooks>().AddScoped<CharacterStore>().AddScoped<CharacterReader>().AddScoped<CharacterEditor>()
        .AddScoped<BakedViews>().AddScoped<OutfitStore>().AddScoped<ISamples, SampleOutfits>();

    public static void MapCharacters(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("character/my", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.Own(query));
        client.MapGet("character/friends", ([AsParameters] CharacterQuery query, CharacterReader characters) =>
            characters.OfFriends(query));
        client.MapGet("character/stars", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.OfStars(query));
        client.MapGet("character/style", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.Styles(query));
        client.MapGet("character/{id:long}", async (long id, LevelAccess access, CharacterReader characters) =>
        {
            // Awaited for its effect alone: if it throws, GetFull is not reached.
            await access.CastAsync(id);
            return characters.GetFull(id);
        });
        // A POST because the ids come in the body. GetFull receives the ids that CastAsync
        // returns, not the list as it was sent.
        client.MapPost("character/characters", async (Body<IdsBody> body, LevelAccess access, CharacterReader characters) =>
            characters.GetFull(await access.CastAsync(body.Value.Ids))).ReadingOnly();

        client.MapPost("character", (Body<CharacterSaveModel> model, CharacterEditor editor, CharacterReader characters) =>
            characters.GetFull(editor.Save(model)));
        client.MapPost("character/files", (Body<FilesBody> body, CharacterEditor editor, CharacterReader characters) =>
        {
            editor.ReplaceFiles(body.Value.Id, body.Value.Files);
            return characters.GetFull(body.Value.Id);
        });
        // The handler binds no name: {name} only makes the route match, and the text comes from
        // the request through ReadLastPiece.
        client.MapPost("character/{id:long}/name/{name}", (long id, HttpRequest request, CharacterEditor editor) =>
            editor.Rename(id, request.ReadLastPiece()));
        client.MapDelete("character/{id:long}", (long id, CharacterEditor editor) => editor.Delete(id));

        client.MapGet("outfit", (int take, int skip, SaveOutfitMethod? saveMethod, long? genderId, OutfitStore outfits) =>
            outfits.Own(take, skip, saveMethod, genderId));
        client.MapGet("outfit/{id:long}", (long id, LevelAccess access, OutfitStore outfits) =>
        {
            // Needed here because Read compares no owner and also finds deleted outfits.
            access.RequireOutfit(id);
            return outfits.Read(id);
        });
        client.MapPost("outfit", (Body<OutfitSaveModel> model, OutfitStore outfits) => outfits.Save(model));
        client.MapDelete("outfit/{id:long}", (long id, OutfitStore outfits) => outfits.Delete(id));
    }
}
