/*
 * Plants the sample world's sounds through UserSounds.Save and then the sample user's favourites.
 * Add can run again on a filled database: sounds are written anew unless they are in users' hands,
 * while favourites are planted once.
 */
using LocalServer.Identity;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>Sounds that people of the sample world recorded, and the sample user's favourites.</summary>
public class SampleSounds(
    WorldTables tables, WorldClock clock, UserSounds sounds, PeopleStore people, AccountStore accounts, Session session)
    : ISamples
{
    public const string TABLE = "sound/user-sounds";

    private sealed record Sample(long Id, long? OwnerId, string Name, int Duration, string Created);
    private sealed record Favourite(SoundType Type, long Id);

    public void Add()
    {
        foreach (var sample in tables.All<Sample>(TABLE).Where(sample => !IsInUsersHands(sample)))
        {
            sounds.Save(new SavedSound
            {
                Id = sample.Id, OwnerId = sample.OwnerId, Name = sample.Name, Duration = sample.Duration,
                CreatedAt = clock.Read(sample.Created),
            });
        }

        // The row in facts marks the planting as done. Zero changed rows means that it was there
        // before, so favourites that the user has removed since don't come back.
        if (session.Run($"insert or ignore into facts values ('favourites planted', '')") == 0) return;

        foreach (var sound in tables.All<Favourite>("sound/favourites"))
            session.Run($"insert into favourite_sounds values ({WorldSeed.SAMPLE_USER}, {sound.Type}, {sound.Id}, {clock.OpenedAt})");
    }

    private bool IsInUsersHands(Sample sample)
    {
        if (sample.OwnerId is not { } owner) return false;

        // True for a deleted owner, whose sounds mustn't return, and for an owner with an account
        // whose sound is already stored, since saving the sample would undo a new name.
        return people.Get(owner).IsDeleted || accounts.Exists(owner) && sounds.Exists(sample.Id);
    }
}
