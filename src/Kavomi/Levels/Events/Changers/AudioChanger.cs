/*
 * Swaps the music of the event being edited, whichever of its three kinds it is. The load picks
 * its arguments by the type of the music, and the write step then records it, unloads the other
 * audio and activates the new asset.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

internal sealed class AudioChanger(EventChanges changes, IAssetManager assetManager)
{
    public bool IsChanging =>
        changes.IsUnderWay(DbModelType.Song) || changes.IsUnderWay(DbModelType.UserSound) || changes.IsUnderWay(DbModelType.ExternalTrack);

    /// <param name="music">Null for none.</param>
    /// <param name="writeRecord">Gives the event the music, with its cue and volume.</param>
    /// <returns>Null for no music, and when the change has failed or was dropped.</returns>
    public async Task<(bool IsWritten, IAsset? Asset)> Run(IPlayableMusic? music, Action<Event> writeRecord)
    {
        // Taken before the wait, so the record goes to the event that was the target at the start.
        var ev = changes.Target!;
        IAsset? shown = null;
        // No music runs as a song change with id 0, for which Load gives null.
        var isWritten = await changes.Run(music?.GetModelType() ?? DbModelType.Song, music?.Id ?? 0, change => Load(change, music), asset =>
        {
            // Must come before the volume is set, which is read from the event's music controller;
            // without a controller it is 1.
            writeRecord(ev);
            assetManager.UnloadActiveExcept<IAudioAsset>(asset);
            shown = asset;
            asset?.SetActive(true);
            (asset as IAudioAsset)?.SetVolume(ev.GetMusicController()?.LevelSoundVolume.ToHecto() ?? 1);
        });
        return (isWritten, shown);
    }

    private static async Task<IAsset?> Load(EventChange change, IPlayableMusic? music) => music switch
    {
        null => null,
        SongInfo song => await change.Load(song, new SongLoadArgs()),
        UserSoundFullInfo sound => await change.Load(sound, new UserSoundLoadArgs()),
        ExternalTrackInfo track => await change.Load(track, new ExternalTrackLoadArgs()),
        _ => throw new ArgumentOutOfRangeException(nameof(music)),
    };
}
