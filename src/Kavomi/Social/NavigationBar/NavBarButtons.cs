using Navigation.Args;
using Navigation.Core;

namespace Navigation.Bar;

/// <summary>Leads to one of the main pages, and is left out while there is no such page.</summary>
public abstract class NavBarButtonBase : Component
{
    [Expected] private Button _button = null!;

    [Inject] protected PageManager PageManager { get; private set; } = null!;

    public abstract PageId Target { get; }

    protected abstract void OnButtonClicked();

    protected override void OnCreated()
    {
        _button.OnClick += OnButtonClicked;
        SceneObject.SetActive(PageManager.HasPage(Target));
    }
}

public sealed class NavBarCreateButton : NavBarButtonBase
{
    public override PageId Target => PageId.CreatePost;

    protected override void OnButtonClicked() => PageManager.MoveNext(new CreatePostPageArgs());
}

public sealed class NavBarStyleButton : NavBarButtonBase
{
    public override PageId Target => PageId.HomePage;

    protected override void OnButtonClicked() => PageManager.MoveNext(new HomePageArgs());
}

public sealed class NavBarInboxButton : NavBarButtonBase
{
    public override PageId Target => PageId.Inbox;

    protected override void OnButtonClicked()
    {
        if (!PageManager.IsChangingPage) PageManager.MoveNext(new InboxPageArgs());
    }
}

public sealed class NavBarProfileButton : NavBarButtonBase
{
    public override PageId Target => PageId.UserProfile;

    protected override void OnButtonClicked() => PageManager.MoveNext(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
}
