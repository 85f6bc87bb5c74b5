namespace Common.UndoRedo;

/// <summary>An edit that can be applied, taken back and applied again.</summary>
public abstract class UserCommand : IDisposable
{
    public event Action<UserCommand>? CommandExecuted;

    public event Action<UserCommand>? CommandCanceled;

    /// <summary>Whether the latest run came about. Some take a while.</summary>
    public Task<bool> Outcome { get; protected set; } = Task.FromResult(true);

    public virtual void CancelCommand() => RaiseCommandCanceled();

    public virtual void ExecuteCommand() => RaiseCommandExecuted();

    public virtual void Dispose()
    {
        CommandExecuted = null;
        CommandCanceled = null;
        GC.SuppressFinalize(this);
    }

    protected void RaiseCommandExecuted() => CommandExecuted?.Invoke(this);

    protected void RaiseCommandCanceled() => CommandCanceled?.Invoke(this);
}
