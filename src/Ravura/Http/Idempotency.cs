namespace Ravura.Http;

/// <summary>
/// Lets a change be sent again when its answer got lost: both times it carries the same key, and the server acts once. Only for
/// servers that say in their answers that they know the key.
/// </summary>
public static class Idempotency
{
    public const string KEY_HEADER = "Idempotency-Key";

    public const string SUPPORT_HEADER = "X-Accepts-Idempotency-Key";
}
