#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Level;

/// <summary>A level in the list of drafts.</summary>
public class LevelShortInfo
{
    public long Id { get; set; }
    public long FirstEventId { get; set; }
    public DateTime CreatedTime { get; set; }
    public List<FileInfo> FirstEventFiles { get; set; }
}
