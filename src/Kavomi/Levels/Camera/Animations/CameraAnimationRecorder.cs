using Common;
using Common.TimeManaging;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Notes all properties each time the rig has moved the camera, and saves them when the recording stops.</summary>
internal sealed class CameraAnimationRecorder(
    FreeLookRigController rigController, CameraAnimationConverter converter, CameraAnimationSaver saver)
{
    /// <summary>The longest level at 60 frames a second: the lists do not grow during a take.</summary>
    private const int EXPECTED_FRAMES = 3600;

    private static readonly CameraAnimationProperty[] ROTATION_PROPERTIES = [RotationX, RotationY, RotationZ];

    private readonly List<float> _time = new(EXPECTED_FRAMES);
    private readonly Dictionary<CameraAnimationProperty, List<float>> _values =
        CameraAnimationFrameExtension.AllProperties.ToDictionary(property => property, _ => new List<float>(EXPECTED_FRAMES));

    private ITimeSource? _timeSource;

    public void StartRecording(ITimeSource timeSource)
    {
        if (_timeSource is not null) throw new InvalidOperationException("Camera animation recording is already running");

        _timeSource = timeSource;
        rigController.AppliedStateToSceneObject += SaveValues;
    }

    public CameraAnimationSavingResult StopRecording(bool useUniqueName)
    {
        foreach (var property in ROTATION_PROPERTIES) RotationCurve360FlipCorrector.FixFlip(_values[property]);
        var text = converter.ConvertToString(_time, _values);
        var path = saver.SaveTextFileFromString(text, useUniqueName ? null : Constants.FileDefaultNames.CAMERA_ANIMATION_FILE);
        CancelRecording();
        return new CameraAnimationSavingResult(path, text);
    }

    public void CancelRecording()
    {
        rigController.AppliedStateToSceneObject -= SaveValues;
        _timeSource = null;
        _time.Clear();
        foreach (var values in _values.Values) values.Clear();
    }

    private void SaveValues()
    {
        // The time comes last: when the pose cannot be read, all lists stay equally long.
        foreach (var (property, values) in _values) values.Add(rigController.GetValue(property));
        _time.Add(_timeSource!.ElapsedSeconds);
    }
}
