namespace Configs;

/// <summary>Limits and names for the users' characters.</summary>
public sealed class CharacterManagerConfig : DataAsset
{
    /// <summary>For each race.</summary>
    [Optional]
    public int MaxCharactersCount { get; set; } = 6;

    /// <summary>Whose clothes non-binary characters wear.</summary>
    [Optional]
    public long FemaleId { get; set; } = 2;

    [Optional]
    public long NonBinaryId { get; set; } = 3;

    [Optional]
    public string DefaultMaleRecipeName { get; set; } = "DefaultMaleCharacter";

    [Optional]
    public string DefaultFemaleRecipeName { get; set; } = "DefaultFemaleCharacter";

    [Optional]
    public string DefaultNonBinaryRecipeName { get; set; } = "DefaultNonBinaryCharacter";

    /// <summary>Names of a top and a bottom for each body.</summary>
    [Optional]
    public string[] PlainClothes { get; set; } = [];

    [Optional]
    public SlotClipping[] SlotsClippingMatrix { get; set; } = [];

    public string[] GetClippingSlots(string? slot) => Array.Find(SlotsClippingMatrix, row => row.Slot == slot)?.ClippingSlots ?? [];

    /// <summary>What must go when something is put into a slot.</summary>
    public sealed class SlotClipping
    {
        [Expected]
        public string Slot { get; set; } = "";

        [Expected]
        public string[] ClippingSlots { get; set; } = [];
    }
}
