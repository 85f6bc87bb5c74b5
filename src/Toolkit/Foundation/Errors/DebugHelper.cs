namespace Common.Exceptions;

/// <summary>Logs faults that developers must see and users must not.</summary>
public static class DebugHelper
{
    public static void LogSilentError(string message) => Log.Error(SilentErrorsHelper.BuildSilentErrorMessage(message));

    public static void LogSilentError(int jiraTicketNumber, string message) =>
        Log.Error(SilentErrorsHelper.BuildSilentErrorMessage(jiraTicketNumber, message));
}
