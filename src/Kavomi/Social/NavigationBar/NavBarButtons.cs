/*
 * Gives each button of the bar its destination. The base class hooks OnButtonClicked to the
 * button's click when the component is created, and the subclasses answer by handing PageManager
 * new args, whose type decides the page.
 */
using Navigation.Args;
using Navigation.Core;

namespace Navigation.Bar;

/// <summary>Leads to one of the main pages.</summary>
public abstract class NavBarButtonBase : Component
{
    [Expected] private Button _button = null!;

    [Inject] protected PageManager PageManager { get; private set; } = null!;

    protected abstract void OnButtonClicked();

    protected override void OnCreated() => _button.OnClick += OnButtonClicked;
}

public sealed class NavBarCreateButton : NavBarButtonBase
{
    protected override void OnButtonClicked() => PageManager.MoveNext(new CreatePostPageArgs());
}

public sealed class NavBarStyleButton : NavBarButtonBase
{
    protected override void OnButtonClicked() => PageManager.MoveNext(new HomePageArgs());
}

public sealed class NavBarInboxButton : NavBarButtonBase
{
    protected override void OnButtonClicked()
    {
        // A tap during a page change is dropped, so that no second move starts on top of it.
        if (!PageManager.IsChangingPage) PageManager.MoveNext(new InboxPageArgs());
    }
}

public sealed class NavBarProfileButton : NavBarButtonBase
{
    protected override void OnButtonClicked() => PageManager.MoveNext(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
}
