/*
 * Opens the profile of whichever user was last given to Init, which only stores the values for the
 * next click, so a reused button needs another Init.
 */
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Common;

/// <summary>Leads to the profile of the user who is shown beside it.</summary>
public sealed class UserProfileButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private PageManager _pageManager = null!;

    private long _groupId;
    private string _nickname = "";

    public void Init(long groupId, string nickname) => (_groupId, _nickname) = (groupId, nickname);

    protected override void OnCreated() => _button.OnClick += OpenProfile;

    private void OpenProfile()
    {
        // A click during a page change is dropped, not queued.
        if (!_pageManager.IsChangingPage) _pageManager.MoveNext(new UserProfileArgs(_groupId, _nickname));
    }
}
