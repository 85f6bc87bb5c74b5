/*
 * Gives events without a full set of thumbnails a small black PNG, which is kept in the data
 * folder and shared by them all. Init can write it ahead of time, but filling checks for it again,
 * so it doesn't depend on Init.
 */
using Engine.Files;
using Models;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>A black picture for events whose own thumbnails could not be captured.</summary>
public interface IDefaultThumbnailService
{
    /// <summary>Makes sure that the picture is on disk.</summary>
    Task Init();

    void FillMissedEventThumbnailsByDefault(IEnumerable<Event> events);
}

public sealed class DefaultEvenThumbnailService : IDefaultThumbnailService
{
    private const int SIZE = 4;

    private static readonly Resolution[] RESOLUTIONS = [Resolution._128x128, Resolution._512x512];

    public string DefaultThumbnailPath => World.Current.Settings.DataFolder + "/DefaultEventThumbnail.png";

    public Task Init()
    {
        WriteThumbnailIfMissing();
        return Task.CompletedTask;
    }

    public void FillMissedEventThumbnailsByDefault(IEnumerable<Event> events)
    {
        // Null Files also differ from 2, so such events are filled too. An event with one file
        // loses it and gets two entries, one for each resolution, that both point to the same
        // picture.
        foreach (var ev in events.Where(ev => ev.Files?.Count != RESOLUTIONS.Length))
        {
            WriteThumbnailIfMissing();
            ev.Files = [.. RESOLUTIONS.Select(resolution => new FileInfo(DefaultThumbnailPath, FileType.Thumbnail, resolution))];
        }
    }

    private void WriteThumbnailIfMissing()
    {
        if (File.Exists(DefaultThumbnailPath)) return;

        var black = new Texture(SIZE, SIZE);
        black.Fill(new Color32(0, 0, 0, byte.MaxValue));
        SafeFile.WriteAllBytes(DefaultThumbnailPath, black.EncodePng());
        black.Destroy();
    }
}
