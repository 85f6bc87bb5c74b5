namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Splits the level's music into its frequencies once a frame, for everything in the place that follows it.</summary>
[Downloadable]
[Order(-1)]
public sealed class SpectrumKernel : Component
{
    private const int BINS = 1024;

    private AudioSource? _audioSource;

    /// <summary>How loud each frequency is, from 0 Hz to half the sampling rate; empty until there is a kernel.</summary>
    public static float[] Spects => World.Current.Get<Shared>().Spects;

    /// <summary>By how much the single frequencies are amplified for those who watch them.</summary>
    public static float Threshold => 3;

    /// <summary>One amplified frequency; 0 for one that there is not.</summary>
    public static float GetLoudness(int audioChannel)
    {
        var spects = Spects;
        return (uint)audioChannel < (uint)spects.Length ? spects[audioChannel] * Threshold : 0;
    }

    protected override void OnCreated()
    {
        World.Current.Get<Shared>().Spects = new float[BINS];
        _audioSource = PlaceExtensions.FindSongSource();
    }

    protected override void OnUpdate()
    {
        if (_audioSource != null) _audioSource.GetSpectrum(Spects, 0, SpectrumWindow.BlackmanHarris);
    }

    private sealed class Shared
    {
        public float[] Spects { get; set; } = [];
    }
}
