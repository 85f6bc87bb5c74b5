#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Invitation;

/// <summary>The code by which the signed-in user invites others.</summary>
public class InvitationCode
{
    public string Code { get; set; }
    public Guid InvitationGuid { get; set; }
    public int SoftCurrency { get; set; }
    public string WelcomeMessage { get; set; }
    public List<InviteGroup> InviteGroups { get; set; }
}

/// <summary>A user who accepted an invitation.</summary>
public class InviteGroup
{
    public long Id { get; set; }
    public string NickName { get; set; }
}

/// <summary>What an invited user receives, and from whom.</summary>
public class InviteeReward
{
    public long InviterGroupId { get; set; }
    public string InviterNickName { get; set; }
    public List<FileInfo> InviterCharacterThumbnail { get; set; }
    public int SoftCurrency { get; set; }
    public string WelcomeMessage { get; set; }
}

/// <summary>The star creator whom a user supports.</summary>
public class StarCreator
{
    public long GroupId { get; set; }
    public string GroupNickName { get; set; }
}
