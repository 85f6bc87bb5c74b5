/*
 * Shows a rating with two decimals and colors the stars that it reaches in full.
 */
namespace UIManaging.Common;

/// <summary>A rating as a number and as whole stars.</summary>
public sealed class StarScoreView : Component
{
    [Expected] private Label _score = null!;
    [Expected] private List<Icon> _stars = [];
    [Expected] private Color _colorFull;
    [Expected] private Color _colorEmpty;

    public void SetRating(float value)
    {
        _score.Text = value.ToString("0.00");
        // A rating of 3.7 fills three stars; the fourth stays empty, as 3.7 is below 4.
        foreach (var (index, star) in _stars.Index()) star.Color = value >= index + 1 ? _colorFull : _colorEmpty;
    }
}
