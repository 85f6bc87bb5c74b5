using Common;
using Ravura.Results;
using UIManaging.Localization;

namespace Modules.Chat;

/// <summary>Why the server has not taken a message, wherever that was sent from.</summary>
public static class MessageRefusal
{
    private const string NOT_MEMBER_ERROR_CODE = "UserNotMember";

    public static bool IsNoLongerMember(Result result) =>
        ServerError.ReadCode(result.ErrorMessage)?.Contains(NOT_MEMBER_ERROR_CODE) == true;

    /// <summary>Somebody who can't be written to any more, or a chat that the user is no longer in: another try can't help.</summary>
    public static bool IsReceiverGone(Result result) =>
        IsNoLongerMember(result) || ServerError.ReadCode(result.ErrorMessage) is "Forbidden" or "NotFound";

    /// <summary>Why a chat doesn't open; null when that is unknown. Nobody can read one that he has left.</summary>
    public static string? ExplainClosed(Result result) =>
        result.IsGone ? Terms.Current.Get("CHAT_NOT_MEMBER_SNACKBAR_MESSAGE") : null;

    /// <summary>For the user; null when the server hasn't said why.</summary>
    public static string? Explain(Result result) => ServerError.ReadCode(result.ErrorMessage) switch
    {
        _ when IsNoLongerMember(result) => Terms.Current.Get("CHAT_NOT_MEMBER_SNACKBAR_MESSAGE"),
        ServerError.MODERATION_FAILED => Terms.Current.Get("CHAT_MESSAGE_REFUSED_SNACKBAR_MESSAGE"),
        ServerError.VIDEO_NOT_FOUND => Terms.Current.Get("VIDEO_GONE_CANNOT_SHARE"),
        "Forbidden" or "NotFound" => Terms.Current.Get("CHAT_RECIPIENT_NOT_REACHABLE_SNACKBAR_MESSAGE"),
        _ => null,
    };
}
