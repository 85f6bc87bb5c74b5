using Ravura.Models.ClientServer.Assets;

namespace LocalServer.People;

/// <summary>A user as others see them; the backend calls this a group.</summary>
public class Person
{
    public long Id { get; set; }
    public string Nickname { get; set; } = "";
    public string InvitationCode { get; set; } = "";
    public Guid InvitationGuid { get; set; }
    public string Bio { get; set; } = "";
    public Dictionary<string, string> BioLinks { get; set; } = [];
    public long? GenderId { get; set; }
    public long? CountryId { get; set; }

    /// <summary>The chosen character of each universe.</summary>
    public Dictionary<long, long> MainCharacters { get; set; } = [];
    public long? MainCharacterId { get; set; }
    public CharacterAccess CharacterAccess { get; set; }
    public bool IsStarCreator { get; set; }
    public bool IsOnboardingCompleted { get; set; }
    public bool HasChosenNickname { get; set; }
    public bool HasAdvertisingId { get; set; }
    public bool IsAgeConfirmed { get; set; }
    public long? InviterId { get; set; }
    public long? SupportedCreatorId { get; set; }

    /// <summary>Has left; only old messages still name them.</summary>
    public bool IsDeleted { get; set; }
    public DateTime? ChatAvailableAfter { get; set; }
    public DateTime RegisteredAt { get; set; }
    public DateTime LastSeenAt { get; set; }

    /// <summary>When somebody was last signed in as them; people of the sample world are also seen without that.</summary>
    public DateTime? LastSignedInAt { get; set; }
}
