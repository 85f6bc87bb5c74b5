/*
 * Carries the outcome of two chat operations, making a chat and loading a message's pictures, in
 * results that are built only through static factories. Each factory picks the base constructor
 * that fixes the state: the flag for success or cancelled, the message for an error. Read the
 * state before the payload, since CreatedChatId is 0 without a success.
 */
using Engine;

namespace Ravura.Results;

/// <summary>Answers with the id of a new chat.</summary>
public sealed class ChatCreationResult : Result
{
    private ChatCreationResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private ChatCreationResult(string? error, int? statusCode) : base(error, statusCode)
    {
    }

    public long CreatedChatId { get; private init; }

    public static ChatCreationResult Success(long createdChatId) => new(isRequestCanceled: false) { CreatedChatId = createdChatId };

    public static ChatCreationResult Error(string? error, int? statusCode = null) => new(error, statusCode);

    public static ChatCreationResult Cancelled() => new(isRequestCanceled: true);

    public static ChatCreationResult Result(Result<long> baseResult)
    {
        // An error whose login has ended has IsError false and IsRequestCanceled true, so it skips
        // this line and comes out as cancelled, without its message.
        if (baseResult.IsError) return Error(baseResult.ErrorMessage, baseResult.HttpStatusCode);

        return baseResult.IsRequestCanceled ? Cancelled() : Success(baseResult.Model);
    }
}

/// <summary>Answers with the pictures of a chat message; after an error, with those loaded before it.</summary>
public sealed class ChatMessageFilesResult : Result
{
    private ChatMessageFilesResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private ChatMessageFilesResult(string? error) : base(error)
    {
    }

    /// <summary>
    /// Stays an empty list when cancelled, so a caller can loop over it without a null check.
    /// </summary>
    public IReadOnlyList<Texture> Images { get; private init; } = [];

    public static ChatMessageFilesResult Success(IReadOnlyList<Texture> images) => new(isRequestCanceled: false) { Images = images };

    public static ChatMessageFilesResult Error(string? error, IReadOnlyList<Texture> images) => new(error) { Images = images };

    public static ChatMessageFilesResult Cancelled() => new(isRequestCanceled: true);
}
