/*
 * Provides the large home page buttons, which share their layout choice and click handling in one
 * base class. A derived button only names its Target, which is worked out anew at each click. A
 * click also locks the button, and it stays locked until it is enabled again.
 */
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Home;

/// <summary>A large button with a tall and a wide look; it takes the one that fits its place.</summary>
public abstract class ResponsiveHomePageButtonBase : ButtonBase
{
    [Expected] private float _heightThreshold;
    [Expected] private SceneObject _verticalVariant = null!;
    [Expected] private SceneObject _horizontalVariant = null!;

    protected abstract PageArgs Target { get; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Undoes the lock set by OnClick, or the button would be dead when the user comes back.
        Interactable = true;
    }

    protected override void OnStarted()
    {
        // The size is read right after this, and without a rebuild it could still be that from
        // before the layout.
        LayoutQueue.RebuildAll();
        var size = SceneObject.Rect!.Size;
        // With a threshold of 400, a place of 600 by 300 gets the wide look, but 600 by 500 gets
        // the tall one although it is wider than high.
        var useHorizontalVariant = size.X > size.Y && size.Y < _heightThreshold;
        Log.Info($"currentHeight: {size.Y}, currentWidth: {size.X}, useHorizontalVariant: {useHorizontalVariant}");
        _horizontalVariant.SetActive(useHorizontalVariant);
        _verticalVariant.SetActive(!useHorizontalVariant);
    }

    protected override void OnClick()
    {
        Manager.MoveNext(Target);
        // Keeps a second tap from opening the page twice.
        Interactable = false;
    }
}

public sealed class ResponsiveCreateVideoButton : ResponsiveHomePageButtonBase
{
    protected override PageArgs Target => new CreatePostPageArgs();
}

/// <summary>Leads to the user's crew, or to the search for one.</summary>
public sealed class ResponsiveCrewButton : ResponsiveHomePageButtonBase
{
    [Inject] private LocalUserDataHolder _dataHolder = null!;

    /// <summary>
    /// A profile that hasn't been loaded counts as having no crew and leads to the search.
    /// </summary>
    protected override PageArgs Target => _dataHolder.UserProfile?.CrewProfile is null ? new CrewSearchPageArgs() : new CrewPageArgs();
}

public sealed class ResponsiveOpenTasksButton : ResponsiveHomePageButtonBase
{
    protected override PageArgs Target => new TasksPageArgs();
}
