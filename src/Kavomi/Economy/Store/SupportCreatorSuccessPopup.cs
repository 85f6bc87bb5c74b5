/*
 * Thanks the user for supporting a creator and shows the creator's portrait. The configuration
 * carries the creator's group id, from which OnConfigure makes the portrait after the base class
 * has done its part.
 */
using UIManaging.Common.Portraits;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.SupportCreatorPage;

public sealed class SupportCreatorSuccessPopupConfiguration : InformationPopupConfiguration
{
    /// <summary>
    /// Fixed here, so that callers can't forget it; SupportCreatorView recognises the popup by this
    /// type.
    /// </summary>
    public SupportCreatorSuccessPopupConfiguration() => PopupType = PopupType.SupportCreatorSuccess;

    public long SupportedCreatorGroupId { get; init; }
}

/// <summary>Shows whom the user supports from now on.</summary>
public sealed class SupportCreatorSuccessPopup : InformationPopup<SupportCreatorSuccessPopupConfiguration>
{
    [Expected] private UserPortraitView _userPortraitView = null!;
    [Expected] private Button _closeButton = null!;

    protected override void OnCreated() => _closeButton.OnClick += Hide;

    protected override void OnConfigure(SupportCreatorSuccessPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _userPortraitView.Initialize(new UserPortraitModel { UserGroupId = configuration.SupportedCreatorGroupId });
    }
}
