/*
 * Fits the privacy button to videos, where one level goes with a list of picked people. The popup
 * gets both lists and reports to OnSelected, not through its close result, so that level and
 * people arrive together.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Shows who may watch a video.</summary>
public sealed class PrivacyButton : BasePrivacyButton<VideoAccess>
{
    [Optional] private bool _reopenOnSave = true;

    public List<GroupShortInfo> SelectedUsers { get; set; } = [];

    public List<GroupShortInfo> TaggedUsers { get; set; } = [];

    public Action<PrivacyPopupResult>? SelectedCallback { get; set; }

    protected override string ToText(VideoAccess access)
    {
        if (access != VideoAccess.ForTaggedGroups) return AccessUtils.ToText(access);

        // With three people picked the format gets 3; with none a text without a number is used.
        return SelectedUsers.Count == 0
            ? Terms.Current.Get("PRIVACY_BUTTON_SELECTED_FRIENDS")
            : string.Format(Terms.Current.Get("PRIVACY_BUTTON_SELECTED_FRIENDS_FORMAT"), SelectedUsers.Count);
    }

    protected override BasePrivacyPopupConfiguration<VideoAccess> GetPopupConfiguration() =>
        new PrivacyPopupConfiguration(Access, SelectedUsers, TaggedUsers, _reopenOnSave, OnSelected);

    private void OnSelected(PrivacyPopupResult result)
    {
        // Has to precede Access, whose setter builds the text from SelectedUsers.Count.
        SelectedUsers = result.SelectedProfiles;
        Access = result.Access;
        SelectedCallback?.Invoke(result);
    }
}
