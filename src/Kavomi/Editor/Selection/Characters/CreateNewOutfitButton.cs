using System.Collections;
using System.Numerics;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Opens the wardrobe for a new outfit of the edited character; it is dimmed while that is not allowed, and a tap says why.</summary>
public sealed class CreateNewOutfitButton : Component
{
    private const float DISABLED_ALPHA = 0.7f;
    private const double PATIENCE_SECONDS = 3;

    [Expected] private Button _button = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private WardrobeSelectionCategoryData _wardrobeSelectionCategoryData = null!;

    [Inject] private BaseEditorPageModel _pageModel = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    private Routine? _opening;

    public event Action? Clicked;

    public WardrobeSelectionProgressStepType ProgressStepType => _wardrobeSelectionCategoryData.ProgressStepType;

    /// <summary>The answer hangs on every load of the level, and not all of them report their end.</summary>
    private bool IsAllowed => _pageModel.CanCreateNewOutfitForTargetCharacter();

    protected override void OnCreated() => _button.OnClick += OnClicked;

    protected override void OnUpdate() => _canvasGroup.Alpha = IsAllowed ? 1 : DISABLED_ALPHA;

    /// <summary>Something small may just be loading; the user has tapped once all the same.</summary>
    private void OnClicked()
    {
        StopRoutine(_opening);
        if (IsAllowed) Open();
        else if (_pageModel.CanChangeOutfitForTargetCharacter(out var reason)) _opening = StartRoutine(OpenWhenAllowed());
        else if (reason.Length > 0) _popupManagerHelper.ShowInformationMessage(reason);
    }

    private IEnumerator OpenWhenAllowed()
    {
        var deadline = Time.UnscaledNow + PATIENCE_SECONDS;
        yield return Wait.Until(() => IsAllowed || Time.UnscaledNow > deadline);
        if (IsAllowed) Open();
    }

    private void Open()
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

    [Inject] private ILevelEditor _levelManager = null!;

    protected override void OnEnabled() =>
        SceneObject.Rect!.AnchoredPosition = _levelManager.TargetEvent?.CharactersCount() >= 2 ? _upperPosition : _lowerPosition;
}
