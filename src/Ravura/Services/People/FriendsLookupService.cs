using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Services.UserProfile.PhoneLookup;

/// <summary>Answers with the accounts behind phone numbers.</summary>
public sealed class FriendsByPhoneLookupResult : Result
{
    public readonly PhoneLookupInfo[] MatchedProfiles = null!;

    internal FriendsByPhoneLookupResult(PhoneLookupInfo[] matchedProfiles) : base(false) => MatchedProfiles = matchedProfiles;

    internal FriendsByPhoneLookupResult(string? errorMessage) : base(errorMessage)
    {
    }
}

/// <summary>Finds people by the numbers of the address book.</summary>
public interface IFriendsLookupService
{
    /// <summary>Numbers go as they are; those without an account are missing in the answer.</summary>
    Task<FriendsByPhoneLookupResult> LookupForFriends(string?[] phoneNumbers);
}

public sealed class FriendsLookupService(string serverUrl, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(serverUrl, requestHelper, serializer), IFriendsLookupService
{
    public async Task<FriendsByPhoneLookupResult> LookupForFriends(string?[] phoneNumbers)
    {
        var answer = await SendRequestForListModels<PhoneLookupInfo>(ConcatUrl(Host, "group/lookup"), default, phoneNumbers);
        return answer.IsSuccess ? new FriendsByPhoneLookupResult(answer.Models) : new FriendsByPhoneLookupResult(answer.ErrorMessage);
    }
}
