using System.Numerics;

namespace Configs;

/// <summary>What the hair and clothes of a race do not swing into.</summary>
public sealed class BoneColliderSettings : DataAsset
{
    [Optional]
    public long RaceId { get; set; } = 1;

    [Optional]
    public BoneColliderSetting[] BoneColliders { get; set; } = [];

    public sealed class BoneColliderSetting
    {
        [Expected]
        public string BoneName { get; set; } = "";

        [Optional]
        public Vector3 PossitionOffset { get; set; }

        [Expected]
        public float Radius { get; set; }

        [Optional]
        public float Height { get; set; }
    }
}
