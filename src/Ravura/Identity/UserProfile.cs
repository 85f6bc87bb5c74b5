/*
 * Keeps the user's details for the rest of the app, which can read but not set them. Take fills
 * them from the decoded token data.
 */
using Ravura.Authorization.Models;

namespace Ravura.Authorization;

/// <summary>The signed-in user, as the access token described them at login.</summary>
public sealed class UserProfile
{
    public long Id { get; internal set; }
    public string? Email { get; internal set; }
    public long GroupId { get; internal set; }
    public bool IsQA { get; internal set; }
    public bool IsEmployee { get; internal set; }
    public bool IsModerator { get; internal set; }
    public bool IsArtist { get; internal set; }
    public bool RegisteredWithAppleId { get; internal set; }
    public long? MainCharacterId { get; internal set; }
    public bool IsOnboardingCompleted { get; internal set; }

    /// <summary>
    /// Overwrites every property, nulls included, so nothing of a former user remains. The object
    /// stays the same, and whoever holds it sees the new values. A field added to UserInfo needs
    /// its own line here.
    /// </summary>
    internal void Take(UserInfo user)
    {
        Id = user.UserId;
        Email = user.Email;
        GroupId = user.PrimaryGroupId;
        IsQA = user.QA;
        IsEmployee = user.Employee;
        IsModerator = user.Moderator;
        IsArtist = user.Artist;
        RegisteredWithAppleId = user.RegisteredWithAppleId;
        MainCharacterId = user.MainCharacterId;
        IsOnboardingCompleted = user.OnboardingCompleted;
    }
}
