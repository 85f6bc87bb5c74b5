using UIManaging.Localization;

namespace UIManaging.Pages.VotingResult;

/// <summary>The medal of a winner, or the number of another place.</summary>
public sealed class UserPlaceView : Component
{
    [Expected] private Icon _winnerIcon = null!;
    [Expected] private Label _text = null!;

    /// <summary>For the first places, in their order.</summary>
    [Expected] private Color[] _placeColors = [];

    public void Setup(int place)
    {
        var isWinner = place <= _placeColors.Length;
        _winnerIcon.SceneObject.SetActive(isWinner);
        if (isWinner) _winnerIcon.Color = _placeColors[place - 1];
        _text.SceneObject.SetActive(!isWinner);
        _text.Text = string.Format(Terms.Current.Get("VOTING_RESULT_OTHER_PLACE_FORMAT"), place);
    }
}
