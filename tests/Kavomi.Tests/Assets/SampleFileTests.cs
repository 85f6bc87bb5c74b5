/*
 * Opens each bundle in the content folder inside one world, loads its objects, clips, data and
 * last scene, and requires that at least one thing came out. Errors are gathered in the log of the
 * world and checked once after the loop.
 */
namespace Kavomi.Tests.Assets;

/// <summary>Bundles hold components and data of the app's own classes.</summary>
public class SampleFileTests
{
    [Fact]
    public void Every_bundle_of_the_sample_world_opens_and_loads()
    {
        using var test = new AppWorld();
        var files = Directory.GetFiles(Path.Combine(WorldSettings.FindContent(), "files"), "*.bundle", SearchOption.AllDirectories);

        foreach (var file in files)
        {
            var bundle = AssetBundle.Open(file);
            var loaded = bundle.LoadAll<SceneObject>().Length + bundle.LoadAll<AnimationClip>().Length + bundle.LoadAll<DataAsset>().Length;
            foreach (var scene in bundle.ScenePaths.TakeLast(1).ToArray())
            {
                // A scene that does not load adds nothing to the count, so a bundle holding just
                // that scene fails the check below.
                if (bundle.LoadScene(scene) is { } started) loaded += started.Roots.Count;
            }

            Assert.True(loaded > 0, $"{file} holds nothing");
            // Each bundle leaves with its objects before the next one opens, so they do not pile
            // up in the shared world.
            bundle.Unload(withObjects: true);
        }

        Assert.Empty(test.Logged.Where(entry => entry.Kind is LogKind.Error or LogKind.Exception).Select(entry => entry.Text));
        // With an empty folder the loop would pass without checking anything.
        Assert.True(files.Length > 20);
    }
}
