namespace Common.Exceptions;

/// <summary>Hears of errors, wherever they were caught.</summary>
public interface IExceptionCatcher
{
    event Action ExceptionCaught;

    /// <summary>For code that handled an exception itself and wants the same reaction as to a logged one.</summary>
    void TryCatchBlockTriggered();
}
