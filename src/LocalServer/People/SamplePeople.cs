/*
 * Fills the world with its sample people and the official account's characters from the world's
 * tables. Add can run again on a filled store: unknown people are created, known ones without an
 * account are renewed, and those who have an account or are deleted stay untouched. Both ways go
 * through Describe, AddAccount and Promote, while blocks, season progress and savings are set only
 * at creation. Names, codes and phone numbers that somebody already holds are not taken away.
 */
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Identity;
using LocalServer.Storage;
using LocalServer.World;
using Ravura;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.People;

/// <summary>The people of the sample world, with a character each and the ones that everybody may begin with.</summary>
public class SamplePeople(
    WorldTables tables, WorldClock clock, ServerSettings settings, Passwords passwords, AccountStore accounts, PeopleStore people,
    Relations relations, CharacterStore characters, ProgressBook progress, Ledger ledger,
    Seasons seasons, StartPack pack, Session session) : ISamples
{
    /// <summary>
    /// Filled by the first person with a password and reused for the others of this instance.
    /// </summary>
    private string? _passwordHash;

    /// <summary>The main character of person 5 is 1005.</summary>
    public static long CharacterOf(long person) => 1000 + person;

    public void Add()
    {
        foreach (var sample in tables.All<Sample>("people/people"))
        {
            // An account means that somebody may have signed in and changed things, so renewing
            // would overwrite their profile. For a person without one the table decides again on
            // each run.
            if (people.Find(sample.Id) is not { } known) Add(sample);
            else if (!known.IsDeleted && !accounts.Exists(known.Id)) Renew(known, sample);
        }

        // These belong to the official account and use the id of the style as the id of the
        // character as well.
        foreach (var style in tables.All<CharacterInfo>("avatars/styles"))
            AddCharacter(style.Id, PeopleLists.OFFICIAL, style.Name, style.GenderId, style.Id);
    }

    private void Add(Sample sample)
    {
        var person = people.Add(sample.Id, FreeName(sample));
        // Spreads the registrations over 60 to 149 days ago: person 5 gets "-65d", person 100 gets
        // "-70d".
        person.RegisteredAt = clock.Read($"-{60 + sample.Id % 90}d");
        Describe(person, sample);
        AddAccount(person, sample);
        foreach (var id in sample.Blocks) session.Run($"insert or ignore into blocks values ({sample.Id}, {id}, {clock.OpenedAt})");
        // They come from the last season, and have left some of its rewards behind.
        progress.Save(new Progress { Id = sample.Id, SeasonNumber = seasons.Number - 1, Xp = 150 });
        // A second step after Save, so that Change starts from a record of the previous season.
        // The Xp of 150 belongs to that season; what is set here is the sample's own for the
        // present one.
        progress.Change(sample.Id, mine => (mine.Xp, mine.LikesThisSeason, mine.IsPremium) = (sample.SeasonXp, sample.SeasonLikes, sample.HasPremiumPass));
        Promote(sample);
        var savings = new Money(sample.SoftCurrency, sample.HardCurrency);
        // Nothing is booked when both amounts are zero.
        if (savings != default) ledger.Book(sample.Id, MyProfiles.WELCOME_GIFT, savings);
    }

    /// <summary>For those whom nobody can sign in as.</summary>
    private void Renew(Person person, Sample sample)
    {
        // The date of registration, the savings and the season's progress stay as they are.
        person.Nickname = FreeName(sample);
        Describe(person, sample);
        AddAccount(person, sample);
        Promote(sample);
    }

    /// <summary>Who has come further by himself stays there.</summary>
    private void Promote(Sample sample) => progress.Change(sample.Id, mine =>
    {
        // With Badge 3, the rewards of the badges up to level 3 count as claimed. Union keeps what
        // was claimed before and adds no id twice, and Math.Max keeps a score of 500 where the
        // sample says 300.
        var badges = pack.Metadata.CreatorBadges.Where(badge => badge.Level <= sample.Badge);
        mine.CreatorScore = Math.Max(mine.CreatorScore, sample.CreatorScore);
        mine.ClaimedCreatorRewards = [.. mine.ClaimedCreatorRewards.Union(badges.SelectMany(badge => badge.Rewards).Select(reward => reward.Id))];
    });

    private void Describe(Person person, Sample sample)
    {
        person.Bio = sample.Bio;
        person.BioLinks = sample.BioLinks;
        person.GenderId = sample.GenderId;
        person.CharacterAccess = sample.CharacterAccess;
        person.IsStarCreator = sample.IsStarCreator;
        // A user who has the code already keeps it.
        var code = string.Concat(person.Nickname.Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        // The nickname "Ann B2" gives the code "ANNB2". On a later run the code is found with the
        // person themselves, so it stays. Others keep the random code from PeopleStore.Add.
        if (sample.IsStarCreator && people.FindByInvitationCode(code) is null) person.InvitationCode = code;
        person.InviterId = sample.InviterId;
        person.IsOnboardingCompleted = person.HasChosenNickname = true;
        person.ChatAvailableAfter = sample.ChatAvailableAfter is { } offset ? clock.Read(offset) : null;
        if (!sample.HasNoCharacter)
        {
            // CharacterOf gives the same id on each run, so renewing saves the same character
            // again instead of adding another.
            var character = AddCharacter(CharacterOf(sample.Id), sample.Id, person.Nickname, sample.GenderId, style: 0);
            person.MainCharacterId = person.MainCharacters[character.UniverseId] = character.Id;
        }

        people.Save(person);
        // An id that isn't found passes, because the sample may follow somebody who comes later in
        // the table. Only the deleted and those with a block are skipped, and follows that exist
        // already are ignored.
        foreach (var id in sample.Follows.Where(id => people.Find(id) is not { IsDeleted: true } && !relations.IsBlockBetween(sample.Id, id)))
            session.Run($"insert or ignore into follows values ({sample.Id}, {id}, {clock.OpenedAt})");
    }

    /// <summary>A user who has the name already keeps it.</summary>
    private string FreeName(Sample sample)
    {
        // If "Mia" belongs to somebody else, "Mia2" is tried, then "Mia3". The person's own
        // present name counts as free, so renewing doesn't add a number. The sequence is lazy and
        // stops at the first free name.
        var wanted = sample.IsSampleUser ? settings.SampleUser.Name : sample.Nickname;
        return Enumerable.Range(1, int.MaxValue).Select(number => number == 1 ? wanted : $"{wanted}{number}")
            .First(name => people.Find(name) is not { } holder || holder.Id == sample.Id);
    }

    private SavedCharacter AddCharacter(long id, long owner, string name, long gender, long style)
    {
        var character = new SavedCharacter { Id = id, OwnerId = owner, Name = name, GenderId = gender, StyleId = style,
            UniverseId = pack.UniverseOf(gender) };
        characters.Save(character);
        return character;
    }

    private void AddAccount(Person person, Sample sample)
    {
        // An e-mail address alone gives no account, and without an account the person is renewed
        // on the next run.
        if (!sample.HasPassword && sample.PhoneNumber is null) return;

        // A number or address that another account has already is left empty here, so the sample
        // doesn't compete with its holder.
        var account = new Account
        {
            Id = person.Id,
            PhoneNumber = accounts.FindByPhoneNumber(sample.PhoneNumber) is null ? sample.PhoneNumber : null,
            Email = accounts.FindByEmail(sample.Email) is null ? sample.Email : null,
            Country = "GB",
            RegisteredAt = person.RegisteredAt,
            BirthDate = new DateTime(2000, 6, 30, 0, 0, 0, DateTimeKind.Utc),
        };
        if (sample.HasPassword)
        {
            // Checked for each person, since the nickname is part of the check, while the hash is
            // computed once.
            passwords.Require(settings.SampleUser.Password, person.Nickname);
            // Takes long, and they all have the same one.
            account.PasswordHash = _passwordHash ??= passwords.Hash(settings.SampleUser.Password);
        }
        accounts.Save(account);
    }

    private sealed record Sample(
        long Id, string Nickname, string Bio, long GenderId, CharacterAccess CharacterAccess, bool IsSampleUser, bool IsStarCreator,
        bool HasNoCharacter, bool HasPassword,
        string? ChatAvailableAfter, string? PhoneNumber, string? Email, int CreatorScore, int Badge, int SoftCurrency, int HardCurrency,
        int SeasonXp, int SeasonLikes, bool HasPremiumPass, long? InviterId)
    {
        /// <summary>
        /// These three lists start empty, so a row of the table may leave them out and the loops
        /// over them simply do nothing.
        /// </summary>
        public Dictionary<string, string> BioLinks { get; init; } = [];
        public List<long> Follows { get; init; } = [];
        public List<long> Blocks { get; init; } = [];
    }
}
