using LocalServer.Web;

namespace LocalServer.Characters;

/// <summary>Characters and what they wear.</summary>
public static class CharactersArea
{
    private sealed record IdsBody(List<long> Ids);

    public static IServiceCollection AddCharacters(this IServiceCollection services) => services
        .AddSingleton<Wardrobe>().AddScoped<CharacterStore>().AddScoped<CharacterReader>().AddScoped<OutfitStore>();

    public static void MapCharacters(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("character/my", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.Own(query));
        client.MapGet("character/friends", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.OfFriends(query));
        client.MapGet("character/stars", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.OfStars(query));
        client.MapGet("character/style", ([AsParameters] CharacterQuery query, CharacterReader characters) => characters.Styles(query));
        client.MapGet("character/{id:long}", (long id, CharacterReader characters) => characters.GetFull(id));
        client.MapPost("character/characters", (Body<IdsBody> body, CharacterReader characters) => characters.GetFull(body.Value.Ids)).ReadingOnly();
    }
}
