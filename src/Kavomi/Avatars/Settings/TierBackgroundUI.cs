using Configs;

namespace UIManaging.Common;

/// <summary>The ground of an item, by its price tier. An unknown tier changes nothing.</summary>
public sealed class TierBackgroundUI : Component
{
    [Expected] private TierSettings _tierSettings = null!;
    [Expected] private Image _image = null!;

    public void SetTier(long tier)
    {
        if (_tierSettings.Settings.Find(setting => setting.TierId == tier) is { } known) _image.Sprite = known.TierSprite;
    }
}
