#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Crews;

/// <summary>A crew to be made or changed.</summary>
public class SaveCrewModel
{
    public string Name { get; set; }
    public string Description { get; set; }
    public bool IsPublic { get; set; }
    public List<FileInfo> Files { get; set; }
    public string MessageOfDay { get; set; }
    public long? LanguageId { get; set; }
}

/// <summary>Asks to join a crew.</summary>
public class JoinCrewRequest
{
    public long CrewId { get; set; }
    public string UserPitch { get; set; }
}

/// <summary>Leaves a crew; a leader who leaves names the next one.</summary>
public class LeaveCrewRequest
{
    public long CrewId { get; set; }
    public long? NewLeaderGroupId { get; set; }
}
