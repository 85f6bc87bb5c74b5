using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.UniverseManaging;

/// <summary>Lets the user pick the universe that a new video plays in.</summary>
public interface IUniverseManager
{
    Universe? LastSelectedUniverse { get; }

    /// <summary>Asks only when there is a choice.</summary>
    void SelectUniverse(Action<Universe>? selected, Action? userCancelled = null);

    /// <summary>Offers a new character to a user who has none that can still be used. True when it did.</summary>
    bool TryShowEndSeasonPopup();
}
