using Common;

namespace Modules.LevelManaging.Editing;

/// <summary>Each character of an event is drawn and lit on a layer of its own.</summary>
public interface ILayerManager
{
    /// <summary>The number of the layer, not a mask.</summary>
    int GetCharacterLayer(int characterLayerIndex);

    /// <summary>The mask of all character layers.</summary>
    int GetCharacterLayers();
}

public sealed class LayerManager : ILayerManager
{
    private const string CHARACTER_MASK_NAME_PREFIX = "Character";

    private readonly int _characterAllMask = Layers.MaskOf([.. Enumerable.Range(0, Constants.CHARACTERS_IN_EVENT_MAX).Select(NameOf)]);

    public int GetCharacterLayer(int characterLayerIndex) => Layers.Find(NameOf(characterLayerIndex));

    public int GetCharacterLayers() => _characterAllMask;

    private static string NameOf(int index) => CHARACTER_MASK_NAME_PREFIX + index;
}
