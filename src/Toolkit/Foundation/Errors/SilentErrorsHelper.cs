namespace Common.Exceptions;

public static class ErrorConstants
{
    /// <summary>Errors that begin with this go to analytics only; the user is not disturbed.</summary>
    public const string IGNORED_MESSAGE_PREFIX = "KAVOMI_SILENT_EXC";

    public const string LOW_DISK_SPACE_ERROR_MESSAGE = "Please free up the disk on your device";
}

/// <summary>Builds the texts of errors that developers must see and users must not.</summary>
public static class SilentErrorsHelper
{
    public static string BuildSilentErrorMessage(string message) => $"{ErrorConstants.IGNORED_MESSAGE_PREFIX}:{message}";

    /// <summary>Names the ticket under which the fault is followed.</summary>
    public static string BuildSilentErrorMessage(int jiraTicketNumber, string message) =>
        string.Format("{0}:KAVO-{1}:{2}", ErrorConstants.IGNORED_MESSAGE_PREFIX, jiraTicketNumber, message);
}

/// <summary>An exception that goes to analytics without disturbing the user.</summary>
public class SilentException : Exception
{
    public SilentException(string message) : base(SilentErrorsHelper.BuildSilentErrorMessage(message))
    {
    }

    public SilentException(int jiraTicketNumber, string message)
        : base(SilentErrorsHelper.BuildSilentErrorMessage(jiraTicketNumber, message))
    {
    }
}
