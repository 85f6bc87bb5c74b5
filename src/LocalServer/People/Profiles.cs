/*
 * Turns stored people into what the client is shown, as seen by the caller. Get checks with
 * RequireVisible and then builds the full profile; GetPublic finds somebody by nickname and has a
 * stricter rule for blocks. The Describe and DescribeShortly methods check no blocks, so whoever
 * passes them ids has to have filtered these before. CountAll collects the numbers of a profile in
 * a single statement.
 */
using LocalServer.Characters;
using LocalServer.Crews;
using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Ravura.Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace LocalServer.People;

/// <summary>Shows people to the caller.</summary>
public class Profiles(PeopleStore people, CharacterStore characters, Relations relations, ProgressBook progress, CrewStore crews,
    VideoLists videos, Session session, Caller caller)
{
    public Profile Get(long id)
    {
        RequireVisible(id);
        return Describe(people.Get(id));
    }

    /// <summary>Who blocks somebody still finds him, to take it back.</summary>
    public void RequireVisible(long id)
    {
        // "&&" binds before "||": the deleted are refused in any case, the others only if there is
        // a block that the caller did not set. If 5 has blocked 7, then 5 still finds 7, but 7 is
        // told that 5 doesn't exist. An unknown id gets the same refusal from people.Get.
        if (people.Get(id).IsDeleted || relations.IsBlockBetween(caller.Id, id) && !HasBlocked(id)) throw Refusal.NotFound("This user");
    }

    public PublicProfile GetPublic(string nickname)
    {
        var person = people.Find(nickname) ?? throw Refusal.NotFound("This user");
        // Unlike RequireVisible, this hides the person for a block in either direction, also from
        // the one who set it.
        if (relations.IsBlockBetween(caller.Id, person.Id)) throw Refusal.NotFound("This user");
        return new PublicProfile
        {
            MainGroupId = person.Id,
            NickName = person.Nickname,
            FollowersCount = CountFollowers(person.Id),
            MainCharacter = MainCharacter(person),
        };
    }

    /// <summary>
    /// Keeps the order of the ids, on which sorted lists rely. An unknown id throws and fails the
    /// whole list.
    /// </summary>
    public List<Profile> Describe(IEnumerable<long> ids) => [.. ids.Select(id => Describe(people.Get(id)))];

    /// <summary>
    /// Runs several queries for each person, so a long list multiplies them. Without a chat date
    /// the day of registration is sent, so the client gets a date in either case.
    /// </summary>
    public Profile Describe(Person person) => new()
    {
        MainGroupId = person.Id,
        NickName = person.Nickname,
        CreatorScoreBadge = progress.BadgeOf(person.Id),
        KPI = CountAll(person.Id),
        MainCharacter = MainCharacter(person),
        YouFollowUser = relations.Follows(caller.Id, person.Id),
        UserFollowsYou = relations.Follows(person.Id, caller.Id),
        CharacterAccess = person.CharacterAccess,
        Bio = person.Bio,
        BioLinks = person.BioLinks,
        AllowChat = !relations.IsBlockBetween(caller.Id, person.Id),
        CrewProfile = DescribeCrew(person.Id),
        ChatAvailableAfterTime = person.ChatAvailableAfter ?? person.RegisteredAt,
    };

    /// <summary>A person as messages, crews and lists name them.</summary>
    public GroupShortInfo DescribeShortly(long id)
    {
        // Throws for an unknown id but accepts deleted people, who can still be named this way.
        var person = people.Get(id);
        return new GroupShortInfo
        {
            Id = id,
            Nickname = person.Nickname,
            MainCharacterId = person.MainCharacterId,
            MainCharacterFiles = PortraitOf(person),
        };
    }

    /// <summary>The same for videos and battles, whose records have a type of their own for it.</summary>
    public GroupInfo DescribeShortly(Person person) => new()
    {
        Id = person.Id,
        Nickname = person.Nickname,
        MainCharacterId = person.MainCharacterId,
        MainCharacterFiles = PortraitOf(person),
    };

    /// <summary>What a text calls somebody whom it mentions.</summary>
    public string? NameInText(Person person) => relations.IsGoneFor(caller.Id, person) ? null : person.Nickname;

    /// <summary>
    /// Without a main character, or if it is no longer found, this is an empty list and not null.
    /// </summary>
    public List<FileInfo> PortraitOf(Person person) =>
        characters.Find(person.MainCharacterId) is { } character ? characters.FilesOf(character) : [];

    /// <summary>
    /// Null under the same conditions that leave the portrait empty.
    /// </summary>
    private CharacterInfo? MainCharacter(Person person) =>
        characters.Find(person.MainCharacterId) is { } character ? characters.Describe(character, person) : null;

    /// <summary>
    /// Null for somebody without a crew. The crew itself is read only once a membership is found.
    /// </summary>
    private CrewProfile? DescribeCrew(long person) => crews.MembershipOf(person) is { } membership
        ? new CrewProfile { Id = membership.CrewId, Name = crews.Get(membership.CrewId).Name, RoleId = (long)membership.Role,
            ChatId = crews.ChatOf(membership.CrewId) }
        : null;

    /// <summary>
    /// Looks in one direction only, from the caller to the other, whereas Relations.IsBlockBetween
    /// covers both. RequireVisible needs this difference.
    /// </summary>
    private bool HasBlocked(long id) =>
        session.Value<bool>($"select exists (select 1 from blocks where owner = {caller.Id} and blocked = {id})");

    private int CountFollowers(long id) => session.Value<int>($"select count(*) from follows where followed = {id}");

    /// <summary>
    /// An aggregate without "group by" returns exactly one row, also for somebody without videos,
    /// so [0] exists. total() then gives 0.0 where sum() would give null; it is a floating-point
    /// number, hence GetDouble and the cast. The reader goes by position, so a column added or
    /// moved in the statement has to move in the row mapping too. Drafts leave out video messages,
    /// while the count of levels includes both.
    /// </summary>
    public ProfileKPI CountAll(long id) => session.Rows(
        $"""
        select (select count(*) from follows where followed = {id}),
               (select count(*) from follows where follower = {id}),
               (select count(*) from ({Relations.FriendsOf(id)})),
               count(*), total(likes), {videos.CountOf(id)}, {videos.CountOfTasksOf(id)}, {videos.CountWith(id)},
               (select count(*) from levels where owner = {id} and is_draft and not is_deleted
                   and data ->> '$.LevelTypeId' <> {ServerConstants.LevelType.VIDEO_MESSAGE}),
               (select count(*) from levels where owner = {id} and not is_deleted)
        from videos where owner = {id} and is_shown and not is_message
        """,
        row => new ProfileKPI
        {
            FollowersCount = row.GetInt32(0),
            FollowingCount = row.GetInt32(1),
            FriendsCount = row.GetInt32(2),
            TotalVideoCount = row.GetInt32(3),
            VideoLikesCount = (long)row.GetDouble(4),
            PublishedVideoCount = row.GetInt32(5),
            TaskVideoCount = row.GetInt32(6),
            TaggedInVideoCount = row.GetInt32(7),
            TotalDraftsCount = row.GetInt32(8),
            TotalLevelsCount = row.GetInt32(9),
        })[0];
}
