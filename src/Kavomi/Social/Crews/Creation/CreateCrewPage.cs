/*
 * Collects the answers for a new crew over a row of steps and then has CrewService found it.
 * ShowStep enters a step, and the next button runs GoOn, which checks the answer and either shows
 * the problem, goes one step on or, at the last step, calls CreateCrew. Answers are kept in the
 * widgets and in the model of the page arguments, so going back loses none. GoOn, LoadLanguages
 * and CreateCrew wait for the server, and afterwards test whether the user is still where the
 * request began.
 */
using Common;
using Extensions;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;

namespace UIManaging.Pages.Crews;

/// <summary>Founds a crew, one question at a time.</summary>
public sealed class CreateCrewPage : GenericPage<CrewCreatePageArgs>
{
    /// <summary>
    /// Compared with the trimmed text: " a " counts as 1 and keeps the next button off, "ab" is
    /// enough.
    /// </summary>
    private const int MIN_CREW_NAME_LENGTH = 2;
    private const int MAX_INVITED = 100;

    /// <summary>
    /// Matched with _steps by position: the panel at index 2 is shown for the step at index 2. A
    /// step that is added or moved needs the same change here.
    /// </summary>
    [Expected] private List<SceneObject> _creationStepPanels = [];
    [Expected] private Label _stepCounter = null!;
    [Expected] private Label _headerText = null!;
    [Expected] private Label _errorText = null!;
    [Expected] private InputField _crewNameInput = null!;
    [Expected] private InputField _crewDescriptionInput = null!;
    [Expected] private LanguageCloudView _languageCloud = null!;
    [Expected] private CrewPrivacyView _privacy = null!;
    [Expected] private FileUploadWidget _fileUpload = null!;
    [Expected] private SceneObject _uploadedFilePreview = null!;
    [Expected] private UserSelectionWidget _invitedUsersSelectionWidget = null!;
    [Expected] private ProgressButton _nextButton = null!;
    [Expected] private Label _nextButtonText = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    /// <summary>Of the answer to the current step; who goes back or writes another no longer waits for it.</summary>
    private readonly LatestAttempt _check = new();

    private readonly DelayedRetry _languagesRetry;

    private CreateCrewStep[] _steps = [];
    private int _currentStep;

    public CreateCrewPage() => _languagesRetry = new DelayedRetry(this, LoadLanguages);

    public override PageId Id => PageId.CrewCreate;

    /// <summary>
    /// The model belongs to the page arguments, so language and files chosen earlier are still
    /// there when the page is displayed again with the same ones.
    /// </summary>
    private SaveCrewModel Crew => OpenPageArgs.SaveCrewModel;

    private bool IsLastStep => _currentStep == _steps.Length - 1;

    public void OnNextButton() => _nextButton.Run(GoOn);

    /// <summary>While the crew is being founded no answer can be changed, but nobody has to wait for it here.</summary>
    public void OnBackButton()
    {
        // Leaves the page from the first step at any time, and from the last one while the crew is
        // being founded. In all other cases it goes one step back, and ShowStep drops a check that
        // is still running.
        if (_currentStep == 0 || IsLastStep && _nextButton.IsWorking) Manager.MoveBack();
        else ShowStep(_currentStep - 1);
    }

    protected override void OnInit(PageManager pageManager)
    {
        _crewNameInput.OnValueChanged += _ =>
        {
            // An answer still on its way would be about the old name, and must not lead on with
            // the new one.
            DropCheck();
            UpdateNextButton();
        };
        // The button needs no update here, since the description step has no IsAnswered and may be
        // left empty.
        _crewDescriptionInput.OnValueChanged += _ => DropCheck();
        _languageCloud.LanguageSelected += id =>
        {
            Crew.LanguageId = id;
            UpdateNextButton();
        };
        // The button stays busy until the conversion ends in success or error; both ways lead to
        // EndConversion.
        _fileUpload.MediaConversionStarted += () => _nextButton.IsBusy = true;
        _fileUpload.OnPhotoConversionSuccess += OnPhotoConverted;
        _fileUpload.OnMediaConversionError += EndConversion;
    }

    protected override void OnDisplayStart(CrewCreatePageArgs args)
    {
        _steps =
        [
            new(_texts.StepName, _crewNameInput.Select, () => _crewNameInput.Text.Trim().Length >= MIN_CREW_NAME_LENGTH, CheckName),
            new(_texts.StepDescription, _crewDescriptionInput.Select, FindProblem: () => ModerateText(_crewDescriptionInput.Text)),
            new(_texts.StepLanguage, LoadLanguages, () => Crew.LanguageId is not null),
            new(_texts.StepPrivacy),
            new(_texts.StepPhoto, IsAnswered: () => Crew.Files.Count > 0),
            new(_texts.StepInvite, ShowFriends),
        ];
        base.OnDisplayStart(args);
        // A language already chosen in these arguments wins over the one selected in the cloud.
        Crew.LanguageId ??= _languageCloud.Selected;
        _privacy.Show(isPublic: true);
        _uploadedFilePreview.SetActive(Crew.Files.Count > 0);
        // Clears the choice of an earlier visit; ShowFriends sets the widget up again when its
        // step is reached.
        _invitedUsersSelectionWidget.CleanUp();
        ShowStep(0);
    }

    private void ShowStep(int index)
    {
        // Comes first, so that a check begun in the step being left cannot move the user on from
        // the new one. The language retry is stopped for the same reason: it belongs to its own
        // step.
        DropCheck();
        _languagesRetry.Reset();
        _currentStep = index;
        _nextButton.IsBusy = false; // a photo that was left on its way never reports its end
        foreach (var (place, panel) in _creationStepPanels.Index()) panel.SetActive(place == index);
        _stepCounter.Text = string.Format(Terms.Current.Get("PROGRESS_FORMAT"), index + 1, _steps.Length);
        _headerText.Text = _steps[index].Header;
        _nextButtonText.Text = IsLastStep ? _texts.CreateButton : _texts.ContinueButton;
        _errorText.ShowIfAny(null);
        _steps[index].OnStart?.Invoke();
        UpdateNextButton();
    }

    private async Task GoOn()
    {
        // Two guards for the wait: the token is cancelled when the user types or changes the step,
        // and the arguments tell whether the page is still showing for the same visit.
        var (args, token) = (OpenPageArgs, _check.Begin());
        var problem = _steps[_currentStep].FindProblem is { } findProblem ? await findProblem() : null;
        if (token.IsCancellationRequested || !IsShowing(args)) return;

        if (problem is not null)
        {
            _errorText.ShowIfAny(problem);
            _steps[_currentStep].OnStart?.Invoke(); // puts the cursor back
        }
        else if (IsLastStep) await CreateCrew();
        else ShowStep(_currentStep + 1);
    }

    private void DropCheck()
    {
        _check.Cancel();
        _nextButton.ForgetWork();
    }

    private void UpdateNextButton() => _nextButton.Interactable = _steps[_currentStep].IsAnswered?.Invoke() ?? true;

    private async Task<string?> CheckName()
    {
        // Stored before the checks, so that the name which is checked is also the one the crew
        // gets. A later edit reaches the model only through this method, and so is checked as
        // well.
        Crew.Name = _crewNameInput.Text.Trim();
        // Moderation comes first; a refused name is not looked up among the crews.
        if (await ModerateText(Crew.Name) is { } problem) return problem;

        var result = await _ravura.ValidateCrewName(Crew.Name);
        if (!result.IsSuccess) return ServerError.ReadMessage(result.ErrorMessage) ?? _texts.RequestFailedSnackbarMessage;
        return result.Model.IsValid ? null : _texts.CrewNameIsAlreadyTakenSnackbarMessage;
    }

    private async Task<string?> ModerateText(string text)
    {
        // Empty text passes without a request, which is what makes the description optional.
        if (text.Length == 0) return null;

        var result = await _ravura.ModerateTextContent(text);
        if (!result.IsSuccess) return _texts.RequestFailedSnackbarMessage;
        return result.PassedModeration ? null : _texts.TextRefused;
    }

    private async void LoadLanguages()
    {
        // The user may have moved to another step during the wait; its error text must then be
        // left alone and no retry planned.
        var step = _currentStep;
        var languages = await _crewService.GetCrewLanguages();
        if (IsDestroyed || _currentStep != step) return;

        _errorText.ShowIfAny(languages is null ? _texts.RequestFailedSnackbarMessage : null);
        if (languages is null) _languagesRetry.Schedule();
        else _languageCloud.Initialize(new LanguageCloudModel(languages, Crew.LanguageId));
    }

    private void ShowFriends()
    {
        // On coming back to this step the widget is already set up, and the friends picked before
        // stay selected.
        if (!_invitedUsersSelectionWidget.IsInitialized)
            _invitedUsersSelectionWidget.Initialize(new UserSelectionPanelModel(MAX_INVITED, null, UsersFilter.Friends));
    }

    private void OnPhotoConverted(PhotoFullInfo photo)
    {
        if (photo.Files.Count > 0) Crew.Files = photo.Files;
        _uploadedFilePreview.SetActive(true);
        EndConversion(null);
    }

    /// <summary>
    /// A successful conversion passes null, which also clears the error of an earlier attempt.
    /// </summary>
    private void EndConversion(string? problem)
    {
        if (IsDestroyed) return;

        _nextButton.IsBusy = false;
        _errorText.ShowIfAny(problem);
        // The photo step counts as answered once Crew.Files holds a file, so the button has to be
        // looked at again.
        UpdateNextButton();
    }

    private async Task CreateCrew()
    {
        // Both are taken before the wait, because OpenPageArgs may differ after it. Description
        // and privacy enter the model only here, while name, language and files were stored on the
        // way.
        var (args, crew) = (OpenPageArgs, Crew);
        (crew.Description, crew.IsPublic) = (_crewDescriptionInput.Text, _privacy.IsPublic);
        long[] invited = [.. _invitedUsersSelectionWidget.SelectedUsers.Select(user => user.ShortProfile.Id)];
        // True leads to the new crew and false to the home page; null leaves the user on this
        // step.
        var isFounded = await _crewService.Found(crew, invited, isAwaited: () => IsShowing(args));
        if (IsDestroyed || isFounded is null) return;

        // Done even when the user has left the page, so that the next crew does not start with the
        // texts of this one.
        if (isFounded is true) (_crewNameInput.Text, _crewDescriptionInput.Text) = ("", "");
        // Who has left and come back in would go on with a second crew, which nobody can have.
        if (isFounded is true && IsDisplayed) Manager.MoveNext(new CrewPageArgs(), savePrevPageToHistory: false);
        else if (IsShowing(args)) Manager.MoveNext(new HomePageArgs(), savePrevPageToHistory: false);
    }

    /// <summary>
    /// OnStart runs on entering the step and again after a problem. Without IsAnswered the next
    /// button is enabled at once, and without FindProblem the step is left unchecked. FindProblem
    /// gives the text to show, or null when all is well.
    /// </summary>
    private sealed record CreateCrewStep(
        string Header, Action? OnStart = null, Func<bool>? IsAnswered = null, Func<Task<string?>>? FindProblem = null);
}
