using Ravura.Authorization;

namespace Kavomi.Tests;

/// <summary>Who is signed in, as only the client of the backend can tell.</summary>
internal static class SignedInUser
{
    public static UserProfile Create(long id = 0, long? mainCharacterId = null, long groupId = 0)
    {
        var profile = new UserProfile();
        Set(nameof(UserProfile.Id), id);
        Set(nameof(UserProfile.MainCharacterId), mainCharacterId);
        Set(nameof(UserProfile.GroupId), groupId);
        return profile;

        void Set(string property, object? value) => typeof(UserProfile).GetProperty(property)!.SetValue(profile, value);
    }
}
