using System.Reflection;
using Ravura.Results;

namespace Ravura;

/// <summary>
/// Makes the error and the cancelled form of a result whose type only the caller knows. Every result has a constructor that
/// takes its error text, and many have one that takes whether they were cancelled.
/// </summary>
internal static class ResultForms
{
    public static TResult Error<TResult>(string message) where TResult : Result
    {
        Result? result = typeof(TResult) == typeof(Result) ? new ErrorResult(message)
            : typeof(TResult) == typeof(FileUpdateResult) ? new FailUpdateResult(message)
            : Make(typeof(TResult), "error", message);
        return (TResult)(result ?? throw new InvalidOperationException($"{typeof(TResult).Name} has no error form"));
    }

    public static TResult Cancelled<TResult>() where TResult : Result
    {
        Result? result = typeof(TResult) == typeof(Result) ? new CanceledResult()
            : typeof(TResult) == typeof(FileUpdateResult) ? new CanceledFileUpdateResult()
            : Make(typeof(TResult), "cancel", true);
        if (result is not null) return (TResult)result;

        var cancelled = Error<TResult>("The request was cancelled");
        cancelled.MarkAsCancelled();
        return cancelled;
    }

    private static Result? Make(Type type, string parameterName, object value)
    {
        foreach (var constructor in type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            var parameters = constructor.GetParameters();
            var place = Array.FindIndex(parameters, parameter =>
                parameter.ParameterType == value.GetType() && parameter.Name!.Contains(parameterName, StringComparison.OrdinalIgnoreCase));
            if (place < 0) continue;

            var arguments = new object?[parameters.Length];
            arguments[place] = value;
            return (Result)constructor.Invoke(arguments);
        }
        return null;
    }
}
