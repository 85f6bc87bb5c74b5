namespace Engine;

/// <summary>A scene on its way in. Routines can wait for it, tasks await <see cref="Completion"/>.</summary>
public sealed class SceneLoad : Wait
{
    private readonly TaskCompletionSource<Scene> _completion = new();

    internal SceneLoad(Scene scene)
    {
        Scene = scene;
    }

    public Scene Scene { get; }

    /// <summary>While false the scene waits, ready but asleep.</summary>
    public bool AllowActivation { get; set; } = true;

    /// <summary>0.9 when only the activation is missing, 1 when done.</summary>
    public float Progress { get; internal set; }

    public override bool IsOver => _completion.Task.IsCompleted;

    public Task<Scene> Completion => _completion.Task;

    internal bool IsAbandoned { get; set; }

    internal void Finish()
    {
        Progress = 1f;
        _completion.TrySetResult(Scene);
    }

    internal void Fail(Exception exception) => _completion.TrySetException(exception);
}
