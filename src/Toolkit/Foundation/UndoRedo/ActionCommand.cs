namespace Common.UndoRedo;

/// <summary>An edit that is fully described by the value before it and the value after it.</summary>
public class ActionCommand<T, U>(T startValue, T finalValue, Action<T, U?>? action) : UserCommand
{
    public T StartValue { get; } = startValue;

    public T FinalValue { get; } = finalValue;

    protected Action<T, U?>? Action { get; private set; } = action;

    public override void CancelCommand()
    {
        InvokeAction(StartValue);
        base.CancelCommand();
    }

    public override void ExecuteCommand()
    {
        InvokeAction(FinalValue);
        base.ExecuteCommand();
    }

    public override void Dispose()
    {
        base.Dispose();
        Action = null;
    }

    protected virtual void InvokeAction(T value) => Action?.Invoke(value, default);
}
