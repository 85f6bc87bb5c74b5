/*
 * Moves a slider and a percentage by elapsed time alone, and stays through scene loads until
 * somebody destroys it.
 */
using System.Collections;
using System.Globalization;

namespace AppStart;

/// <summary>A bar over the start-up loading page. It tells no real progress, only that something goes on.</summary>
public sealed class LoadingProgressView : Component
{
    private const float MOST_SHOWN = 0.99f;

    [Expected] private Slider _loadingBarSlider = null!;
    [Expected] private Label _progressText = null!;

    public void SetProgress(float progress)
    {
        _loadingBarSlider.Value = progress;
        // Rounded down: 0.756 reads 75, and the cap of 0.99 keeps the simulation from reaching
        // 100.
        _progressText.Text = MathF.Floor(progress * 100f).ToString(CultureInfo.InvariantCulture);
    }

    public void PlayFakeProgress(float duration) => StartRoutine(SimulateProgress(duration));

    public IEnumerator SimulateProgress(float duration)
    {
        // With a duration of 0 the loop never runs, so nothing is divided by zero.
        for (var elapsed = 0f; elapsed < duration; elapsed += Time.DeltaTime)
        {
            yield return null;
            SetProgress(Math.Clamp(elapsed / duration, 0f, MOST_SHOWN));
        }
    }

    protected override void OnCreated()
    {
        SetProgress(0f);
        SceneObject.SurviveSceneLoads();
    }
}
