/*
 * Shows and hides itself together with the blinking of the ring above it, and deletes the last
 * take when clicked or when DeleteEvent is called from outside.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The second step of deleting the last take; while it shows, that take blinks on the duration ring.</summary>
public sealed class DeleteLastEventButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private ILevelEditor _levelManager = null!;

    /// <summary>
    /// Looked up at each use, inactive parents included; without a ring above, the animation is
    /// skipped.
    /// </summary>
    private LevelDurationProgressUI? DurationRing => GetComponentInParent<LevelDurationProgressUI>(includeInactive: true);

    public void Show()
    {
        SceneObject.SetActive(true);
        DurationRing?.PlayDeleteLastEventAnimation();
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        DurationRing?.StopDeleteLastEventAnimation();
    }

    public async void DeleteEvent()
    {
        // Checked here too, because a direct call, as from the keyboard, does not pass through the
        // button's Interactable.
        if (!_levelManager.IsDeletingEvent && !_levelManager.IsLevelEmpty) await _levelManager.DeleteLastEvent();
    }

    protected override void OnCreated() => _button.OnClick += DeleteEvent;

    protected override void OnUpdate() => _button.Interactable = !_levelManager.IsDeletingEvent;
}
