/*
 * Pairs the ids of price tiers with sprites; TierBackgroundUI takes the first entry whose TierId
 * matches.
 */
namespace Configs;

/// <summary>The badge of each price tier.</summary>
public sealed class TierSettings : DataAsset
{
    [Expected]
    public List<TierSetting> Settings { get; set; } = [];

    public sealed class TierSetting
    {
        [Expected]
        public long TierId { get; set; }

        [Expected]
        public Sprite TierSprite { get; set; } = null!;
    }
}
