using Common.TimeManaging;
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;

namespace Modules.FaceAndVoice.Face.Playing;

/// <summary>Puts a recorded face onto a character's mesh, in step with a clock. It writes before the face recorder reads.</summary>
[Order(-10)]
public sealed class FaceAnimPlayer : Component
{
    private SkinnedMeshRenderer? _faceMesh;
    private LivelyFace? _livelyFace;
    private (int Index, BlendShape Shape)[] _cachedBlendShapes = [];
    private FaceAnimationClip? _clip;
    private ITimeSource? _syncSource;
    private float _playbackTime;
    private bool _isPlaying;

    public void Init(FaceBlendShapeMap faceBlendShapeMap, SkinnedMeshRenderer? faceMesh)
    {
        _livelyFace?.LetGo(this);
        (_faceMesh, _livelyFace) = (faceMesh, faceMesh?.GetComponent<LivelyFace>());
        _cachedBlendShapes =
        [
            .. (faceMesh?.Mesh?.BlendShapes ?? []).Index()
                .Where(shape => faceBlendShapeMap.IsFaceBlendShape(shape.Item.Name))
                .Select(shape => (shape.Index, faceBlendShapeMap.GetBlendShapeByName(shape.Item.Name))),
        ];
    }

    public void SetClip(FaceAnimationClip? clip) => _clip = clip;

    public void Play(ITimeSource syncSource) => (_syncSource, _isPlaying) = (syncSource, true);

    public void Pause() => _isPlaying = false;

    public void Resume() => Log.Warning("Resume for face animation is not implemented");

    /// <summary>The next clip may have no recorded face, and must not begin with what is left of this one.</summary>
    public void Stop()
    {
        _livelyFace?.LetGo(this, atOnce: true);
        if (_isPlaying) (_playbackTime, _isPlaying) = (0, false);
    }

    /// <summary>Shows the clip's face at a time, and keeps it until the player is stopped.</summary>
    public void Simulate(float time)
    {
        if (_faceMesh == null) return;

        _livelyFace?.Hold(this);
        foreach (var (index, shape) in _cachedBlendShapes) _faceMesh.SetBlendShapeWeight(index, _clip?.GetValueAtTime(shape, time) ?? 0);
    }

    protected override void OnLateUpdate()
    {
        if (!_isPlaying || _clip is null) return;

        // A sound that has ended reads 0 again, which must not send the face back to its start.
        var seconds = _syncSource!.ElapsedSeconds;
        if (seconds != 0 || _playbackTime <= 0) _playbackTime = seconds;
        Simulate(_playbackTime);
    }
}
