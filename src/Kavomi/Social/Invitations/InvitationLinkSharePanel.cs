/*
 * Puts the user's invitation link into a localized message and opens the share sheet with it.
 * OnInitialized fills the optional reward text from the same InvitationCodeModel. A click runs
 * Share, which first asks the model for the link if it has none yet.
 */
using Engine.Device;
using Modules.DeepLinking;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.DiscoverPeoplePage;

/// <summary>Shares the user's invitation link.</summary>
public sealed class InvitationLinkSharePanel : BaseContextDataView<InvitationCodeModel>
{
    private static string ShareMessageTemplate => Terms.Current.Get("INVITE_SHARE_FORMAT");

    [Expected] private Button _shareButton = null!;

    /// <summary>Names the reward. Star creators have none.</summary>
    [Optional] private Label? _description;

    [Inject] private InvitationLocalization _localization = null!;

    private string ShareMessage => string.Format(ShareMessageTemplate, ContextData!.ShareLink);

    protected override void OnCreated() => _shareButton.OnClick += () => _shareButton.Run(Share);

    protected override void OnInitialized()
    {
        // Without an invitation code the text names 0 coins.
        if (_description != null)
            _description.Text = string.Format(_localization.RewardDescriptionFormat, ContextData!.InvitationCode?.SoftCurrency ?? 0);
    }

    /// <summary>A link that could not be had at the login is asked for again.</summary>
    private async Task Share()
    {
        if (ContextData!.ShareLink is null) await ContextData.GetShareLinkAsync();
        // During the wait the panel may have been destroyed, hidden or emptied. If there is still
        // no link, nothing opens, as the message would go out without one.
        if (IsDestroyed || !IsActiveAndEnabled || ContextData?.ShareLink is null) return;

        new ShareSheet().SetText(ShareMessage)
            .SetCallback(result => Log.Info($"[{nameof(InvitationLinkSharePanel)}] Share Sheet was closed. Result code: {result}"))
            .Open();
    }
}
