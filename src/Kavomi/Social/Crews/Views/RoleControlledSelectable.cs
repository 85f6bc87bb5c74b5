/*
 * Enables or dims a control by the local user's rank in the crew, and checks again whenever the
 * crew model is updated.
 */
using Modules.Crew;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Pages.Crews.Sidebar;

namespace UIManaging.Pages.Crews;

/// <summary>Locks a control for members below a rank.</summary>
public sealed class RoleControlledSelectable : Component
{
    private const float LOCKED_ALPHA = 0.25f;

    [Expected] private Selectable _selectable = null!;
    [Expected] private CanvasGroup _fadeGroup = null!;
    [Expected] private Role _unlocksAt;

    [Inject] private CrewService _crewService = null!;

    protected override void OnEnabled()
    {
        _crewService.CrewModelUpdated += Refresh;
        // Updates are missed while disabled, so the state is read at once.
        Refresh(null);
    }

    protected override void OnDisabled() => _crewService.CrewModelUpdated -= Refresh;

    /// <summary>
    /// The argument is not used: the rank comes from the service, which is why OnEnabled can pass
    /// null.
    /// </summary>
    private void Refresh(CrewModel? crew)
    {
        _selectable.Interactable = _crewService.LocalUserHasRank(_unlocksAt);
        _fadeGroup.Alpha = _selectable.Interactable ? 1 : LOCKED_ALPHA;
    }
}
