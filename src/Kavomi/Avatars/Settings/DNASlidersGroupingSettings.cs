namespace Configs;

/// <summary>How the sliders for the body are grouped, named and ordered.</summary>
public sealed class DNASlidersGroupingSettings : DataAsset
{
    [Expected]
    public List<DNASliderGroupingSetting> GroupingSettings { get; set; } = [];

    public sealed class DNASliderGroupingSetting
    {
        [Expected]
        public string Group { get; set; } = "";

        [Expected]
        public string GroupKey { get; set; } = "";

        /// <summary>Shown on the avatar while the group is open.</summary>
        [Optional]
        public string HighlightingItemName { get; set; } = "";

        [Optional]
        public int SortOrder { get; set; } = 1;

        [Optional]
        public List<DNASliderSetting> DNASliderSettings { get; set; } = [];

        /// <summary>The id of the sub-category that shows the group.</summary>
        public long GetId() => Animator.HashOf(GroupKey) & int.MaxValue;
    }

    public sealed class DNASliderSetting
    {
        [Expected]
        public string DNAKey { get; set; } = "";

        [Optional]
        public string NewName { get; set; } = "";

        [Optional]
        public int SortOrder { get; set; }
    }
}
