/*
 * Builds the rows for the sharing list out of two paged sources. LoadFirstPage starts both
 * sections again for a query, and a click on a section's next-page row lengthens that section;
 * either way Rebuild makes all rows anew and raises DataChanged. The sources must have been loaded
 * beforehand.
 */
using Ravura.Models.ClientServer.Chat;
using Ravura.Services.UserProfile;
using UIManaging.Localization;

namespace UIManaging.Pages.SharingPage;

/// <summary>The rows of the list: chats, then friends, each section a few at a time.</summary>
public sealed class ShareSelectionListModel(
    PaginatedDataSource<ChatShortInfo> chats, PaginatedDataSource<Profile> friends, ShareSelectionPanelModel selection,
    ShareToPopupLocalization localization)
{
    private List<ChatShortInfo> _shownChats = [];
    private List<Profile> _shownFriends = [];

    public event Action? DataChanged;

    public IReadOnlyList<IShareSelectionItemModel> Items { get; private set; } = [];

    public void LoadFirstPage(string? searchQuery)
    {
        (_shownChats, _shownFriends) = ([.. chats.GetFirstPage(searchQuery)], [.. friends.GetFirstPage(searchQuery)]);
        Rebuild();
    }

    private void Rebuild()
    {
        // The spread runs both iterators to their end here, so IsLastPageLoaded is read now and
        // not when a row is drawn.
        Items =
        [
            .. Section(localization.ChatsCategory, chats, _shownChats, chat => new ShareSelectionChatsItemModel(chat)),
            .. Section(localization.FriendsCategory, friends, _shownFriends, user => new ShareSelectionFriendsItemModel(user)),
        ];
        DataChanged?.Invoke();
    }

    private IEnumerable<IShareSelectionItemModel> Section<T>(
        string title, PaginatedDataSource<T> source, List<T> shown, Func<T, ShareSelectionItemModel> toItem)
    {
        yield return new ShareSelectionCategoryModel(title);
        // Rows are made anew at each rebuild; Adopt exchanges them for the known models, or ticks
        // would be lost.
        foreach (var destination in shown) yield return selection.Adopt(toItem(destination));
        if (shown.Count == 0) yield return new ShareSelectionEmptyResultsPanelModel();
        if (source.IsLastPageLoaded) yield break;

        // Seven friends give five rows and this button; a click adds the other two, and the button
        // is gone.
        yield return new ShareSelectionNextPageButtonModel(() =>
        {
            shown.AddRange(source.GetNextPage());
            Rebuild();
        });
    }
}
