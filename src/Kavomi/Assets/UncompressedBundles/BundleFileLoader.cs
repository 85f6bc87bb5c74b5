/*
 * Opens a bundle from a plain or an encrypted file, chosen by the extension of its path. A missing
 * file or a failed decryption gives null, while a cancellation reaches the caller as an exception.
 */
using Ravura.Encryption;

namespace Modules.AssetsManaging.UncompressedBundles;

/// <summary>Opens the file of a bundle; encrypted ones are known by their extension.</summary>
public sealed class BundleFileLoader(IEncryptionRavura encryptionService)
{
    /// <summary>Null when there is no such file, or none that can be decrypted.</summary>
    public async Task<AssetBundle?> Load(string bundlePath, CancellationToken cancellationToken = default)
    {
        if (!File.Exists(bundlePath)) return null;
        if (bundlePath.EndsWith(encryptionService.TargetExtension, StringComparison.Ordinal))
            return await LoadEncryptedBundleAsync(bundlePath, cancellationToken);

        // Opens away from the caller's thread. The token is withheld so that the opening runs to
        // its end and an opened bundle can be released below.
        var bundle = await Task.Run(() => Open(bundlePath), CancellationToken.None);
        if (bundle is null || !cancellationToken.IsCancellationRequested) return bundle;

        // Nobody receives the bundle after a cancellation, so it would stay loaded if it were not
        // unloaded here.
        bundle.Unload(withObjects: true);
        throw new OperationCanceledException(cancellationToken);
    }

    private static AssetBundle? Open(string path)
    {
        // The file can vanish between the check in Load and this call.
        try
        {
            return AssetBundle.Open(path);
        }
        catch (Exception exception) when (exception is FileNotFoundException or DirectoryNotFoundException)
        {
            return null; // deleted just now
        }
    }

    private async Task<AssetBundle?> LoadEncryptedBundleAsync(string bundlePath, CancellationToken cancellationToken)
    {
        try
        {
            // Decrypts into memory and loads from there, so no plain file is written.
            return AssetBundle.Load(await encryptionService.DecryptFileToMemoryAsync(bundlePath, cancellationToken));
        }
        catch (FileEncryptionException exception)
        {
            Log.Error(FileEncryptionException.BuildErrorMessage("Failed to decrypt bundle file: " + exception.Message));
            return null;
        }
    }
}
