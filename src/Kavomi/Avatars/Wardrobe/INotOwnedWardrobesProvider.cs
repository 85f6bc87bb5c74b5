using Ravura.Models.ClientServer.Assets;

namespace Modules.WardrobeManaging;

/// <summary>What the character being dressed wears but the user has not bought.</summary>
public interface INotOwnedWardrobesProvider
{
    IEnumerable<WardrobeShortInfo> GetNotOwnedWardrobes();
}
