using System.Numerics;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Opens the wardrobe for a new outfit of the edited character, and is dimmed while that is not allowed.</summary>
public sealed class CreateNewOutfitButton : Component
{
    private const float DISABLED_ALPHA = 0.7f;

    [Expected] private Button _button = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private WardrobeSelectionCategoryData _wardrobeSelectionCategoryData = null!;

    [Inject] private BaseEditorPageModel _pageModel = null!;

    public event Action? Clicked;

    public WardrobeSelectionProgressStepType ProgressStepType => _wardrobeSelectionCategoryData.ProgressStepType;

    protected override void OnCreated() => _button.OnClick += OnClicked;

    /// <summary>The answer hangs on every load of the level, and not all of them report their end.</summary>
    protected override void OnUpdate()
    {
        var isAllowed = _pageModel.CanCreateNewOutfitForTargetCharacter();
        if (_button.Enabled == isAllowed) return;

        _button.Enabled = isAllowed;
        _canvasGroup.Alpha = isAllowed ? 1 : DISABLED_ALPHA;
    }

    private void OnClicked()
    {
        Clicked?.Invoke();
        var category = _wardrobeSelectionCategoryData.StartCategory;
        _pageModel.OnCreateNewOutfitClicked(category.CategoryId, category.SubCategoryId);
    }
}

/// <summary>Makes room for the portraits that an event with several characters shows.</summary>
public sealed class CreateNewOutfitButtonPositionControl : Component
{
    [Expected] private Vector2 _upperPosition;
    [Expected] private Vector2 _lowerPosition;

    [Inject] private ILevelManager _levelManager = null!;

    protected override void OnEnabled() =>
        SceneObject.Rect!.AnchoredPosition = _levelManager.TargetEvent?.CharactersCount() >= 2 ? _upperPosition : _lowerPosition;
}
