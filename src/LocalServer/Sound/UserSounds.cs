/*
 * Keeps the sounds that people recorded as records in user_sounds, and creates, renames, lists and
 * describes them. Reading goes through Load and ends in Describe, which adds the owner, the use
 * count and the caller's favourite mark. Get and Find also ask LevelAccess whether the caller may
 * know the sound, while Read and Exists don't, so whoever calls those two has to settle access
 * first. Save is also how SampleSounds plants its records.
 */
using LocalServer.Files;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.StartUp;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>Sounds that people made themselves. Others hear of one once a video of theirs uses it.</summary>
public class UserSounds(
    RecordFiles files, Uploads uploads, WorldFiles worldFiles, Profiles profiles, SoundUse use, Moderation moderation,
    ProtectedFiles copyright, LevelAccess access, Localization localization, Session session, Caller caller, TimeProvider clock)
{
    private const int LONGEST_NAME = 25;

    private static readonly AssetKind KIND = AssetKind.Named("UserSound");

    /// <summary>
    /// A sound that the caller may not know gives the same answer as one that doesn't exist.
    /// </summary>
    public UserSoundFullInfo Get(long id) => Find(id) ?? throw Refusal.NotFound("This sound");

    public UserSoundFullInfo? Find(long id) => Load(id) is { } sound && access.IsSoundKnown(id) ? Describe(sound) : null;

    /// <summary>For those who may open the level that it sounds in.</summary>
    public UserSoundFullInfo? Read(long id) => Load(id) is { } sound ? Describe(sound) : null;

    public bool Exists(long id) => Load(id) is not null;

    public List<UserSoundFullInfo> Own(int take, int skip) =>
    [
        .. session.Records<SavedSound>(
            $"select data from user_sounds where owner = {caller.Id} order by id desc {Page.Rows(take, skip)}")
                .Select(Describe),
    ];

    /// <summary>
    /// The joins leave out sounds that no public video uses. Grouping by sound lets count(*) rank
    /// them by their use in public videos, after closeness to the filter; the id breaks ties so
    /// that pages don't overlap. The UsageCount in the answer comes from SoundUse, not from this
    /// count.
    /// </summary>
    public List<TrendingUserSound> Trending(string? filter, int take, int skip) =>
    [
        .. session.Records<SavedSound>(
                $"""
                select s.data from user_sounds s join video_sounds u on u.type = {SoundType.UserSound} and u.sound = s.id
                    join public_videos v on v.id = u.video
                where {NameSearch.Has($"s.data ->> '$.Name'", filter)} and {Relations.HasNoBlockWith(caller.Id, $"s.owner")}
                group by s.id order by {NameSearch.Closeness($"s.data ->> '$.Name'", filter)}, count(*) desc, s.id {Page.Rows(take, skip)}
                """)
            .Select(Describe)
            .Select(sound => new TrendingUserSound { UserSound = sound, Owner = sound.Owner, UsageCount = sound.UsageCount }),
    ];

    public UserSoundFullInfo Create(CreateUserSoundModel model)
    {
        // Numbers the default name: somebody with three sounds gets "Sound 4", with the word in
        // their own language.
        var earlier = session.Value<int>($"select count(*) from user_sounds where owner = {caller.Id}");
        var sound = new SavedSound
        {
            Id = session.NewId(),
            OwnerId = caller.Id,
            Duration = model.Duration,
            CreatedAt = clock.GetUtcNow().UtcDateTime,
            Name = $"{localization.TranslateCatalogueName("Sound", caller.Language)} {earlier + 1}",
        };
        sound.Files = files.Save(KIND, sound.Id, model.Files);
        if (sound.Files.Count == 0) throw Refusal.Invalid("FileNotFound", "The recording is missing. Try again.");
        // What was converted has another hash than what came.
        var sent = (model.Files ?? []).Select(file => file.Source?.UploadId).Where(id => !string.IsNullOrEmpty(id)).Select(id => uploads.GetOriginal(id!));
        // One match among the hashes of the uploads and of the stored files is enough to refuse.
        if (sent.Concat(sound.Files.Select(file => files.HashOf(file.Version))).Any(copyright.Contains))
            throw Refusal.Invalid("CopyrightedContent", "This recording holds music that belongs to somebody else.");

        Save(sound);
        return Describe(sound);
    }

    public UserSoundFullInfo Rename(long id, string? name)
    {
        var sound = Load(id);
        // Covers an unknown id as well: the owner is then null and differs from the caller. Past
        // this line the sound is there and belongs to the caller.
        if (sound?.OwnerId != caller.Id) throw Refusal.NotFound("This sound");
        // The tests run from left to right, so moderation sees only names that aren't blank and
        // fit the length.
        if (string.IsNullOrWhiteSpace(name) || !TextLength.Fits(name, LONGEST_NAME) || !moderation.Passes(name))
            throw Refusal.Invalid("UserSoundNameInvalid", $"Choose another name with at most {LONGEST_NAME} characters.");
        // Leaving out the sound itself lets its owner change only the case of its name. SQLite's
        // nocase folds just the letters A to Z: "Beat" and "beat" clash, "Ähre" and "ähre" don't.
        if (session.Value<bool>(
            $"""
            select exists (select 1 from user_sounds where owner = {caller.Id} and id <> {id} and data ->> '$.Name' = {name} collate nocase)
            """))
            throw Refusal.Invalid("UserSoundNameNotUnique", "Another sound of yours has this name.");

        sound.Name = name;
        Save(sound);
        return Describe(sound);
    }

    /// <summary>
    /// Replaces the whole record if the id exists, so pass a complete one, as Rename does by
    /// loading it first. Only id and data are written; the owner column that the queries use has to
    /// follow from the data.
    /// </summary>
    public void Save(SavedSound sound) =>
        session.Run($"insert into user_sounds (id, data) values ({sound.Id}, {sound}) on conflict do update set data = excluded.data");

    private SavedSound? Load(long id) => session.Record<SavedSound>($"select data from user_sounds where id = {id}");

    /// <summary>
    /// Asks for use and favourite sound by sound, so a list costs these lookups for each entry.
    /// Files that are null, unlike an empty list, are taken from the sample world.
    /// </summary>
    private UserSoundFullInfo Describe(SavedSound sound) => new()
    {
        Id = sound.Id,
        Name = sound.Name,
        Duration = sound.Duration,
        CreatedTime = sound.CreatedAt,
        Owner = sound.OwnerId is { } owner ? profiles.DescribeShortly(owner) : null,
        UsageCount = use.Count(SoundType.UserSound, sound.Id),
        IsFavorite = use.IsFavourite(SoundType.UserSound, sound.Id),
        Files = sound.Files ?? worldFiles.Of(KIND, sound.Id),
    };
}
