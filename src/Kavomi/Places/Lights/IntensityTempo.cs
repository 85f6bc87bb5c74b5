/*
 * Measures how loud _audioSource is on each update while _isReaction is set, and drives lights and
 * meshes with it. OnUpdate adds two channels, GetVolume turns them into a level, SetIntensity
 * switches and dims the lights, and ChangeMeshes shows or hides the meshes. ChangeState, which the
 * button also runs, flips the reaction and may switch everything on again.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets lights and meshes shine as loud as a sound is, and go dark below a threshold.</summary>
[Downloadable]
public sealed class IntensityTempo : Component
{
    private const int SAMPLES = 1024;

    /// <summary>The amplitude that counts as 0 dB.</summary>
    private const float REF_VALUE = 0.1f;

    private const float MIN_DB = -10, MAX_DB = 18;

    [Optional] private bool _isReaction;
    [Optional] private SourceLightManager? _sourceLightManager;
    [Optional] private Button? _button;
    [Optional] private Color _disabledColor = Color.WHITE;
    [Optional] private Color _enabledColor = Color.WHITE;

    /// <summary>The level's music when the place names no other sound.</summary>
    [Optional] private AudioSource? _audioSource;

    [Optional] private float _minVolumeToReact;
    [Optional] private float _maxIntensity;
    [Optional] private bool _startState;
    [Optional] private Light[] _lightSources = [];
    [Optional] private MeshRenderer[] _meshes = [];

    private readonly float[] _firstFrames = new float[SAMPLES], _secondFrames = new float[SAMPLES];

    public void ChangeState()
    {
        _isReaction = !_isReaction;
        ChangeButtonColor();
        // With a manager, the lights come on only if the reaction has just ended and the manager's
        // State is true. Without one they come on either way, and a running reaction decides again
        // at its next update.
        if (_sourceLightManager != null && (_isReaction || !_sourceLightManager.State)) return;

        ChangeLights(true);
        ChangeMeshes(true);
    }

    protected override void OnStarted()
    {
        _audioSource ??= PlaceExtensions.FindSongSource();
        if (_button == null) return;

        _isReaction = _startState;
        _button.OnClick += ChangeState;
        ChangeButtonColor();
    }

    protected override void OnUpdate()
    {
        if (!_isReaction || _audioSource == null) return;

        _audioSource.GetSamples(_firstFrames, 0);
        _audioSource.GetSamples(_secondFrames, 1);
        for (var i = 0; i < SAMPLES; i++) _firstFrames[i] += _secondFrames[i];
        var level = GetVolume(_firstFrames);
        SetIntensity(level);
        ChangeMeshes(level > _minVolumeToReact);
    }

    /// <summary>From -1 in silence to one below the greatest intensity.</summary>
    private float GetVolume(float[] samples)
    {
        var sum = 0f;
        foreach (var sample in samples) sum += sample * sample * 0.5f;
        // Silence gives minus infinity, which the clamp raises to -10. With a _maxIntensity of 14,
        // a root of 0.1 is 0 dB and gives 10 * 14 / 28 - 1 = 4; 18 dB and more give 13.
        var decibels = Math.Clamp(20 * MathF.Log10(MathF.Sqrt(sum / samples.Length) / REF_VALUE), MIN_DB, MAX_DB);
        return (decibels - MIN_DB) * _maxIntensity / (MAX_DB - MIN_DB) - 1;
    }

    private void SetIntensity(float level)
    {
        // Comes before the loop, which skips the lights just switched off and so leaves their
        // intensity as it was.
        ChangeLights(level > _minVolumeToReact);
        foreach (var light in _lightSources)
        {
            // Math.Clamp throws when its upper bound is below the lower, so a negative
            // _maxIntensity counts as 0.
            if (light.Enabled) light.Intensity = Math.Clamp(level, 0, MathF.Max(_maxIntensity, 0));
        }
    }

    private void ChangeLights(bool isOn)
    {
        foreach (var light in _lightSources) light.Enabled = isOn;
    }

    private void ChangeMeshes(bool isOn)
    {
        foreach (var mesh in _meshes) mesh.Enabled = isOn;
    }

    private void ChangeButtonColor()
    {
        if (_button != null) _button.NormalColor = _button.HighlightedColor = _isReaction ? _enabledColor : _disabledColor;
    }
}
