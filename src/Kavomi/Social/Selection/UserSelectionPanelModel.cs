using Extensions;
using Ravura.Models.ClientServer;
using Ravura.Services.UserProfile;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Common.SelectionPanel;

public sealed class UserSelectionItemModel(GroupShortInfo shortProfile, bool isSelected = false)
    : SelectionItemModel(shortProfile.Id, isSelected)
{
    public GroupShortInfo ShortProfile => shortProfile;
}

/// <summary>The people chosen so far, and among whom more are looked for.</summary>
public sealed class UserSelectionPanelModel(
    int maxSelected, IEnumerable<UserSelectionItemModel>? preselectedModels, IEnumerable<UserSelectionItemModel>? lockedModels,
    long? targetProfileId, UsersFilter filter, IEnumerable<long>? filterGroupIds = null)
    : SelectionPanelModel<UserSelectionItemModel>(maxSelected, preselectedModels, lockedModels)
{
    public UserSelectionPanelModel(int maxSelected, long? targetProfileId, UsersFilter filter)
        : this(maxSelected, null, null, targetProfileId, filter) { }

    /// <summary>Those who are never offered.</summary>
    public IEnumerable<long>? FilterGroupIds => filterGroupIds;

    /// <summary>Whose friends or followers are offered; null for the signed-in user.</summary>
    public long? TargetProfileId => targetProfileId;

    public UsersFilter Filter { get; } = filter is >= UsersFilter.All and <= UsersFilter.Followed ? filter : UsersFilter.All;

    public void AddItems(IEnumerable<GroupShortInfo> profiles) => AddItems(profiles.Select(profile => new UserSelectionItemModel(profile)));

    /// <summary>Somebody known already keeps his item, and so his state.</summary>
    public UserSelectionItemModel GetSelectionItem(Profile profile)
    {
        AddItems([profile.ToGroupShortInfo()]);
        return Items.First(item => item.Id == profile.MainGroupId);
    }
}
