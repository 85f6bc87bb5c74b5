/*
 * Walks a new user through the steps body, make-up and clothes by showing and hiding one shared
 * set of controls. Begin opens the first step, and clicks on the forward and back buttons lead to
 * the others. ShowStep stores the step and redraws the controls from it. A click also switches the
 * category of the editor panel, whereas Begin leaves the panel as it is.
 */
using Common;
using Extensions;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Leads a new user through the editor: body, make-up, clothes.</summary>
public sealed class OnboardingSteps : Component
{
    [Expected] private UmaEditorPanel _umaEditorPanel = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _makeupButton = null!;
    [Expected] private Button _clothesButton = null!;
    [Expected] private SceneObject _saveCharacterOnboardingButton = null!;
    [Expected] private Label _title = null!;
    [Expected] private ListPositionIndicator _dots = null!;

    [Inject] private ClothesCabinet _clothesCabinet = null!;
    [Inject] private UmaEditorCategoriesLocalization _names = null!;

    private OnboardingState _onboardingState;
    private bool _canLeave;

    /// <summary>The user went back from the first step.</summary>
    public event Action? ExitRequested;

    /// <summary>
    /// The values must stay in order and one apart: going back subtracts 1, and the dots take the
    /// value of the last step.
    /// </summary>
    private enum OnboardingState
    {
        None = 0,
        Body = 1,
        Makeup = 2,
        Clothing = 3,
    }

    /// <summary>
    /// Needs a category type with the wanted id in the cabinet, since First throws without one.
    /// </summary>
    private WardrobeCategoryType CategoryType => _clothesCabinet.CategoryTypes.First(type => type.Id == _onboardingState switch
    {
        OnboardingState.Makeup => Constants.Wardrobes.MAKEUP_CATEGORY_TYPE_ID,
        OnboardingState.Clothing => Constants.Wardrobes.CLOTHES_CATEGORY_TYPE_ID,
        _ => Constants.Wardrobes.BODY_CATEGORY_TYPE_ID,
    });

    public void Begin(bool canLeave)
    {
        _canLeave = canLeave;
        ShowStep(OnboardingState.Body);
    }

    protected override void OnCreated()
    {
        _makeupButton.OnClick += () => SwitchToOnboardingState(OnboardingState.Makeup);
        _clothesButton.OnClick += () => SwitchToOnboardingState(OnboardingState.Clothing);
        _backButton.OnClick += OnBackButtonClick;
    }

    private void OnBackButtonClick()
    {
        // Clothing (3) goes back to Makeup (2) and Makeup to Body (1); from Body there is no
        // earlier step, so the owner is asked to leave.
        if (_onboardingState > OnboardingState.Body) SwitchToOnboardingState(_onboardingState - 1);
        else ExitRequested?.Invoke();
    }

    private void SwitchToOnboardingState(OnboardingState state)
    {
        ShowStep(state);
        _umaEditorPanel.SwitchCategoryType(CategoryType);
    }

    private void ShowStep(OnboardingState state)
    {
        // Stored first, because CategoryType, which gives the title below, reads this field.
        _onboardingState = state;
        _backButton.SetActive(_canLeave || state != OnboardingState.Body);
        _makeupButton.SetActive(state == OnboardingState.Body);
        _clothesButton.SetActive(state == OnboardingState.Makeup);
        _saveCharacterOnboardingButton.SetActive(state == OnboardingState.Clothing);
        _title.Text = _names.GetLocalized(CategoryType.Name);
        // The step is passed counted from zero: Makeup gives 2 - 1 = 1, beside 3 from Clothing.
        _dots.Refresh((int)OnboardingState.Clothing, state - OnboardingState.Body);
    }
}
