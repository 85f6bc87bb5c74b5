using Ravura.Models.Common;

namespace Extensions;

public static class FileEntityExtensions
{
    /// <summary>The bundle that this device can load.</summary>
    public static FileInfo? GetCompatibleBundle(this IMainFileContainable target) =>
        target.Files.FirstOrDefault(file => file.Platform == Platform.Android);
}
