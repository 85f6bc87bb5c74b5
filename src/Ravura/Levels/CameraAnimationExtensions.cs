/*
 * Gives the path of the first file; an empty Files throws.
 */
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CameraAnimationExtensions
{
    public static string GetAnimationFilePath(this CameraAnimationFullInfo animation) => animation.Files[0].FilePath;
}
