/*
 * Draws the known members of a crew as portraits, with a line of counts. FollowerMembersModel
 * takes the members and three counts from a crew; the view fills its portraits from the members,
 * puts the rest into a plus counter and joins the counts into one text. Members and counts are
 * separate values, so the total may be higher than the number of members there are to draw.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common.Portraits;
using UIManaging.Localization;

namespace UIManaging.Common;

/// <summary>The members of a crew whom the user knows.</summary>
public sealed class FollowerMembersModel
{
    public GroupShortInfo[]? Members { get; set; }

    public int FriendsCount { get; set; }

    public int FollowingCount { get; set; }

    public int FollowersCount { get; set; }

    public int TotalMembersCount => FriendsCount + FollowingCount + FollowersCount;

    public static FollowerMembersModel Of(CrewShortInfo crew) => new()
    {
        Members = [.. crew.Members ?? []],
        FriendsCount = crew.FriendsCount,
        FollowingCount = crew.FollowingCount,
        FollowersCount = crew.FollowersCount,
    };
}

/// <summary>A row of overlapping portraits, and how many friends and followers they stand for.</summary>
public sealed class FollowerMembersView : BaseContextDataView<FollowerMembersModel>
{
    [Expected] private UserPortraitView[] _userPortraitViews = [];
    [Expected] private SceneObject _moreCounter = null!;
    [Expected] private Label _followersCounterText = null!;
    [Expected] private Label _moreCounterText = null!;

    [Inject] private FollowerMembersLocalization _localization = null!;

    protected override void OnInitialized()
    {
        var model = ContextData!;
        var (members, total, places) = (model.Members ?? [], model.TotalMembersCount, _userPortraitViews.Length);
        // Without members, or with a total of zero, the whole row disappears.
        SceneObject.SetActive(members.Length > 0 && total > 0);

        // When the total exceeds the places, one place is given up for the counter. With 5 places,
        // a total of 12 and 10 members, 4 portraits are shown and the counter says +8; with a
        // total of 5 and as many members, all 5 are shown and the counter is hidden.
        var shown = Math.Min(total > places ? places - 1 : total, members.Length);
        foreach (var (index, portrait) in _userPortraitViews.Index())
        {
            portrait.CleanUp();
            // Places beyond the shown ones are hidden, as an earlier model may have filled them.
            portrait.SceneObject.SetActive(index < shown);
            if (index < shown) portrait.InitializeFromGroupInfo(members[index]);
        }

        _moreCounter.SetActive(total > places);
        _moreCounterText.Text = $"+{total - shown}";
        _followersCounterText.Text = string.Join(", ", DescribeCounts(model));
    }

    /// <summary>A line may end between two counts, but not within one.</summary>
    private IEnumerable<string> DescribeCounts(FollowerMembersModel model)
    {
        (int Count, string One, string Many)[] kinds =
        [
            (model.FriendsCount, _localization.FriendsFormat, _localization.FriendsPluralFormat),
            (model.FollowersCount, _localization.FollowersFormat, _localization.FollowersPluralFormat),
            (model.FollowingCount, _localization.FollowingFormat, _localization.FollowingPluralFormat),
        ];
        // Counts of 3, 0 and 1 give two parts, the first in the plural form and the second in the
        // singular. Spaces within a part become no-break spaces, while the one after the joining
        // comma stays ordinary.
        return kinds.Where(kind => kind.Count > 0)
            .Select(kind => string.Format(kind.Count == 1 ? kind.One : kind.Many, kind.Count).Replace(' ', '\u00A0'));
    }
}

public sealed class FollowerMembersLocalization : LocalizedTexts
{
    public string FriendsFormat => Text();
    public string FriendsPluralFormat => Text();
    public string FollowersFormat => Text();
    public string FollowersPluralFormat => Text();
    public string FollowingFormat => Text();
    public string FollowingPluralFormat => Text();
}
