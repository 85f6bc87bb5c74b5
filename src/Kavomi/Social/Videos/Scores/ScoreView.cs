using Ravura.Models.VideoServer;

namespace UIManaging.Common;

/// <summary>The medal and the score of a video that came first, second or third in a battle.</summary>
public sealed class ScoreView : BaseContextDataView<VotingResult>
{
    private static readonly string[] PLACE_COLORS = ["sun", "silver", "bronze"];

    [Expected] private Icon _icon = null!;
    [Expected] private Label _score = null!;

    protected override void OnInitialized()
    {
        var color = PLACE_COLORS.ElementAtOrDefault(ContextData!.Place - 1);
        SceneObject.SetActive(color is not null);
        if (color is not null) _icon.Color = Look.Current.GetColor(color);
        _score.Text = ContextData.Score.ToString("N1");
    }
}
