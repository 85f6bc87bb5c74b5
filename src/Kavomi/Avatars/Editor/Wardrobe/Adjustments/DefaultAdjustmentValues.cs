namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Where the sliders of one gender have their marks.</summary>
public sealed class DefaultAdjustmentValues : DataAsset
{
    [Expected] public List<DefaultDNAValue> DefaultValues { get; set; } = [];
}

public sealed class DefaultDNAValue
{
    [Expected] public string Name { get; set; } = "";
    [Expected] public byte Value { get; set; }
}
