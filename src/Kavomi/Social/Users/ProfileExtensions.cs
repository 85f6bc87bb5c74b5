using Ravura.Models.ClientServer;
using Ravura.Services.UserProfile;

namespace Extensions;

public static class ProfileExtensions
{
    /// <summary>New accounts can neither send nor get messages for a while.</summary>
    public static bool IsChatLocked(this Profile? profile) => profile?.ChatAvailableAfterTime > DateTime.UtcNow;

    public static GroupShortInfo ToGroupShortInfo(this Profile profile) => new()
    {
        Id = profile.MainGroupId,
        Nickname = profile.NickName,
        MainCharacterId = profile.MainCharacter?.Id,
        MainCharacterFiles = profile.MainCharacter?.Files,
    };
}
