/*
 * Turns the chosen users, followed by the chats, into one array of items, from which it draws
 * portraits or joins names. Null destinations count as an empty choice.
 */
using Common.Hyperlinks;
using UIManaging.Common;
using UIManaging.Pages.SharingPage;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>A short row of the chosen users and chats; the last place counts those that do not fit.</summary>
public sealed class ShareDestinationPreview : Component
{
    [Optional] private int _displayCount = 4;
    [Expected] private ViewSpawner _icons = null!;
    [Expected] private Label _moreText = null!;

    public static string NamesOf(ShareDestinationData? destinations) =>
        string.Join(", ", ToItems(destinations).Select(item => RichTextTags.Remove(item.Title)));

    public void Show(ShareDestinationData? destinations)
    {
        var all = ToItems(destinations);
        // With room for 4, four items all fit and the counter is hidden; six items give three
        // portraits and "+3". The room must be at least 1, or the slice below would get a negative
        // end.
        var shown = all.Length > _displayCount ? _displayCount - 1 : all.Length;

        _icons.Spawn<ShareSelectionItemModel, ShareDestinationPortrait>(all[..shown]);
        _moreText.Text = $"+{all.Length - shown}";
        _moreText.SceneObject.SetActive(shown < all.Length);
    }

    private static ShareSelectionItemModel[] ToItems(ShareDestinationData? destinations) =>
    [
        .. (destinations?.Users ?? []).Select(user => new ShareSelectionFriendsItemModel(user)),
        .. (destinations?.Chats ?? []).Select(chat => new ShareSelectionChatsItemModel(chat)),
    ];
}
