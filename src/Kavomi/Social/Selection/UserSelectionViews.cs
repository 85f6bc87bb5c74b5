/*
 * Connects the rows of a search and the strip of chosen people to the items of a
 * UserSelectionPanelModel. A search row looks up its item when it is shown and flips IsSelected on
 * a tap, while a strip entry draws the person from its item and shows whether it is locked.
 */
using UIManaging.Common.Portraits;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Common.SelectionPanel;

/// <summary>Found people, each with a checkmark that a tap anywhere on the row changes.</summary>
public sealed class UserSelectionSearchListView : SearchListView
{
    internal UserSelectionPanelModel? Selection { get; set; }

    protected override void OnItemShown(SearchUserBaseItemView view)
    {
        base.OnItemShown(view);
        // The model returns the item it already has for this person, so a checkmark survives
        // scrolling and a new search.
        if (Selection?.GetSelectionItem(view.ContextData!) is not { } item) return;

        view.GetComponentInChildren<SelectionCheckmarkView>(includeInactive: true)!.Initialize(item);
        // The row drops its handlers when it is cleaned up for another user, so they do not pile
        // up on reused rows.
        view.ProfileButtonClicked += _ => item.IsSelected = !item.IsSelected;
    }
}

public sealed class UserSelectionPanelView : SelectionPanelView<UserSelectionPanelModel, UserSelectionItemModel>;

/// <summary>One of those who were chosen; dimmed and without a cross when he cannot be taken out.</summary>
public sealed class UserSelectionItemView : SelectionItemView<UserSelectionItemModel>
{
    private const float LOCKED_ALPHA = 0.5f;

    [Expected] private UserPortraitView _userPortraitView = null!;
    [Expected] private Label _userNickname = null!;
    [Expected] private SceneObject _cross = null!;
    [Expected] private CanvasGroup _itemGroup = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var user = ContextData!.ShortProfile;
        _cross.SetActive(!ContextData.IsLocked);
        _itemGroup.Alpha = ContextData.IsLocked ? LOCKED_ALPHA : 1;
        _userNickname.Text = string.IsNullOrWhiteSpace(user.Nickname) ? "<Name Is Null>" : user.Nickname;
        _userPortraitView.CleanUp();
        _userPortraitView.InitializeFromGroupInfo(user);
    }
}
