/*
 * Recompresses bundles into a destination file that is encrypted whenever encryption is on. An
 * encrypted source is first decrypted into a temporary file, because AssetBundle.RecompressAsync
 * works from path to path. A plain copy from earlier can be encrypted afterwards without
 * recompressing it.
 */
namespace Modules.AssetsManaging.UncompressedBundles;

/// <summary>Writes bundles of the file cache again, in the form that opens fastest.</summary>
public sealed class BundleDecompressor(IEncryptionRavura encryptionService)
{
    public async Task DecompressAsync(string sourceBundlePath, string destinationPath, CancellationToken token = default)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(destinationPath)!);
        if (encryptionService.EncryptionEnabled) await RecompressEncryptedAsync(sourceBundlePath, destinationPath, token);
        else await AssetBundle.RecompressAsync(sourceBundlePath, destinationPath);
    }

    /// <summary>For a copy that was stored while encryption was off.</summary>
    public async Task EncryptDecompressedFileAsync(string targetBundlePath, CancellationToken token = default)
    {
        // The target may already carry the encrypted extension while the file on disk lacks it.
        // The plain name is then encrypted and moved to the target name; without that extension
        // the file keeps its name.
        var plainPath = Path.GetExtension(targetBundlePath) == encryptionService.TargetExtension
            ? Path.ChangeExtension(targetBundlePath, null)
            : targetBundlePath;
        await encryptionService.EncryptFileAsync(plainPath, token);
        if (plainPath != targetBundlePath) File.Move(plainPath, targetBundlePath, overwrite: true);
    }

    /// <summary>
    /// Lies in the destination's folder under the source's file name.
    /// </summary>
    private static string GetTemporaryFilePath(string sourceBundlePath, string destinationPath) =>
        Path.Combine(Path.GetDirectoryName(destinationPath)!, Path.GetFileName(sourceBundlePath));

    private async Task RecompressEncryptedAsync(string sourceBundlePath, string destinationPath, CancellationToken token)
    {
        var temporaryPath = GetTemporaryFilePath(sourceBundlePath, destinationPath);
        try
        {
            // Both streams must be closed before the recompression, so that the whole content is
            // written and the file is free to open.
            await using (var decrypted = await encryptionService.DecryptFileToMemoryStreamAsync(sourceBundlePath, token))
            await using (var temporary = File.Create(temporaryPath))
            {
                await decrypted.CopyToAsync(temporary, token);
            }

            // Clears away a copy left from before, so that the recompression starts without one.
            File.Delete(destinationPath);
            await AssetBundle.RecompressAsync(temporaryPath, destinationPath);
            await encryptionService.EncryptFileAsync(destinationPath, token);
        }
        finally
        {
            // What it holds is not to lie open on the disk.
            File.Delete(temporaryPath);
        }
    }
}
