/*
 * Samples the weights of a face mesh once per late update and saves them as a face file when the
 * take ends. Init supplies the mesh and StartRecording the clock, with a fresh clip; until both
 * have run, OnLateUpdate adds nothing. Frames are stamped with the time less Delay, and
 * StopRecordingAsync keeps recording for that same Delay so that the end of the take is not lost.
 */
using Common;
using Common.TimeManaging;
using Engine.Files;
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;

namespace Modules.FaceAndVoice.Face.Recording;

[Order(AFTER_WHAT_MOVES_FACES)]
public sealed class FaceAnimRecorder : Component, IFaceAnimRecorder
{
    private const int AFTER_WHAT_MOVES_FACES = 1000;

    // Seconds by which the tracked face lags behind what the user hears or says.
    private const float DELAY_LIPSYNC = 0.26f;
    private const float DELAY_VOICE = 0.25f;

    [Inject] private FaceAnimationConverter _faceAnimationConverter = null!;
    [Inject] private FaceBlendShapeMap _faceBlendShapeMap = null!;

    private SkinnedMeshRenderer? _faceMesh;
    private ITimeSource _timeSource = null!;
    private AudioSource? _syncSource;

    public bool IsRecording { get; private set; }

    public FaceAnimationClip AnimationClip { get; private set; } = new();

    private float Delay => _syncSource is null ? DELAY_VOICE : DELAY_LIPSYNC;

    public void Init(SkinnedMeshRenderer? faceMesh) => _faceMesh = faceMesh;

    public void StartRecording(ITimeSource timeSource, AudioSource? syncSource)
    {
        (_timeSource, _syncSource) = (timeSource, syncSource);
        AnimationClip = new FaceAnimationClip();
        IsRecording = true;
    }

    public async Task StopRecordingAsync()
    {
        if (!IsRecording) return;

        // The clip identifies the take. IsRecording alone would not reveal that, during the wait,
        // this take was cancelled and another begun; the comparison keeps this call from ending
        // the new one.
        var clip = AnimationClip;
        await RoutineSource.Instance.ExecuteWithRealtimeDelay(Delay, null);
        if (!IsRecording || clip != AnimationClip) return;

        IsRecording = false;
        clip.Duration = _timeSource.ElapsedSeconds;
        clip.RelativePath = Constants.FileDefaultPaths.FACE_ANIMATION_PATH;
        var path = clip.FullSavePath = Path.Combine(World.Current.Settings.DataFolder, clip.RelativePath);
        var text = await _faceAnimationConverter.ConvertToStringAsync(clip.FaceAnimationData!);

        // A take without frames must not pass off the file of the take before as its own.
        if (text.Length > 0) await Task.Run(() => SafeFile.WriteAllText(path, text));
        else if (File.Exists(path)) File.Delete(path);
    }

    /// <summary>
    /// A stop that is still waiting finds the flag cleared and writes no file.
    /// </summary>
    public void CancelRecording() => IsRecording = false;

    protected override void OnLateUpdate()
    {
        if (!IsRecording || _faceMesh == null || _faceMesh.Mesh is not { } mesh) return;

        var values = new Dictionary<BlendShape, float>(mesh.BlendShapes.Length);
        for (var i = 0; i < mesh.BlendShapes.Length; i++)
        {
            var name = mesh.BlendShapes[i].Name;
            if (_faceBlendShapeMap.IsFaceBlendShape(name))
                values[_faceBlendShapeMap.GetBlendShapeByName(name)] = _faceMesh.GetBlendShapeWeight(i);
        }

        // A song gives the time by its samples: 66150 at 44100 a second is 1.5 s, stored as 1.24
        // after the delay. The cast keeps the division from dropping the fraction. Early frames
        // can get times below zero.
        var time = _syncSource?.Clip is { } song ? (float)_syncSource.PositionInSamples / song.Frequency : _timeSource.ElapsedSeconds;
        if (values.Count > 0) AnimationClip.AddFrame(new FaceAnimFrame(time - Delay, values));
    }
}
