namespace Common;

/// <summary>Calls back before the first frame in which a container is shown, and never when it is destroyed before that.</summary>
public sealed class StartAwaiterHelper
{
    public void AwaitStart(Action? onStart, Transform container) =>
        new SceneObject(nameof(StartAwaiter), container).AddComponent<StartAwaiter>().OnStart += onStart;
}

public sealed class StartAwaiter : Component
{
    public event Action? OnStart;

    protected override void OnStarted()
    {
        SceneObject.Destroy();
        OnStart?.Invoke();
    }
}
