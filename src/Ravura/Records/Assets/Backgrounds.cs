#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A background to choose: a picture, or a recipe for one.</summary>
public interface IBackgroundOption : IThumbnailOwner
{
    string Name { get; set; }
    int? SortOrder { get; set; }
    BackgroundOptionType Type { get; }
}

public enum BackgroundOptionType
{
    Image = 0,
    GenerationSettings = 1,
}

/// <summary>A ready-made picture for a set location.</summary>
public class SetLocationBackground : INamed, IBackgroundOption
{
    public long Id { get; set; }
    public string Name { get; set; }
    [ProtoNewField(1)] public int? SortOrder { get; set; }
    public BackgroundOptionType Type => BackgroundOptionType.Image;
    public List<FileInfo> Files { get; set; }
}

/// <summary>A recipe by which a picture for a set location is generated.</summary>
public class SetLocationBackgroundSettings : IBackgroundOption
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int? SortOrder { get; set; }
    public BackgroundSettings Settings { get; set; }
    public BackgroundOptionType Type => BackgroundOptionType.GenerationSettings;
    public List<FileInfo> Files { get; set; }
}

/// <summary>All backgrounds to choose from.</summary>
public class BackgroundOptions
{
    public List<SetLocationBackground> Backgrounds { get; set; } = [];
    public List<SetLocationBackgroundSettings> BackgroundSettings { get; set; } = [];

    /// <summary>Both kinds in the order in which they are shown.</summary>
    public IBackgroundOption[] Options =>
        [.. Backgrounds.Concat<IBackgroundOption>(BackgroundSettings).OrderBy(option => option.SortOrder)];
}

/// <summary>How a background is generated; the words picked in the sets fill the prompts.</summary>
public class BackgroundSettings
{
    public string ModelVersion { get; set; }
    public int Width { get; set; }
    public int Height { get; set; }
    public int DiffusionSteps { get; set; }
    public float LoraScale { get; set; }
    public float GuidanceScale { get; set; }
    public List<BackgroundPrompt> Prompts { get; set; }
    public List<BackgroundOptionsSet> Sets { get; set; }
}

/// <summary>A text of which the heaviest is the prompt and the lightest the negative prompt.</summary>
public class BackgroundPrompt
{
    public int Weight { get; set; }
    public string Text { get; set; } // takes the picked words at {0}, {1} and so on
}

/// <summary>A grid of options, of which the user picks one.</summary>
public class BackgroundOptionsSet
{
    public string Title { get; set; }
    public int ColumnsCount { get; set; }
    public List<BackgroundOption> Options { get; set; }
}

/// <summary>One option: what the user sees and what goes into the prompts.</summary>
public class BackgroundOption
{
    public string DisplayValue { get; set; }
    public string PromptValue { get; set; }
    public string Label { get; set; }
}
