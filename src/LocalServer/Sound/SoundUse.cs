using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>How often a sound is heard in videos, and whether the caller keeps it among their favourites.</summary>
public class SoundUse(VideoLists videos, Session session, Caller caller)
{
    public int Count(SoundType type, long id) => videos.CountWithSound(id, type);

    public bool IsFavourite(SoundType type, long id) => session.Value<bool>(
        $"select exists (select 1 from favourite_sounds where person = {caller.Id} and type = {type} and sound = {id})");
}
