using Ravura.Results;

namespace Ravura.Services.UserProfile;

/// <summary>Answers with one profile.</summary>
public sealed class ProfileResult<T> : Result
{
    public readonly T Profile = default!;

    public ProfileResult(T profile) : base(false) => Profile = profile;

    public ProfileResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    private ProfileResult(bool isCanceled) : base(isCanceled)
    {
    }

    public static ProfileResult<T> CanceledInstance() => new(isCanceled: true);
}

/// <summary>Answers with a list of profiles.</summary>
public sealed class ProfilesResult<T> : Result
{
    public readonly T[] Profiles = null!;

    public ProfilesResult(T[] profiles) : base(false) => Profiles = profiles;

    public ProfilesResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    private ProfilesResult(bool isCanceled) : base(isCanceled)
    {
    }

    internal static ProfilesResult<T> CanceledInstance() => new(isCanceled: true);
}
