using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Levels;

/// <summary>
/// What the caller was given to make videos with. Whoever has begun one can finish it, whatever becomes of the video that he remixes or of
/// those who act in it; it is no way to begin another.
/// </summary>
public class BegunVideos(Session session, Caller caller)
{
    /// <summary>Selects the videos whose scenes he was given.</summary>
    public FormattableString Originals => $"select video from begun_videos where person = {caller.Id}";

    public bool HasScene(long level) =>
        session.Value<bool>($"select exists (select 1 from videos where level = {level} and id in ({Originals}))");

    /// <summary>Also those that were always his, or everybody's.</summary>
    public bool HasCharacter(long id) => session.Value<bool>(
        $"""
        select exists (select 1 from characters where id = {id} and owner in ({caller.Id}, {PeopleLists.OFFICIAL}))
            or exists (select 1 from given_characters where person = {caller.Id} and character = {id})
            or exists (select 1 from level_cast a join levels l on l.id = a.level where a.character = {id} and l.owner = {caller.Id})
        """);

    /// <param name="original">The video whose scene he is given, if any.</param>
    /// <param name="characters">Those whom he may let act.</param>
    public async Task RememberAsync(long? original, IEnumerable<long> characters)
    {
        long[] newCharacters = [.. characters.Where(id => !HasCharacter(id))];
        var isNew = original is not null && !session.Value<bool>($"select {original} in ({Originals})");
        if (!isNew && newCharacters.Length == 0) return;

        await session.TryToWriteAsync(() =>
        {
            if (isNew) session.Run($"insert or ignore into begun_videos values ({caller.Id}, {original})");
            foreach (var id in newCharacters) session.Run($"insert or ignore into given_characters values ({caller.Id}, {id})");
        });
    }
}
