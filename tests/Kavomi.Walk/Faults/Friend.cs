using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;

namespace Kavomi.Walk;

/// <summary>What somebody does while another one is busy with it, such as "robin blocks the user".</summary>
internal sealed record Meanwhile(string Name, Func<Task<Result>> Do);

/// <summary>Somebody whom the user knows, on a device of her own.</summary>
internal sealed class Friend(User user, string name = "robin")
{
    /// <summary>Of all trials in which others act.</summary>
    public const string NAME = "somebody else";

    public const long ROBIN = 3;

    private const int MANY = 50;

    private static readonly long[] UNIVERSES = [1, 2];

    public IRavura Server { get; } = Walk.OpenOtherDevice(user, name);

    public Meanwhile Blocks => Does("blocks the user", () => Server.BlockUser(VideoUser.SUNNY));

    public Meanwhile DeletesAccount => Does("deletes her account", Server.DeleteMyAccount);

    public Meanwhile LocksCharacters =>
        Does("lets nobody film with her characters", () => Server.UpdateCharacterAccess(CharacterAccess.Private));

    public Meanwhile DeletesCharacters => Does("deletes her characters", async () =>
    {
        Result last = new SuccessResult();
        foreach (var universe in UNIVERSES)
        {
            foreach (var character in (await Server.GetMyCharacters(null, MANY, 0, universe)).Models)
                last = await Server.DeleteCharacter(character.Id);
        }

        return last;
    });

    public Meanwhile Deletes(long videoId) => Does("deletes the video", () => Server.DeleteVideo(videoId));

    public Meanwhile Hides(long videoId) => Does("hides the video", () =>
        Server.ChangePrivacyAsync(videoId, new UpdateVideoAccessRequest { Access = VideoAccess.Private, TaggedFriendIds = [] }));

    /// <summary>Gives her a character that can be filmed with the user's own, whatever that is.</summary>
    public void ActBeside()
    {
        var change = Guise.PutOnAsync(Server);
        user.WaitUntil(() => change.IsCompleted, $"a character of {name}");
        change.GetAwaiter().GetResult();
    }

    public Meanwhile Does(string what, Func<Task<Result>> action) => new($"{name} {what}", action);
}
