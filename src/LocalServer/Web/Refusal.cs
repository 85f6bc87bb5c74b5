namespace LocalServer.Web;

/// <summary>A request that is turned down: nothing it began is kept, and the client shows the message.</summary>
public class Refusal(int status, string errorCode, string message) : Exception(message)
{
    public int Status => status;
    public string ErrorCode => errorCode;

    /// <summary>The whole answer, where the client expects a record of its own.</summary>
    public object? Answer { get; init; }

    public static Refusal Invalid(string errorCode, string message) => new(StatusCodes.Status400BadRequest, errorCode, message);

    public static Refusal NotSignedIn() => new(StatusCodes.Status401Unauthorized, "Unauthorized", "Please sign in again.");

    public static Refusal NotAllowed(string message = "You can't do this.") => new(StatusCodes.Status403Forbidden, "Forbidden", message);

    public static Refusal NotFound(string what) => new(StatusCodes.Status404NotFound, "NotFound", $"{what} isn't there any more.");
}
