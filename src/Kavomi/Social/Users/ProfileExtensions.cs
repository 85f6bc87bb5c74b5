using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Services.UserProfile;

namespace Extensions;

public static class ProfileExtensions
{
    /// <summary>New accounts can neither send nor get messages for a while.</summary>
    public static bool IsChatLocked(this Profile? profile) => profile.GetTimeUntilChat() > TimeSpan.Zero;

    /// <summary>Zero for whoever may write already.</summary>
    public static TimeSpan GetTimeUntilChat(this Profile? profile)
    {
        var rest = profile?.ChatAvailableAfterTime - Time.UtcNow;
        return rest > TimeSpan.Zero ? rest.Value : TimeSpan.Zero;
    }

    public static GroupShortInfo ToGroupShortInfo(this Profile profile) => new()
    {
        Id = profile.MainGroupId,
        Nickname = profile.NickName,
        MainCharacterId = profile.MainCharacter?.Id,
        MainCharacterFiles = profile.MainCharacter?.Files,
    };

    /// <summary>As much of a profile as the short record tells; its counts are unknown.</summary>
    public static Profile ToProfile(this GroupShortInfo user) => new()
    {
        MainGroupId = user.Id,
        NickName = user.Nickname,
        MainCharacter = new CharacterInfo { Id = user.MainCharacterId ?? 0, Files = user.MainCharacterFiles },
        KPI = null,
    };
}
