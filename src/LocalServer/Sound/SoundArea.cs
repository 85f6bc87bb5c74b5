using LocalServer.Web;

namespace LocalServer.Sound;

/// <summary>Songs, recorded sounds and licensed music.</summary>
public static class SoundArea
{
    public static IServiceCollection AddSound(this IServiceCollection services) => services.AddScoped<Songs>();

    public static void MapSound(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("assets/song/{id:long}", (long id, Songs songs) => songs.Get(id));
        client.MapPost("assets/song", (Body<SongFilter> filter, Songs songs) => songs.List(filter)).ReadingOnly();
    }
}
