using Ravura.Authorization;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>Whoever opens the popup also closes it, when the login method has been added.</summary>
/// <param name="username">The user's present name.</param>
public sealed class AddLoginMethodConfiguration(string username) : PopupConfiguration(PopupType.AddLoginMethod, null, null)
{
    public string Username => username;

    public Action<ICredentials>? ValidCredentialsProvided { get; init; }

    /// <summary>Set by the popup, to be called with what went wrong with the credentials.</summary>
    public Action<string>? MoveNextFailed { get; set; }
}

/// <summary>Asks a user who has no way to log in for his first one, before he takes another name.</summary>
public sealed class AddLoginMethodPopup : BasePopup<AddLoginMethodConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Label _description = null!;
    [Expected] private CredentialForm _form = null!;

    [Inject] private OnBoardingLocalization _localization = null!;

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        _form.ValidCredentialsProvided += credentials => Config!.ValidCredentialsProvided?.Invoke(credentials);
    }

    protected override void OnConfigure(AddLoginMethodConfiguration configuration)
    {
        configuration.MoveNextFailed = problem =>
        {
            if (IsShown && configuration == Config) _form.ShowFailure(problem);
        };
        _description.Text = string.Format(_localization.AddLoginMethodDescription, configuration.Username);
    }
}
