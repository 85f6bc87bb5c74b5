using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A picture or film that the user has brought or had painted. It stays at hand while others are tried.</summary>
public sealed class OwnBackground(IFilesAttachedEntity media) : IBackgroundOption
{
    public IFilesAttachedEntity Media => media;

    public long Id { get; set; } = media.Id;

    public string Name { get; set; } = "";

    public int? SortOrder { get; set; }

    public BackgroundOptionType Type => BackgroundOptionType.Image;

    public List<FileInfo> Files { get; set; } = media.Files;

    /// <summary>Each kind of background has ids of its own, also the user's photos and films.</summary>
    public static Type KindOf(IBackgroundOption option) => option is OwnBackground own ? own.Media.GetType() : option.GetType();
}
