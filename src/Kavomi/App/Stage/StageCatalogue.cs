/*
 * Builds the lists of what can be shown, each entry with the action that shows it. FetchAsync
 * gathers records from the server, the metadata and files shipped with the program, and returns
 * one StageChoice for each topic. An option acts only when its Show is called, for instance by
 * handing a model to the shared StageSet. Music and wall media go through Play and ShowOnWall
 * instead, as several kinds of record compete for one spot there.
 */
using Engine.Files;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using Ravura.Results;

namespace Kavomi.Stage;

/// <summary>Asks the server what there is to show on the stage.</summary>
public sealed class StageCatalogue(StageSet set, StageTakes takes, IRavura ravura, IMetadataProvider metadata, INoiseProfileControl noise)
{
    /// <summary>
    /// Number of records asked for in one request, from the start of the list; no further page is
    /// fetched.
    /// </summary>
    private const int ALL = 100;
    private const int A_FEW = 3;
    private const long MESSAGE_ROOM = 6;
    private const long LICENSED_TRACK = 9001;
    private const string NONE = "None";

    private static readonly DbModelType[] MUSIC_KINDS = [DbModelType.Song, DbModelType.UserSound, DbModelType.ExternalTrack];
    private static readonly DbModelType[] WALL_KINDS = [DbModelType.SetLocationBackground, DbModelType.UserPhoto, DbModelType.VideoClip];

    private IEntity? _onWall;

    public async Task<StageChoice[]> FetchAsync()
    {
        // Puts the chosen medium on the wall again when the place changes. Each call of FetchAsync
        // adds one more such handler, so a second call would repeat that work at every change.
        set.PlaceChanged += () => _ = ShowOnWall(_onWall);
        var dances = await List(ravura.GetBodyAnimationListAsync(null, ALL, 0, StageSet.RACE_ID));
        var effects = await List(ravura.GetVfxListAsync(null, ALL, 0, raceId: StageSet.RACE_ID));
        var filters = await List(ravura.GetCameraFilterListAsync(null, ALL, 0));
        var formations = metadata.CharacterSpawnPositionFormations.OrderBy(formation => formation.Id);
        return
        [
            new("Place", await FetchPlaces()),
            new("Cast", formations.Select(formation => new StageOption(formation.Name, () => set.ShowFormation(formation)))),
            new("Dance", dances.Select(dance => new StageOption(dance.Name, () => set.Dance(dance)))),
            new("Camera", set.CameraMoves.Select(move => new StageOption(move.Name, () => set.MoveCamera(move.Id)))),
            new("Shake", noise.GetNoiseProfiles()
                .Select((profile, id) => new StageOption(NameOf(profile), () => noise.SetNoiseProfile(id)))),
            new("Effect", OneOrNone(DbModelType.Vfx, effects.Select(effect => (effect.Name, (IEntity)effect)))),
            new("Filter", OneOrNone(DbModelType.CameraFilterVariant, filters.SelectMany(NameVariants))),
            new("Caption", OneOrNone(DbModelType.Caption, [("Straight", Caption(1, 0)), ("Tilted", Caption(2, 8))])),
            new("Music", await FetchMusic()),
            new("Screen", await FetchWallMedia()),
            new("Take", [new("Live", takes.GoLive), new("Recorded take", takes.RecordAndReplay), new("Filmed video", takes.Film)]),
        ];
    }

    /// <summary>
    /// A missing list ends the whole fetch with the server's message, while an empty one passes.
    /// The pattern with var always matches and only gives the answer a name.
    /// </summary>
    private static async Task<T[]> List<T>(Task<ArrayResult<T>> request) where T : class =>
        await request is var answer && answer.Models is { } models ? models : throw new IOException(answer.ErrorMessage);

    /// <summary>The names of the profiles' files begin with their number.</summary>
    private static string NameOf(EngineObject profile) => Path.GetFileName(profile.Name).Split(' ', 2)[^1];

    /// <summary>
    /// The first variant bears the filter's name alone and the next ones a number from 2 on:
    /// "Noir", "Noir 2", "Noir 3".
    /// </summary>
    private static IEnumerable<(string, IEntity)> NameVariants(CameraFilterInfo filter) =>
        filter.CameraFilterVariants.Select((variant, index) => (index == 0 ? filter.Name : $"{filter.Name} {index + 1}", (IEntity)variant));

    /// <summary>
    /// RotationDegrees is filled in thousandths, so 8 degrees become 8000.
    /// </summary>
    private static CaptionFullInfo Caption(long id, int degrees) => new()
    {
        Id = id,
        Text = "Take the stage ✨",
        FontSize = 84_000,
        PositionX = 5000,
        PositionY = 8600,
        RotationDegrees = degrees * 1000,
        TextColorRgb = "#FFC94A",
        TextAlignment = CaptionTextAlignment.Center,
    };

    private static List<FileInfo> Shipped(string path, FileExtension extension) =>
        [new(ContentFolder.PathOf(path), FileType.MainFile, extension)];

    /// <summary>
    /// The first option exchanges the current model of the kind for null, so that the user can get
    /// back to having none.
    /// </summary>
    private IEnumerable<StageOption> OneOrNone(DbModelType kind, IEnumerable<(string Name, IEntity Model)> models) =>
    [
        new(NONE, () => set.Exchange(kind, null)),
        .. models.Select(each => new StageOption(each.Name, () => set.Exchange(kind, each.Model))),
    ];

    private async Task<IEnumerable<StageOption>> FetchPlaces()
    {
        // The list for levels leaves out the room of video messages.
        var places = await List(ravura.GetSetLocationListAsync(null, ALL, 0, StageSet.RACE_ID));
        // Not passed through List: a missing room does not end the fetch but gives null, which
        // OfType drops below.
        var messageRoom = (await ravura.GetSetLocationAsync(MESSAGE_ROOM)).Model;
        // DistinctBy keeps the message room from appearing twice if the list already holds it.
        // Each place gives one option for each of its positions, the default one first, since true
        // comes before false in descending order.
        return
            from place in places.Append(messageRoom).OfType<SetLocationFullInfo>().DistinctBy(place => place.Id).OrderBy(place => place.Id)
            from position in place.CharacterSpawnPosition.OrderByDescending(position => position.IsDefault)
            select new StageOption($"{place.Name}: {position.Name}", () => set.ShowPlace(place, position));
    }

    private async Task<IEnumerable<StageOption>> FetchMusic()
    {
        var songs = await List(ravura.GetSongsAsync(A_FEW, 0));
        var sounds = await List(ravura.GetUserSoundsAsync(1, 0));
        // A track that is not found leaves null: its option stays, with no title after the colon,
        // and choosing it clears the music just as the first option does.
        var track = (await ravura.GetTrackDetails(LICENSED_TRACK)).Model;
        return
        [
            new(NONE, () => Play(null)),
            .. songs.Select(song => new StageOption($"Song: {song.Name}", () => Play(song))),
            .. sounds.Select(sound => new StageOption($"Own sound: {sound.Name}", () => Play(sound))),
            new($"Licensed: {track?.Title}", () => Play(track)),
        ];
    }

    private async Task<IEnumerable<StageOption>> FetchWallMedia()
    {
        var backgrounds = await List(ravura.GetSetLocationBackgroundListAsync(A_FEW, 0));
        // Photo and video are put together here out of shipped files, with no request to the
        // server.
        var photo = new PhotoFullInfo { Id = -1, Files = Shipped("files/MarketingScreenshot/1001/Thumbnail_512x512.jpg", FileExtension.Jpg) };
        var video = new VideoClipFullInfo { Id = -1, Files = Shipped("app/streaming/Video/intro.mp4", FileExtension.Mp4) };
        return
        [
            new("None (only some places have one)", () => ShowOnWall(null)),
            new("Own photo", () => ShowOnWall(photo)),
            new("Own video", () => ShowOnWall(video)),
            .. backgrounds.Select(background => new StageOption($"Background: {background.Name}", () => ShowOnWall(background))),
        ];
    }

    private async Task Play(IEntity? music)
    {
        // All three kinds are cleared, as the music before may have been of another kind than the
        // new one and would otherwise remain beside it.
        foreach (var kind in MUSIC_KINDS) await set.Exchange(kind, null);
        if (music is not null && await set.Load<IAudioAsset>(music) is var sound) sound.PlayFixedRange(0, sound.TotalLength);
    }

    private async Task ShowOnWall(IEntity? media)
    {
        // Stored before the check for a player, so a medium chosen in a place without one can
        // still appear once a place with one is shown.
        _onWall = media;
        if (set.Place?.MediaPlayer is not { } player) return;

        player.PlayDefaultVideo();
        foreach (var kind in WALL_KINDS) await set.Exchange(kind, null);
        // Null matches no case, so the default video started above goes on. Otherwise the
        // interface of the loaded asset decides how it is shown, not the kind of record.
        switch (media is null ? null : await set.Load<Modules.LevelManaging.Assets.IAsset>(media))
        {
            case ITextureAsset<IEntity> picture: player.ShowTexture(picture.Texture); break;
            case IVideoClipAsset video: player.PlayVideo(video.FilePath, 0); break;
        }
    }
}
