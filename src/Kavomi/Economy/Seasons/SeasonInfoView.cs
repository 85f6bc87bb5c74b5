/*
 * Shows the current season's title and remaining time, refreshed by a routine that starts on
 * enabling. Refresh may also be called from outside and does nothing without a season.
 */
using System.Collections;
using Common.TimeManaging;
using Extensions;
using Modules.AssetsStoraging.Core;
using UIManaging.Localization;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The season's title and the time that is left of it.</summary>
public sealed class SeasonInfoView : Component
{
    /// <summary>
    /// In seconds.
    /// </summary>
    private const int UPDATE_PERIOD = 60;

    [Expected] private Label _title = null!;
    [Expected] private Label _timeLeftText = null!;
    [Expected] private SceneObject _timeLeftContainer = null!;

    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject] private SeasonPageLocalization _localization = null!;

    public void Refresh()
    {
        if (_seasonProvider.CurrentSeason is not { } season) return;

        var left = season.EndDate - Time.UtcNow;
        _title.Text = season.Title.Localized();
        // From the end date on, the container is hidden and the text is left as it was; the title
        // stays.
        _timeLeftContainer.SetActive(left > TimeSpan.Zero);
        if (left > TimeSpan.Zero) _timeLeftText.Text = string.Format(_localization.SeasonTimeLeft, left.ToFormattedString());
    }

    protected override void OnEnabled()
    {
        // Deactivates its own object, so it has to be activated from outside once a season is
        // there.
        if (_seasonProvider.CurrentSeason is null) SceneObject.SetActive(false);
        else StartRoutine(KeepFresh());
    }

    private IEnumerator KeepFresh()
    {
        // Refreshes before the first wait, so the texts are current as soon as the view appears.
        while (true)
        {
            Refresh();
            yield return Wait.Seconds(UPDATE_PERIOD);
        }
    }
}
