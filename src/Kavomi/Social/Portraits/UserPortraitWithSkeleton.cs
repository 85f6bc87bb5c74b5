namespace UIManaging.Common.Portraits;

/// <summary>A portrait that shimmers until its picture is shown.</summary>
public sealed class UserPortraitWithSkeleton : UserPortrait
{
    [Expected] private SceneObject _skeleton = null!;

    protected override void OnActivated() => _skeleton.SetActive(true);

    protected override void OnShowContent()
    {
        base.OnShowContent();
        _skeleton.SetActive(false);
    }
}
