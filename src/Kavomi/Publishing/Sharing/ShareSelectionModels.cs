/*
 * Defines the rows of the destination list and the model that remembers what is chosen. Headings,
 * empty notices and next-page buttons are plain records, while chats and friends are selectable
 * items with an id. Each selectable row passes through Adopt, so list and selection work on the
 * same objects, and GetSelectedData finally sorts the chosen ones back into chats and users.
 */
using Extensions;
using Ravura.Models.ClientServer.Chat;
using Ravura.Services.UserProfile;
using UIManaging.Common.SelectionPanel;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.SharingPage;

/// <summary>A row of the list of destinations.</summary>
public interface IShareSelectionItemModel;

public sealed record ShareSelectionCategoryModel(string Title) : IShareSelectionItemModel;

public sealed record ShareSelectionEmptyResultsPanelModel : IShareSelectionItemModel;

/// <summary>
/// Click is supplied by the list model and leads to a rebuild, which replaces this row too.
/// </summary>
public sealed record ShareSelectionNextPageButtonModel(Action Click) : IShareSelectionItemModel;

/// <summary>Somewhere a video can be sent.</summary>
public abstract class ShareSelectionItemModel(long id, bool isSelected) : SelectionItemModel(id, isSelected), IShareSelectionItemModel
{
    public abstract string Title { get; }
}

public sealed class ShareSelectionChatsItemModel(ChatShortInfo chat, bool isSelected = false) : ShareSelectionItemModel(chat.Id, isSelected)
{
    public ChatShortInfo ChatShortInfo => chat;

    public override string Title => chat.Title ?? "";
}

/// <summary>
/// The id is that of the user's main group, not an id of the profile itself.
/// </summary>
public sealed class ShareSelectionFriendsItemModel(Profile profile, bool isSelected = false)
    : ShareSelectionItemModel(profile.MainGroupId, isSelected)
{
    public Profile Profile => profile;

    public override string Title => profile.NickName ?? "";
}

/// <summary>The chosen destinations. Each keeps one model, with its selection, across pages and searches.</summary>
public sealed class ShareSelectionPanelModel : SelectionPanelModel<ShareSelectionItemModel>
{
    private const int MAX_SELECTED = 100;

    private readonly bool _isSenderLocked;

    public ShareSelectionPanelModel(ShareDestinationData? preselected, bool isSenderLocked) : base(MAX_SELECTED)
    {
        _isSenderLocked = isSenderLocked;
        // Preselected destinations are adopted before any row exists. When the list later brings
        // the same chat or user, it receives this selected model.
        foreach (var chat in preselected?.Chats ?? []) Adopt(new ShareSelectionChatsItemModel(chat, isSelected: true));
        foreach (var user in preselected?.Users ?? []) Adopt(new ShareSelectionFriendsItemModel(user, isSelected: true));
    }

    /// <summary>Answers the model that stands for this destination from now on.</summary>
    public ShareSelectionItemModel Adopt(ShareSelectionItemModel item)
    {
        // Set before the item is added. A locked sender locks everything; otherwise a friend is
        // locked by his own profile, and a chat stays open.
        item.IsLocked = _isSenderLocked || (item is ShareSelectionFriendsItemModel friend && friend.Profile.IsChatLocked());
        AddItems([item]);
        // Chat 7 and user 7 differ because the key includes the type. The keys are boxed tuples,
        // so Equals is needed: == on objects would compare references and find nothing.
        return Items.First(known => KeyOf(known).Equals(KeyOf(item)));
    }

    public ShareDestinationData GetSelectedData() => new(
        [.. SelectedItems.OfType<ShareSelectionChatsItemModel>().Select(item => item.ChatShortInfo)],
        [.. SelectedItems.OfType<ShareSelectionFriendsItemModel>().Select(item => item.Profile)]);

    /// <summary>Chats and users count their ids by themselves.</summary>
    protected override object KeyOf(ShareSelectionItemModel item) => (item.GetType(), item.Id);
}
