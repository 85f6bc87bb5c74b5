using Modules.Amplitude;
using Modules.SignUp;
using UIManaging.Localization;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>
/// Stands below the field for a name. When the user pauses, the server says whether he can have it, and which others are free.
/// </summary>
public sealed class UsernameInputPanel : Component
{
    private const double INPUT_UPDATE_INTERVAL = 0.5;
    private const double SECONDS_BETWEEN_TRIES = 3;

    [Expected] private Button _randomizeButton = null!;
    [Expected] private List<RequirementField> _requirements = [];
    [Expected] private SceneObject _suggestionsPanel = null!;
    [Expected] private List<UsernameLabel> _suggestions = [];
    [Expected] private Label _problem = null!;

    [Inject] private ISignUpService _signUpService = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private EditUsernameLocalization _localization = null!;

    private string _name = "";
    private double? _checkTime;

    /// <summary>False with every change, until the name in the field has been found good.</summary>
    public event Action<bool>? InputValidated;

    /// <summary>The user has taken a name of the server's, which belongs into the field.</summary>
    public event Action<string>? SuggestionTaken;

    public bool CanRandomize { set => _randomizeButton.Interactable = value; }

    /// <param name="name">What stands in the field now.</param>
    public void OnInputChanged(string name)
    {
        _name = name;
        _checkTime = name.Length > 0 ? Time.UnscaledNow + INPUT_UPDATE_INTERVAL : null;
        ShowProblem("");
        ShowSuggestions([]);
        foreach (var requirement in _requirements) requirement.UpdateStatus(UsernameRequirementStatus.Idle);
        InputValidated?.Invoke(false);
    }

    /// <summary>The name needs no check.</summary>
    public void Accept(string name)
    {
        OnInputChanged(name);
        _checkTime = null;
        _signUpService.SetUserName(name);
        foreach (var requirement in _requirements) requirement.UpdateStatus(UsernameRequirementStatus.Correct);
        InputValidated?.Invoke(true);
    }

    public void Randomize() => _randomizeButton.Run(TakeRandomName);

    protected override void OnCreated() => _randomizeButton.OnClick += () =>
    {
        _amplitudeManager.LogEvent("randomize_username");
        Randomize();
    };

    protected override void OnUpdate()
    {
        if (_checkTime > Time.UnscaledNow || _checkTime is null) return;

        _checkTime = null;
        Check(_name);
    }

    private async void Check(string name)
    {
        foreach (var requirement in _requirements) requirement.UpdateStatus(UsernameRequirementStatus.Loading);
        _signUpService.SetUserName(name);
        var result = await _signUpService.ValidateUsername();
        if (IsDestroyed || _name != name) return;

        foreach (var requirement in _requirements)
        {
            requirement.UpdateStatus(result.RequirementFailed.TryGetValue(requirement.Type, out var isBroken)
                ? isBroken ? UsernameRequirementStatus.Incorrect : UsernameRequirementStatus.Correct
                : UsernameRequirementStatus.Idle);
        }

        InputValidated?.Invoke(result.IsValid);
        var isAnswered = result.RequirementFailed.Count > 0;
        ShowProblem(isAnswered ? "" : result.ReasonPhrase);
        if (!isAnswered) _checkTime = Time.UnscaledNow + SECONDS_BETWEEN_TRIES; // or only another name would lead on
        if (result.RequirementFailed.GetValueOrDefault(RequirementType.UsernameTaken)) await OfferOthers(name);
    }

    private async Task TakeRandomName()
    {
        var former = _name;
        var name = await _signUpService.GetNextUsernameSuggestion();
        var isTyping = _name != former;
        if (name is not null && !isTyping && !IsDestroyed) Take(name);
    }

    private async Task OfferOthers(string name)
    {
        ShowProblem(_localization.UsernameTaken);
        var names = await _signUpService.GetUsernameSuggestionList(_suggestions.Count);
        if (!IsDestroyed && _name == name) ShowSuggestions([.. names.OfType<string>().Where(other => other != name)]);
    }

    /// <summary>The server's own ideas need no check.</summary>
    private void Take(string name)
    {
        SuggestionTaken?.Invoke(name);
        Accept(name);
    }

    private void ShowProblem(string problem)
    {
        _problem.Text = problem;
        _problem.SceneObject.SetActive(problem.Length > 0);
    }

    private void ShowSuggestions(string[] names)
    {
        _suggestionsPanel.SetActive(names.Length > 0);
        for (var i = 0; i < _suggestions.Count; i++)
        {
            var name = names.ElementAtOrDefault(i);
            _suggestions[i].SceneObject.SetActive(name is not null);
            if (name is not null) _suggestions[i].SetUsername(name, () => Take(name));
        }
    }
}
