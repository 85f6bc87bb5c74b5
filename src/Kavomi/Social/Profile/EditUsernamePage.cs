using Modules.SignUp;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.OnBoardingPage;

namespace UIManaging.Pages.EditProfile;

/// <summary>
/// The user chooses another name. The server says while he types whether he can have it, and has ideas of its own. Whoever
/// opened the page saves the name.
/// </summary>
public sealed class EditUsernamePage : EditorPage<EditUsernamePageArgs>
{
    private const double INPUT_UPDATE_INTERVAL = 0.5;

    [Expected] private InputField _inputField = null!;
    [Expected] private Button _randomizeButton = null!;
    [Expected] private List<RequirementField> _requirements = [];
    [Expected] private SceneObject _suggestionsPanel = null!;
    [Expected] private List<UsernameLabel> _suggestions = [];
    [Expected] private Label _updateStatusInfo = null!;

    [Inject] private ISignUpService _signUpService = null!;
    [Inject] private EditUsernameLocalization _localization = null!;

    private double? _checkTime;

    public override PageId Id => PageId.EditUsername;

    protected override bool IsChanged => _inputField.Text != LocalUser.NickName;

    private TimeSpan Wait => (LocalUser.UsernameUpdateAvailableOn ?? default) - DateTime.UtcNow;

    public override void Save() => OpenPageArgs.UpdateRequested?.Invoke(_inputField.Text);

    protected override void OnInit(PageManager pageManager)
    {
        _inputField.OnValueChanged += OnInputChanged;
        _randomizeButton.OnClick += Randomize;
    }

    protected override void OnDisplayStart(EditUsernamePageArgs args)
    {
        _inputField.SetTextWithoutNotify(args.Name);
        OnInputChanged(args.Name);
        var canUpdate = Wait <= TimeSpan.Zero;
        _inputField.Interactable = _randomizeButton.Interactable = canUpdate;
        _updateStatusInfo.SceneObject.SetActive(!canUpdate);
        _updateStatusInfo.Text = _localization.GetNextUsernameUpdateInfo(Math.Max(1, Wait.Days));
        base.OnDisplayStart(args);
    }

    protected override void OnUpdate()
    {
        if (_checkTime > Time.UnscaledNow || _checkTime is null) return;

        _checkTime = null;
        Check(_inputField.Text);
    }

    private void OnInputChanged(string name)
    {
        ActionButton.Interactable = false;
        ShowError("");
        ShowSuggestions([]);
        foreach (var requirement in _requirements) requirement.UpdateStatus(UsernameRequirementStatus.Idle);
        _checkTime = name.Length > 0 && IsChanged ? Time.UnscaledNow + INPUT_UPDATE_INTERVAL : null;
    }

    private async void Check(string name)
    {
        foreach (var requirement in _requirements) requirement.UpdateStatus(UsernameRequirementStatus.Loading);
        _signUpService.SetUserName(name);
        var result = await _signUpService.ValidateUsername();
        if (IsDestroyed || _inputField.Text != name) return;

        ActionButton.Interactable = result.IsValid;
        foreach (var requirement in _requirements)
        {
            requirement.UpdateStatus(result.RequirementFailed.TryGetValue(requirement.Type, out var isBroken)
                ? isBroken ? UsernameRequirementStatus.Incorrect : UsernameRequirementStatus.Correct
                : UsernameRequirementStatus.Idle);
        }

        if (result.RequirementFailed.Count == 0) ShowError(result.ReasonPhrase);
        if (!result.RequirementFailed.GetValueOrDefault(RequirementType.UsernameTaken)) return;

        ShowError(_localization.UsernameTaken);
        var names = await _signUpService.GetUsernameSuggestionList(_suggestions.Count);
        if (!IsDestroyed && _inputField.Text == name) ShowSuggestions([.. names.OfType<string>().Where(other => other != name)]);
    }

    private async void Randomize()
    {
        if (await _signUpService.GetNextUsernameSuggestion() is { } name && !IsDestroyed) Take(name);
    }

    /// <summary>The server's own ideas need no check.</summary>
    private void Take(string name)
    {
        _inputField.SetTextWithoutNotify(name);
        OnInputChanged(name);
        _checkTime = null;
        foreach (var requirement in _requirements) requirement.UpdateStatus(UsernameRequirementStatus.Correct);
        ActionButton.Interactable = IsChanged;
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
