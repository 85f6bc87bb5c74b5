#nullable disable
using Ravura.Models.ClientServer.Assets;

namespace Ravura.Services.UserProfile;

/// <summary>What the user changes of the own profile; what is null stays as it was.</summary>
public class UpdateProfileRequest(
    long? mainCharacterId, string nickname, long? gender, long? countryId, CharacterAccess? characterAccess, string bio,
    Dictionary<string, string> bioLinks)
{
    public readonly long? MainCharacterId = mainCharacterId;
    public readonly string Nickname = nickname;
    public readonly long? Gender = gender;
    public readonly long? CountryId = countryId;
    public readonly CharacterAccess? CharacterAccess = characterAccess;
    public string Bio { get; set; } = bio;
    public Dictionary<string, string> BioLinks { get; set; } = bioLinks;

    /// <summary>The universe of the main character.</summary>
    public long UniverseId { get; set; }
}
