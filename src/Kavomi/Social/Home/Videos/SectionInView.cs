namespace UIManaging.Pages.Home;

/// <summary>A part of a long page whose list loads, and plays its clips, only while one has scrolled to it.</summary>
public abstract class SectionInView : Component
{
    private static readonly Rect SCREEN = new(0, 0, Screen.WIDTH, Screen.HEIGHT);

    [Expected] private SceneObject _list = null!;

    private bool _isFilled;

    protected abstract void Fill();

    protected override void OnEnabled() => _isFilled = false;

    protected override void OnLateUpdate()
    {
        var isInView = SceneObject.Rect!.GetWorldRect().Overlaps(SCREEN);
        _list.SetActive(isInView);
        if (!isInView || _isFilled) return;

        _isFilled = true;
        Fill();
    }
}
