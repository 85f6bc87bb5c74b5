/*
 * Turns a list of portrait models into views through a view spawner, cut to a configured length,
 * and removes them again on cleanup.
 */
namespace UIManaging.Common.Portraits;

/// <summary>A row of portraits.</summary>
public sealed class UserPortraitViewSpawner : BaseContextPanel<IReadOnlyList<UserPortraitModel>>
{
    /// <summary>
    /// Only this value lifts the limit: 0 makes Take yield nothing.
    /// </summary>
    private const int NO_LIMIT = -1;

    [Expected] private ViewSpawner _viewSpawner = null!;
    [Optional] private int _maxVisibleItems = NO_LIMIT;

    protected override bool IsReinitializable => true;

    protected override void OnInitialized() =>
        _viewSpawner.Spawn<UserPortraitModel, UserPortraitView>(
            _maxVisibleItems == NO_LIMIT ? ContextData! : ContextData!.Take(_maxVisibleItems));

    protected override void BeforeCleanUp() => _viewSpawner.CleanUp<UserPortraitModel, UserPortraitView>();
}
