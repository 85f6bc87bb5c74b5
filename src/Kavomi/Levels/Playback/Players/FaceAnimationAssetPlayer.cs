/*
 * Plays one face animation on the faces of the loaded characters that use it in an event. The
 * setup must come before playing: it chooses the clock that the faces follow and then hands over
 * the faces. The clock is tied to the voice or the music if that sound lasts for the whole event,
 * and to the engine's time otherwise. Simulating needs only the faces, because the time is passed
 * in.
 */
using Common.TimeManaging;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.FaceAndVoice.Face.Playing;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal sealed class FaceAnimationAssetPlayer : AssetPlayerBase<IFaceAnimationAsset>
{
    /// <summary>
    /// Empty until the setup has run, so a player that was not set up moves no face and does not
    /// touch its missing clock.
    /// </summary>
    private FaceAnimPlayer[] _targetFaces = [];
    private ITimeSource _timeSource = null!;

    public int FirstFrameCue => Target.FirstFrameCue;

    public void SetTimeSource(ITimeSource source) => _timeSource = source;

    public void SetTargetFaces(FaceAnimPlayer[] targetFaces) => _targetFaces = targetFaces;

    protected override void OnSimulate(float time)
    {
        foreach (var face in _targetFaces)
        {
            face.SetClip(Target.FaceAnimationClip);
            face.Simulate(time);
        }
    }

    protected override void OnPlay()
    {
        // The face player belongs to the character, not to this asset, so it is given this clip
        // before each start.
        foreach (var face in _targetFaces)
        {
            face.SetClip(Target.FaceAnimationClip);
            face.Play(_timeSource);
        }
    }

    protected override void OnPause() => Array.ForEach(_targetFaces, face => face.Pause());

    protected override void OnResume() => Array.ForEach(_targetFaces, face => face.Resume());

    protected override void OnStop() => Array.ForEach(_targetFaces, face => face.Stop());
}

/// <summary>A face follows what is heard, so that the lips stay with the sound whatever the frames do.</summary>
internal sealed class FaceAnimationPlayerSetup(
    IAssetManager assetManager, AudioSourceManager audioSources, IEngineTimeBasedTimeSource engineClock, IAudioBasedTimeSource audioClock)
    : GenericSetup<FaceAnimationAssetPlayer>
{
    protected override void SetupPlayer(FaceAnimationAssetPlayer player, Event ev)
    {
        // Music with cue 5000 and duration 12000 under an event of length 10000 would have to
        // reach 15000, so the engine's time is used; with duration 15000 the audio is followed.
        player.SetTimeSource(IsHeardThroughout(ev) ? FollowAudio(ev, player.FirstFrameCue) : FollowFrames(player.FirstFrameCue));

        var characterIds = ev.GetCharacterIdsWithFaceAnimationId(player.AssetId);
        var characters = assetManager.GetAllLoadedAssets<ICharacterAsset>().Where(character => characterIds.Contains(character.Id));
        // OfType drops the characters whose face player is null.
        player.SetTargetFaces([.. characters.Select(character => character.FaceAnimPlayer).OfType<FaceAnimPlayer>()]);
    }

    /// <summary>With music that ends before its event, the face would stand still from there on.</summary>
    private static bool IsHeardThroughout(Event ev) =>
        ev.HasVoiceTrack() || (ev.GetMusic() is { } music && ev.GetMusicController()!.ActivationCue + ev.Length <= music.Duration);

    private ITimeSource FollowAudio(Event ev, int firstFrameCue)
    {
        // Music that was put under a voice may end before it.
        var music = ev.HasVoiceTrack() ? null : ev.GetMusicController();
        // A null music means a voice here, because this method is reached only when one of the two
        // is heard throughout.
        audioClock.SetupAudioSource(music is null ? audioSources.CharacterAudioSource : audioSources.SongAudioSource);
        // For a music cue of 30000 and a first frame cue of 2000 the shift is 28000 before
        // conversion. A voice has no cue, so the same animation gives -2000.
        audioClock.SetAudioTimeLineShift(((music?.ActivationCue ?? 0) - firstFrameCue).ToKilo());
        return audioClock;
    }

    private ITimeSource FollowFrames(int firstFrameCue)
    {
        // The clock is started during the setup, so each setup that picks it starts it again at
        // its own animation's cue.
        engineClock.Start(firstFrameCue.ToKilo());
        return engineClock;
    }
}
