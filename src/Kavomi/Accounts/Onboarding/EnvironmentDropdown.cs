/*
 * Offers the servers that are compatible with this client and switches to the chosen one. The
 * first Show asks for the list, fills the dropdown, preselects the default and applies it; later
 * calls only make the object visible. ChangeEnvironment logs out a signed-in user before it
 * switches.
 */
using UIManaging.Pages.Common.UserLoginManagement;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>Lets testers choose the server to log in to.</summary>
public sealed class EnvironmentDropdown : Component
{
    private const QMEnvironment DEFAULT_ENVIRONMENT = QMEnvironment.Production;

    [Expected] private RichTextDropdown _dropdown = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private UserAccountManager _accounts = null!;

    /// <summary>
    /// Null until the first Show, and in the same order as the dropdown's options, since
    /// ChangeEnvironment uses the option's index here.
    /// </summary>
    private List<QMEnvironment>? _availableEnvironments;

    public async void Show()
    {
        SceneObject.SetActive(true);
        if (_availableEnvironments is not null) return;

        // Set before the await, so that a second Show during the request returns early and doesn't
        // subscribe the handler twice.
        _availableEnvironments = [];
        var answers = await _ravura.GetEnvironmentsCompatibilityData();
        _availableEnvironments = [.. answers.Models.Where(answer => answer.IsCompatibleWithRavura).Select(answer => answer.Environment)];
        if (_availableEnvironments.Count == 0)
        {
            _dropdown.Options = ["No compatible env"];
            return;
        }

        _dropdown.Options = [.. _availableEnvironments.Select(environment => environment.ToString())];
        // IndexOf gives -1 when the default is not in the list, and Max turns that into 0, the
        // first entry.
        _dropdown.SetValueWithoutNotify(Math.Max(_availableEnvironments.IndexOf(DEFAULT_ENVIRONMENT), 0));
        _dropdown.OnValueChanged += ChangeEnvironment;
        // The value was set without notification, so it has to be applied by hand.
        ChangeEnvironment(_dropdown.Value);
    }

    private void ChangeEnvironment(int index)
    {
        var next = _availableEnvironments![index];
        if (next == _ravura.Environment) return;

        // Whoever has begun to sign up is signed in on this page too, and cannot take that along.
        if (_ravura.IsLoggedIn) _accounts.Logout();
        if (!_ravura.IsLoggedIn) _ravura.ChangeEnvironment(next);
    }
}
