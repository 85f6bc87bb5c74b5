using Extensions;
using Ravura.Services.UserProfile;
using UIManaging.Common.Portraits;
using UIManaging.Localization;

namespace UIManaging.Common.SearchPanel;

/// <summary>The people that a search has found.</summary>
public class SearchListView : BaseRecyclingScrollerView<SearchUserBaseItemView, Profile>
{
    public event Action<Profile>? ProfileButtonClicked;

    /// <summary>The list answers a text that the user has typed.</summary>
    public bool IsSearchResult { get; internal set; }

    /// <summary>Called when nobody was found; lists that tell an empty search from an empty list choose their words here.</summary>
    protected virtual void UpdateNoUserMatchText() { }

    protected override void OnEmpty()
    {
        base.OnEmpty();
        UpdateNoUserMatchText();
    }

    protected override void OnItemShown(SearchUserBaseItemView view) =>
        view.ProfileButtonClicked += profile => ProfileButtonClicked?.Invoke(profile);
}

/// <summary>A user in a list.</summary>
public class SearchUserBaseItemView : BaseContextDataView<Profile>
{
    [Expected] private Label _nameText = null!;
    [Expected] private Label _followersAmountText = null!;
    [Expected] private UserPortraitView _userPortraitView = null!;
    [Expected] private Button _profileButton = null!;

    [Inject] private UserListItemLocalization _localization = null!;

    /// <summary>Only until the view shows another user.</summary>
    public event Action<Profile>? ProfileButtonClicked;

    protected virtual void OnProfileButtonClicked() => ProfileButtonClicked?.Invoke(ContextData!);

    /// <summary>Members of a chat come without their counts.</summary>
    protected void ShowFollowers()
    {
        _followersAmountText.SceneObject.SetActive(ContextData!.KPI is not null);
        if (ContextData.KPI is not { } counts) return;

        _followersAmountText.Text = string.Format(_localization.FollowersCounterTextFormat, counts.FollowersCount.ToShortenedString());
    }

    protected override void OnCreated() => _profileButton.OnClick += OnProfileButtonClicked;

    protected override void OnInitialized()
    {
        var name = ContextData!.NickName;
        _nameText.Text = string.IsNullOrWhiteSpace(name) ? "<Name Is Null>" : name;
        ShowFollowers();
        _userPortraitView.CleanUp();
        _userPortraitView.InitializeFromProfile(ContextData);
    }

    protected override void BeforeCleanup() => ProfileButtonClicked = null;
}
