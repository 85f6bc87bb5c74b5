#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AdminService;

/// <summary>A baked view as a baking machine hands it in.</summary>
public class CharacterBakedViewDto
{
    public long CharacterId { get; set; }
    public long? OutfitId { get; set; } // absent for the character's own clothes
    public long ReadinessId { get; set; }
    public float HeelsHeight { get; set; }
    public bool IsValid { get; set; }
    public string BakingMachineAgentName { get; set; }
    public Guid CharacterVersion { get; set; }
    public List<FileInfo> Files { get; set; }
}
