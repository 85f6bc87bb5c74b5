using System.Security.Cryptography;
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Identity;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Sound;
using LocalServer.Storage;
using LocalServer.Videos;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;

namespace LocalServer.World;

/// <summary>
/// Brings the people of the sample world and what they made into the database, where all can change like anybody else's.
/// Runs again when the tables have changed, and then adds only what is new.
/// </summary>
public class WorldSeed(
    WorldTables tables, ContentFolder content, WorldClock clock, ServerSettings settings, Passwords passwords, AccountStore accounts, PeopleStore people,
    CharacterStore characters, VideoStore videos, LevelStore levels, ProgressBook progress, StartPack pack, Session session)
{
    private const long FIRST_CHARACTER = 1000;

    public async Task RunAsync()
    {
        await session.BeginAsync(writes: true);
        var version = HashTables();
        if (session.Value<string>($"select value from facts where name = 'world'") == version) return;

        session.Run($"insert into facts values ('world', {version}) on conflict do update set value = excluded.value");
        AddStyles();
        foreach (var person in tables.All<SamplePerson>("people/people").Where(person => people.Find(person.Id) is null)) Add(person);
        AddLevels();
        foreach (var sound in tables.All<SampleSound>("sound/user-sounds")) Add(sound);
        foreach (var video in tables.All<SampleVideo>("people/videos")) Add(video);
        AddComments();
        session.Commit();
    }

    private void Add(SamplePerson sample)
    {
        var person = people.Add(sample.Id, sample.IsSampleUser ? settings.SampleUser.Name : sample.Nickname);
        person.Bio = sample.Bio;
        person.BioLinks = sample.BioLinks;
        person.GenderId = sample.GenderId;
        person.CharacterAccess = sample.CharacterAccess;
        person.IsStarCreator = sample.IsStarCreator;
        person.IsOnboardingCompleted = person.HasChosenNickname = true;
        person.ChatAvailableAfter = sample.ChatAvailableAfter is { } offset ? clock.Read(offset) : null;
        person.RegisteredAt = clock.Read($"-{60 + sample.Id % 90}d");
        if (!sample.HasNoCharacter)
        {
            var universe = pack.UniverseOf(sample.GenderId);
            var character = new SavedCharacter { Id = FIRST_CHARACTER + sample.Id, OwnerId = sample.Id, Name = person.Nickname, GenderId = sample.GenderId, UniverseId = universe };
            characters.Save(character);
            person.MainCharacterId = person.MainCharacters[universe] = character.Id;
        }
        people.Save(person);

        if (sample.IsSampleUser)
        {
            var account = new Account { Id = sample.Id, Country = "GB", RegisteredAt = person.RegisteredAt, BirthDate = new DateTime(2000, 6, 30, 0, 0, 0, DateTimeKind.Utc) };
            passwords.Set(account, settings.SampleUser.Password, person.Nickname);
            accounts.Save(account);
        }
        foreach (var id in sample.Follows) session.Run($"insert or ignore into follows values ({sample.Id}, {id}, {clock.OpenedAt})");
        foreach (var id in sample.Blocks) session.Run($"insert or ignore into blocks values ({sample.Id}, {id}, {clock.OpenedAt})");
        progress.Change(sample.Id, mine => mine.CreatorScore = sample.IsStarCreator ? 2000 : (int)(sample.Id * 37 % 500));
    }

    private void AddStyles()
    {
        foreach (var style in tables.All<CharacterInfo>("avatars/styles").Where(style => characters.Find(style.Id) is null))
        {
            var universe = pack.UniverseOf(style.GenderId);
            characters.Save(new SavedCharacter { Id = style.Id, OwnerId = 1, Name = style.Name, GenderId = style.GenderId, StyleId = style.Id, UniverseId = universe });
        }
    }

    private void Add(SampleSound sample)
    {
        var sound = new SavedSound { Id = sample.Id, OwnerId = sample.OwnerId, Name = sample.Name, Duration = sample.Duration, CreatedAt = clock.Read(sample.Created) };
        session.Run($"insert or ignore into user_sounds (id, data) values ({sample.Id}, {sound})");
    }

    private void AddLevels()
    {
        foreach (var level in tables.ReadPlain<LevelFullInfo>("levels/levels"))
            if (levels.Find(level.Id) is null) levels.Save(level, owner: 1, isDraft: false);
        foreach (var template in tables.All<SavedTemplate>("levels/templates"))
            if (levels.FindTemplate(template.Id) is null) levels.Save(template);
    }

    private void Add(SampleVideo sample)
    {
        if (session.Value<long>($"select count(*) from videos where id = {sample.Id}") > 0) return;

        var video = new SavedVideo
        {
            Id = sample.Id,
            OwnerId = sample.OwnerId,
            Description = sample.Description,
            Access = sample.Access,
            CreatedAt = clock.Read(sample.Created),
            LevelId = sample.FromGallery ? null : sample.LevelId ?? 1,
            LevelTypeId = sample.FromGallery ? null : 1,
            TemplateId = sample.TemplateId,
            RemixedFromId = sample.RemixedFromId,
            CharactersCount = sample.CharacterIds.Count,
            Duration = 8,
            AllowComment = !sample.NoComments,
            Links = sample.Links,
        };
        videos.Save(video);
        videos.Show(video.Id);
        videos.TagFromDescription(video);
        session.Run($"update videos set likes = {sample.Likes}, views = {sample.Views}, shares = {sample.Shares} where id = {video.Id}");
        if (sample.RemixedFromId is { } source) session.Run($"update videos set remixes = remixes + 1 where id = {source}");
        foreach (var id in sample.CharacterIds) videos.TagPerson(video.Id, characters.Get(id).OwnerId, hasCharacter: true);
        foreach (var id in sample.TaggedIds) videos.TagPerson(video.Id, id, hasCharacter: false);
        foreach (var id in sample.SongIds) videos.TagSound(video.Id, id, (int)SoundType.Song);
    }

    private void AddComments()
    {
        foreach (var comment in tables.All<SampleComment>("people/comments"))
        {
            if (session.Value<long>($"select count(*) from comments where id = {comment.Id}") > 0) continue;

            var parent = comment.ReplyToId is { } id
                ? session.Rows($"select key, coalesce(root, id) from comments where id = {id}", row => (Key: row.GetString(0), Root: (long?)row.GetInt64(1)))[0]
                : default;
            var key = parent.Key is null ? comment.Id.ToString() : $"{parent.Key}.{comment.Id}";
            session.Run(
                $"""
                insert into comments (id, video, author, text, key, root, reply_to, at, likes)
                values ({comment.Id}, {comment.VideoId}, {comment.AuthorId}, {comment.Text}, {key}, {parent.Root}, {comment.ReplyToId},
                        {clock.Read(comment.Created)}, {comment.Likes})
                """);
            session.Run($"update videos set comments = comments + 1 where id = {comment.VideoId}");
        }
    }

    private string HashTables()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var path in Directory.EnumerateFiles(Path.Combine(content.Path, "world"), "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(path));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    private sealed record SamplePerson(
        long Id, string Nickname, string Bio, long GenderId, CharacterAccess CharacterAccess, bool IsSampleUser, bool IsStarCreator, bool HasNoCharacter,
        string? ChatAvailableAfter)
    {
        public Dictionary<string, string> BioLinks { get; init; } = [];
        public List<long> Follows { get; init; } = [];
        public List<long> Blocks { get; init; } = [];
    }

    private sealed record SampleVideo(
        long Id, long OwnerId, string Description, string Created, VideoAccess Access, long? LevelId, long? TemplateId, long? RemixedFromId, bool FromGallery,
        bool NoComments, int Views, int Likes, int Shares)
    {
        public List<long> CharacterIds { get; init; } = [];
        public List<long> TaggedIds { get; init; } = [];
        public List<long> SongIds { get; init; } = [];
        public Dictionary<string, string> Links { get; init; } = [];
    }

    private sealed record SampleSound(long Id, long? OwnerId, string Name, int Duration, string Created);

    private sealed record SampleComment(long Id, long VideoId, long AuthorId, string Text, string Created, int Likes, long? ReplyToId);
}
