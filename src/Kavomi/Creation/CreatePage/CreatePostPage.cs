using Modules.Amplitude;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.Tasks;

/// <summary>The ways to begin a post: an empty stage, a file, or a template of the gallery.</summary>
public sealed class CreatePostPage : GenericPage<CreatePostPageArgs>
{
    [Expected] private SearchPanelView _searchBar = null!;
    [Expected] private TemplatesGrid _templatesGrid = null!;
    [Expected] private UploadGalleryButton _uploadGalleryVideoButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;

    public override PageId Id => PageId.CreatePost;

    public void GoBack() => Manager.MoveBack();

    protected override void OnInit(PageManager pageManager)
    {
        _searchBar.InputCompleted += ShowTemplates;
        _searchBar.InputCleared += () => ShowTemplates("");
        _uploadGalleryVideoButton.VideoSelected += video => _scenarioManager.ExecuteNonLevelVideoCreationScenario(video);
    }

    protected override void OnDisplayStart(CreatePostPageArgs args)
    {
        base.OnDisplayStart(args);
        if (args.Backed && _templatesGrid.IsInitialized) return;

        _searchBar.ClearWithoutNotify();
        ShowTemplates("");
    }

    /// <summary>Each search has its own loader, so that a late answer cannot overtake a newer one.</summary>
    private void ShowTemplates(string nameFilter) =>
        _templatesGrid.Initialize(new TemplatesLoader(_ravura, _amplitudeManager.MlExperimentVariantsHeader?.ToDictionary(), nameFilter));
}

public sealed class CreatePostPageButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveNext(new CreatePostPageArgs());
}
