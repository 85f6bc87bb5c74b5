/*
 * Registers the services for sound and maps their routes. Most handlers only unpack the request
 * and hand it to Songs, UserSounds, FavouriteSounds or LicensedTracks. Licensed music takes two
 * steps: a client has an address signed at "musicprovider/signurl" and then calls it under
 * "/music", where a filter checks the signature before a handler runs.
 */
using LocalServer.Web;
using LocalServer.World;
using Ravura.Services.Advertising;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using Ravura.Services._7Digital.Models;

namespace LocalServer.Sound;

/// <summary>Songs, sounds that people made, and licensed music.</summary>
public static class SoundArea
{
    private sealed record PageBody(int Take, int Skip);
    private sealed record NameBody(string? Name);
    /// <summary>
    /// A list that the client leaves out counts as empty.
    /// </summary>
    private sealed record SoundIds(List<long>? SongIds, List<long>? UserSoundIds, List<long>? ExternalSongIds);
    private sealed record PlaylistQuery(string? Target, int TakePrevious, int TakeNext);

    /// <summary>
    /// LicensedTracks is shared by all requests, so it must not take any of the scoped services,
    /// many of which depend on the session or the caller of one request.
    /// </summary>
    public static IServiceCollection AddSound(this IServiceCollection services) => services
        .AddScoped<Songs>().AddScoped<SoundUse>().AddScoped<UserSounds>().AddScoped<FavouriteSounds>().AddScoped<SoundCheck>()
        .AddSingleton<LicensedTracks>().AddScoped<MusicProvider>().AddScoped<ISamples, SampleSounds>();

    public static void MapSound(this IEndpointRouteBuilder routes)
    {
        var assets = routes.MapArea("/client/api/assets");
        assets.MapGet("song/{id:long}", (long id, Songs songs) => songs.Get(id));
        // The filter travels in the body, hence a POST, but the handler changes nothing, hence
        // ReadingOnly. The same holds for the other POST routes marked so.
        assets.MapPost("song", (Body<SongFilter> filter, Songs songs) => songs.List(filter)).ReadingOnly();
        assets.MapGet("promoted-song", (int take, int skip, WorldTables tables) =>
            tables.All<PromotedSong>("sound/promotions").Skip(skip).Take(Page.Limit(take)).ToList());

        assets.MapGet("usersound/{id:long}", (long id, UserSounds sounds) => sounds.Get(id));
        assets.MapPatch("usersound/{id:long}", (long id, Body<NameBody> body, UserSounds sounds) => sounds.Rename(id, body.Value.Name));
        assets.MapPost("usersound", (Body<CreateUserSoundModel> model, UserSounds sounds) => sounds.Create(model));
        assets.MapPost("usersound/my", (Body<PageBody> page, UserSounds sounds) => sounds.Own(page.Value.Take, page.Value.Skip))
            .ReadingOnly();
        assets.MapGet("usersound/trending", (string? filter, int take, int skip, UserSounds sounds) => sounds.Trending(filter, take, skip));

        // Unknown songs and user sounds are missing from the answer, so it can be shorter than the
        // question. External songs get an entry for each id instead: if 7 isn't available, the
        // client still receives Id 7 with IsAvailable false and its use count.
        assets.MapPost("sounds", (Body<SoundIds> ids, Songs songs, UserSounds sounds, LicensedTracks tracks, SoundUse use) =>
            new SoundsResult
        {
            Songs = songs.Find(ids.Value.SongIds ?? []),
            UserSounds = [.. (ids.Value.UserSoundIds ?? []).Select(sounds.Find).OfType<UserSoundFullInfo>()],
            ExternalSongs =
            [
                .. (ids.Value.ExternalSongIds ?? []).Select(id => new ExternalSongShortInfo
                {
                    Id = id,
                    IsAvailable = tracks.FindAvailable(id) is not null,
                    UsageCount = use.Count(SoundType.ExternalSong, id),
                    IsFavorite = use.IsFavourite(SoundType.ExternalSong, id),
                }),
            ],
        }).ReadingOnly();
        assets.MapGet("favorite-sound", (int take, int skip, bool? commercialOnly, FavouriteSounds sounds) =>
            sounds.List(take, skip, commercialOnly ?? false));
        // The type stands in the address as a number; the int constraint keeps a name such as
        // "Song" from matching this route.
        assets.MapPost("favorite-sound/{id:long}/{type:int}", (long id, SoundType type, FavouriteSounds sounds) => sounds.Add(type, id));
        assets.MapDelete("favorite-sound/{id:long}/{type:int}", (long id, SoundType type, FavouriteSounds sounds) =>
            sounds.Remove(type, id));

        var client = routes.MapArea("/client/api");
        client.MapGet("music/search", (string? q, int take, int skip, LicensedTracks tracks) =>
            tracks.Search(q ?? "").Skip(skip).Take(Page.Limit(take)).Select(track =>
            new TrackInfo { Key = track.Id.ToString(), ExternalTrackId = track.Id, Isrc = track.Isrc, Artist = track.Artist,
                Title = track.Title }).ToList());
        client.MapGet("music/playlist/{id}", (string id, LicensedTracks tracks) => tracks.GetPlaylist(id));
        // TakeNext is passed before TakePrevious, the other way round than PlaylistQuery declares
        // them. Both are int, so the compiler wouldn't notice a swap.
        client.MapPost("external-playlists", (Body<PlaylistQuery> query, LicensedTracks tracks) =>
            tracks.GetPlaylists(query.Value.Target, query.Value.TakeNext, query.Value.TakePrevious)).ReadingOnly();
        client.MapPost("musicprovider/signurl", (Body<MusicProvider.SignRequest> request, MusicProvider provider) => provider.Sign(request))
            .ReadingOnly();

        // No login is asked for here, because the signature in the address takes its place. A
        // route added to this group is covered by the filter below; one mapped elsewhere isn't.
        var provider = routes.MapArea("/music").AllowAnonymous();
        provider.AddFilter((context, next) =>
        {
            // MusicProvider is scoped, so it comes from the request's own services.
            // RequireSignature throws when it refuses, and next is then never reached.
            context.HttpContext.RequestServices.GetRequiredService<MusicProvider>().RequireSignature(context.HttpContext.Request);
            return next(context);
        });
        provider.MapGet("1.2/track/search", (string? q, int? page, MusicProvider music) => music.Search(q ?? "", page ?? 1));
        provider.MapGet("1.2/track/details", (long trackId, MusicProvider music) => music.GetDetails(trackId));
        // Without trackIds the batch is empty rather than refused.
        provider.MapGet("1.2/track/details/batch", (string? trackIds, MusicProvider music) => music.GetDetails(trackIds ?? ""));
        provider.MapGet("clip/{id:long}", (long id, MusicProvider music) => music.GetClip(id));
    }
}
