/*
 * Fills one row of the list of login methods from its LoginMethodInfo: the text, the dot and the
 * arrow all follow from the method's type and whether it is linked.
 */
using Ravura.AccountVerification.Models;
using UIManaging.Common;
using UIManaging.Localization;

namespace Modules.AccountVerification.LoginMethods;

/// <summary>The row of one login method; a dot marks what is still missing.</summary>
public sealed class LoginMethodPreview : BaseContextDataButton<LoginMethodInfo>
{
    [Expected] private Label _credentials = null!;
    [Expected] private SceneObject _dotIndicator = null!;
    [Expected] private SceneObject _arrow = null!;

    [Inject] private AccountVerificationLocalization _localization = null!;

    [Optional] public CredentialType Type { get; private set; }

    protected override void OnInitialized()
    {
        var method = ContextData!;
        _credentials.Text = Describe(method);
        _dotIndicator.SetActive(!method.IsLinked);
        // Hidden only for a linked Apple or Google identity, as IsChangeable is true for
        // everything else.
        _arrow.SetActive(method.IsChangeable);
    }

    /// <summary>
    /// The unlinked case must stay first: after it, an Email or PhoneNumber is known not to be
    /// empty, which the arms below rely on.
    /// </summary>
    private string Describe(LoginMethodInfo method) => (method.Type, method.IsLinked) switch
    {
        (_, false) => _localization.AddLabel,
        (CredentialType.Email, _) => method.Status.Email!,
        (CredentialType.PhoneNumber, _) => method.Status.PhoneNumber!,
        (CredentialType.Password, _) => _localization.ChangeLabel,
        _ => _localization.LinkedLabel,
    };
}
