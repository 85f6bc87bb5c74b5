using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>How often a sound is heard in videos, and whether the caller keeps it among their favourites.</summary>
public class SoundUse(Session session, Caller caller)
{
    public int Count(SoundType type, long id) =>
        session.Value<int>(
            $"select count(*) from video_sounds join videos v on v.id = video where type = {type} and sound = {id} and v.is_shown");

    public bool IsFavourite(SoundType type, long id) => session.Value<bool>(
        $"select exists (select 1 from favourite_sounds where person = {caller.Id} and type = {type} and sound = {id})");
}
