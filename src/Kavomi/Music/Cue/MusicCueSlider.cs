using System.Numerics;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A waveform that is dragged under a window of 15 seconds. The sound starts at the window's left edge.</summary>
public sealed class MusicCueSlider : Component
{
    private const float MAX_SONG_SNIPPET = SongPlayer.PREVIEW_SECONDS;

    /// <summary>So that a strip at rest on a whole second does not count as the one before.</summary>
    private const float ROUNDING_SECONDS = 0.001f;

    [Expected] private ScrollView _scrollView = null!;
    [Expected] private WaveformGraphic _waveform = null!;
    [Expected] private Label _selectedTimeText = null!;
    [Expected] private Label _selectedEndTimeText = null!;

    [Inject] private MusicGalleryLocalization _localization = null!;

    private float _songLength;

    /// <summary>The user has let the strip go.</summary>
    public event Action? OnActivationCueChanged;

    /// <summary>In milliseconds.</summary>
    public int ActivationCue => GetActivationCue(Start, _songLength);

    private float PixelsPerSecond => SceneObject.Rect!.Width / MAX_SONG_SNIPPET;

    private float Start => Math.Max(_scrollView.Position.X, 0) / PixelsPerSecond;

    /// <summary>Whole seconds in milliseconds, and early enough for the window to be filled.</summary>
    public static int GetActivationCue(float start, float songLength) =>
        (int)(Math.Min(MathF.Floor(start + ROUNDING_SECONDS), Math.Max(songLength - MAX_SONG_SNIPPET, 0)) * 1000);

    public void Init(float length, float[] bars)
    {
        _songLength = length;
        _waveform.Rect.SetWidth(length * PixelsPerSecond);
        _waveform.Show(bars, PixelsPerSecond);
        _scrollView.Stop();
        _scrollView.Position = Vector2.Zero;
        UpdatePlayerTime(0);
        ShowTimes();
    }

    public void UpdatePlayerTime(float currentTime) => _waveform.SetPlayedTime(currentTime);

    protected override void OnCreated()
    {
        _scrollView.OnScrolled += _ => ShowTimes();
        _scrollView.OnEndDragEvent += _ => OnActivationCueChanged?.Invoke();
    }

    private static string Format(double seconds) => TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss");

    private void ShowTimes()
    {
        _selectedTimeText.Text = string.Format(_localization.StartFrom, Format(ActivationCue / 1000.0));
        _selectedEndTimeText.Text = Format(Math.Min(Start + ROUNDING_SECONDS + MAX_SONG_SNIPPET, _songLength));
    }
}
