/*
 * Carries what a privacy popup needs: the level to mark first, the popup's type and a way to
 * report the choice. Character access uses the untyped close callback. Video access passes none
 * and has a typed callback instead, as its answer is a level with a list of people.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;

namespace UIManaging.PopupSystem.Configurations;

public abstract class BasePrivacyPopupConfiguration<T>(T access, PopupType type, Action<object?>? onClose)
    : PopupConfiguration(type, onClose, null)
{
    public T CurrentAccess => access;
}

public sealed class CharacterPrivacyPopupConfiguration(CharacterAccess access, Action<object?>? onClose)
    : BasePrivacyPopupConfiguration<CharacterAccess>(access, PopupType.CharacterPrivacyPopup, onClose);

/// <summary>
/// Holds the list itself, not a copy.
/// </summary>
public sealed record PrivacyPopupResult(VideoAccess Access, List<GroupShortInfo> SelectedProfiles);

public sealed class PrivacyPopupConfiguration(
    VideoAccess access, List<GroupShortInfo> selectedUsers, List<GroupShortInfo> taggedUsers, bool reopenOnSave,
    Action<PrivacyPopupResult>? selectedCallback)
    : BasePrivacyPopupConfiguration<VideoAccess>(access, PopupType.PrivacyPopup, null)
{
    /// <summary>The caller's own list; a saved choice is written into it.</summary>
    public List<GroupShortInfo> SelectedUsers => selectedUsers;

    /// <summary>Those in the video; they cannot be left out.</summary>
    public List<GroupShortInfo> TaggedUsers => taggedUsers;

    /// <summary>
    /// Asked only after a save; going back from the selection shows the popup in either case.
    /// </summary>
    public bool ReopenOnSave => reopenOnSave;

    public Action<PrivacyPopupResult>? SelectedCallback => selectedCallback;
}
