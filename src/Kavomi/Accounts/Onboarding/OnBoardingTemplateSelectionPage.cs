using Extensions;
using Modules.Amplitude;
using Modules.InputHandling;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using UIManaging.Common;
using UIManaging.Common.Carousel;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnboardingTemplateSelectionArgs : PageArgs
{
    public override PageId TargetPage => PageId.OnBoardingTemplateSelection;

    public Action? OnSkipButtonClicked { get; init; }
}

/// <summary>Lets a new user begin his first video from a template.</summary>
public sealed class OnBoardingTemplateSelectionPage : GenericPage<OnboardingTemplateSelectionArgs>
{
    private const string SKIP_EXPERIMENT = AmplitudeExperimentConstants.ExperimentKeys.SKIP_ONBOARDING_TEMPLATE_SELECTION;

    [Expected] private CarouselTemplateList _carouselTemplateList = null!;
    [Expected] private Button _levelEditorButton = null!;
    [Expected] private Button _skipButton = null!;
    [Expected] private ContentStates _states = null!;
    [Optional] private int _templatesCount = 10;

    [Inject] private ITemplateService _templateService = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private IInputManager _inputManager = null!;

    private readonly LatestAttempt _loading = new();

    public override PageId Id => PageId.OnBoardingTemplateSelection;

    private bool CanSkip => _amplitudeManager.GetVariantValue(SKIP_EXPERIMENT) == "treatment";

    protected override void OnInit(PageManager pageManager)
    {
        _levelEditorButton.OnClick += OpenLevelEditor;
        _skipButton.OnClick += () => OpenPageArgs.OnSkipButtonClicked?.Invoke();
        _states.RetryRequested += LoadTemplates;
    }

    protected override void OnDisplayStart(OnboardingTemplateSelectionArgs args)
    {
        base.OnDisplayStart(args);
        _inputManager.Enable(true);
        _skipButton.SceneObject.SetActive(CanSkip);
        LoadTemplates();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _loading.Cancel();
        _carouselTemplateList.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    private async void LoadTemplates()
    {
        var token = _loading.Begin();
        _levelEditorButton.Interactable = false;
        _states.Show(ContentState.Loading);
        var result = await _templateService.GetOnBoardingEventTemplates(_templatesCount, skip: 0, token);
        if (token.IsCancellationRequested || IsDestroyed) return;

        var hasTemplates = result is { IsSuccess: true, Models.Length: > 0 };
        _states.Show(hasTemplates ? ContentState.Content : ContentState.Failed);
        _levelEditorButton.Interactable = hasTemplates;
        if (hasTemplates)
            _carouselTemplateList.Initialize(
                new CarouselTemplateListModel([.. result.Models.Select(template => new CarouselTemplateModel(template))]));
    }

    private void OpenLevelEditor()
    {
        var template = _carouselTemplateList.SelectedTemplateInfo;
        _universeManager.SelectUniverse(universe => _scenarioManager.ExecuteNewLevelCreationBasedOnTemplate(
            new CreateNewLevelBasedOnTemplateScenarioArgs { Universe = universe, Template = template }));
    }
}

public sealed class CarouselTemplateModel(TemplateInfo templateInfo) : CarouselItemModel
{
    public TemplateInfo TemplateInfo => templateInfo;
}

public sealed record CarouselTemplateListModel(IReadOnlyList<CarouselTemplateModel> Models) : ICarouselListModel<CarouselTemplateModel>;

public sealed class CarouselTemplateList : CarouselViewBase<CarouselTemplateListModel, CarouselTemplateItem, CarouselTemplateModel>
{
    private int _selectedIndex;

    /// <summary>The one in the middle.</summary>
    public TemplateInfo SelectedTemplateInfo => ContextData!.Models[Math.Min(_selectedIndex, ContextData.Models.Count - 1)].TemplateInfo;

    /// <summary>A tap chooses the template, as a swipe does.</summary>
    protected override void OnItemClicked(int index) => Snap(index);

    protected override void OnScrollerSnapped(int index)
    {
        _selectedIndex = index;
        base.OnScrollerSnapped(index);
    }
}

/// <summary>A template with a film of what can be made from it.</summary>
public sealed class CarouselTemplateItem : BaseContextDataButton<CarouselTemplateModel>
{
    [Expected] private VideoThumbnail _templateThumbnail = null!;
    [Expected] private Label _title = null!;
    [Expected] private Label _description = null!;

    [Inject] private IStorageRavura _ravura = null!;

    protected override void OnInitialized()
    {
        var template = ContextData!.TemplateInfo;
        (_title.Text, _description.Text) = (template.Title ?? "", template.Description ?? "");
        _templateThumbnail.Initialize(new VideoThumbnailModel(_ravura.GetTemplateVideoUrl(template), VideoStills.KeyOf(template)));
    }

    protected override void BeforeCleanup() => _templateThumbnail.CleanUp();

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        ContextData!.OnItemClicked?.Invoke();
    }
}
