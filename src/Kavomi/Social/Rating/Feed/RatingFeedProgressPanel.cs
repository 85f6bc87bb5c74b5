/*
 * Mirrors the progress of the round in a bar and a text. Both are set when the view is initialized
 * and follow the two progress events until cleanup. The handlers read the count from the progress
 * object, which raises it before either event.
 */
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.RatingFeed;

/// <summary>How many videos are rated.</summary>
public sealed class RatingFeedProgressPanel : BaseContextDataView<RatingFeedProgress>
{
    private const double STEP_SECONDS = 0.5;

    [Expected] private Slider _progressBar = null!;
    [Expected] private Label _progressText = null!;

    protected override void OnInitialized()
    {
        (_progressBar.MaxValue, _progressBar.Value) = (Math.Max(ContextData!.VideoRatings.Count, 1), 0);
        ContextData.ProgressChanged += OnProgressChanged;
        // The last score raises Completed instead of ProgressChanged; without this the bar for
        // three videos would stop at 2.
        ContextData.Completed += Step;
        ShowText();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        ContextData.Completed -= Step;
        ContextData.ProgressChanged -= OnProgressChanged;
    }

    private void OnProgressChanged(int index) => Step();

    private void Step()
    {
        _progressBar.SlideTo(ContextData!.CurrentProgressIndex, STEP_SECONDS).Play();
        ShowText();
    }

    private void ShowText() => _progressText.Text =
        string.Format(Terms.Current.Get("PROGRESS_FORMAT"), ContextData!.CurrentProgressIndex, ContextData.VideoRatings.Count);
}
