/*
 * Photographs the wardrobe, damages the cached files on disk between two visits, then waits for
 * the feed and its data and photographs the wardrobe again.
 */
using Navigation.Args;

namespace Kavomi.Walk;

/// <summary>Comes back to cached files that were cut, emptied, overwritten or lost; the wardrobe is as before.</summary>
internal sealed class CacheFaultsWalk : Walk
{
    protected override void Run()
    {
        VisitAs("sunny", user => OpenWardrobe(user, "before"));

        var files = Directory.GetFiles(Path.Combine(DataFolder, "Cache", "Production"), "*", SearchOption.AllDirectories);
        // Sorting by path ties the kind of damage to a file's place in the list: the first is
        // deleted, the second emptied, the third halved, the fourth zeroed at full length, and the
        // fifth deleted again.
        foreach (var (index, file) in files.Where(file => Path.GetFileName(file) != "Cache.data").Order().Index()) Damage(file, index % 4);

        Visit(user =>
        {
            user.WaitForPage(PageId.Feed);
            user.WaitForData();
            OpenWardrobe(user, "after-damage");
        });
    }

    private static void OpenWardrobe(User user, string when)
    {
        new WardrobeUser(user).OpenFromFeed();
        user.Watch(2);
        user.TakePicture(when);
    }

    private static void Damage(string file, int way)
    {
        var content = File.ReadAllBytes(file);
        if (way == 0) File.Delete(file);
        else File.WriteAllBytes(file, way == 1 ? [] : way == 2 ? content[..(content.Length / 2)] : new byte[content.Length]);
    }
}
