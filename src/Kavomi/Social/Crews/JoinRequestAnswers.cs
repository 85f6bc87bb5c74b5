using Common;
using Engine.Files;

namespace Modules.Crew;

internal enum JoinRequestAnswer
{
    Rejected = -1,
    None = 0,
    Accepted = 1,
}

/// <summary>How the user has answered requests to join the crew, for the notifications that tell of them.</summary>
internal static class JoinRequestAnswers
{
    /// <param name="requestId">0 when the server does not tell; then there is no answer.</param>
    public static JoinRequestAnswer Find(long requestId) =>
        requestId == 0 ? JoinRequestAnswer.None : (JoinRequestAnswer)Preferences.Current.GetInt(KeyOf(requestId));

    public static void Keep(long requestId, JoinRequestAnswer answer) => Preferences.Current.Set(KeyOf(requestId), (int)answer);

    private static string KeyOf(long requestId) => string.Format(Constants.Crew.JOIN_REQUEST_HANDLED_KEY, requestId);
}
