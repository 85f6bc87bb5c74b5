#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Services.UserProfile.PhoneLookup;

/// <summary>The account behind a phone number of the user's address book.</summary>
public class PhoneLookupInfo
{
    public string ProvidedPhoneNumber { get; set; } // exactly as it was asked for
    [ProtobufConvert.ProtoTopField(1)] public string KavomiProfilePhone { get; set; }
    public long GroupId { get; set; }
    public string GroupNickname { get; set; }
    public bool IsFollowing { get; set; }
    public DateTime RegistrationDate { get; set; }
}
