using Ravura.AssetManagerServer;

namespace Ravura;

/// <summary>The entities of the asset manager, and the templates made of them.</summary>
public interface IEntitiesRavura : IAssetManagerServerRavura, ITemplateService
{
    /// <summary>The group that everybody belongs to.</summary>
    long PublicGroupId { get; }
}
