using System.Collections;

namespace AppStart;

/// <summary>Comes up when a start lasts longer than anybody likes to wait, and lets the user begin anew.</summary>
public sealed class SlowStartNotice : Component
{
    private const float PATIENCE_SECONDS = 5f;

    [Expected] private SceneObject _notice = null!;
    [Expected] private Button _retryButton = null!;

    protected override void OnCreated() => _retryButton.OnClick += AppEntryPoint.Restart;

    protected override void OnEnabled()
    {
        _notice.SetActive(false);
        StartRoutine(AppearLater());
    }

    private IEnumerator AppearLater()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        _notice.SetActive(true);
    }
}
