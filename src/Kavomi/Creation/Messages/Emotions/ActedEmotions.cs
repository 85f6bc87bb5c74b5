using Common;
using Extensions;
using Models;
using Modules.TempSaves.Manager;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.VideoMessage;

/// <summary>
/// Tells which emotion a message acts out. Its event only has the move and the song, so the device remembers to which emotion they belong.
/// </summary>
public sealed class ActedEmotions(TempFileManager files)
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/ActedEmotions.txt";

    public long? Find(Event ev)
    {
        var parts = (ev.GetFirstCharacterController()?.GetBodyAnimation()?.Id, ev.GetMusicController()?.SongId);
        foreach (var (emotionId, (moveId, songId)) in Read())
        {
            if (parts == (moveId, songId)) return emotionId;
        }

        return null;
    }

    public void Remember(long emotionId, BodyAnimationInfo move, SongInfo song)
    {
        var all = Read();
        if (all.GetValueOrDefault(emotionId) == (move.Id, song.Id)) return;

        all[emotionId] = (move.Id, song.Id);
        Guarded.Run(() => files.SaveDataLocally(all, PATH));
    }

    private Dictionary<long, (long MoveId, long SongId)> Read() => files.GetData<Dictionary<long, (long, long)>>(PATH) ?? [];
}
