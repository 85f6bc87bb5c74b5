using Extensions;
using Models;
using Modules.Amplitude;
using Modules.LocalStorage;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Adds a recorded take to its level, with local ids and with its files in a folder of its own.</summary>
public sealed class EventSaver(IDefaultThumbnailService defaultThumbnailService, AmplitudeManager amplitudeManager)
{
    /// <summary>The level of the last save.</summary>
    public Level CurrentLevel { get; private set; } = null!;

    /// <exception cref="IOException">A file could not be copied. The event is then not in the level, and can be recorded again.</exception>
    public void SaveEvent(Level currentLevel, Event currentEvent)
    {
        CurrentLevel = currentLevel;
        if (currentEvent.Id != 0)
        {
            Log.Error("New event should not have an ID.");
            return;
        }

        currentEvent.LevelId = currentLevel.Id;
        currentEvent.IsOwn = true;
        currentLevel.AddEvent(currentEvent);
        try
        {
            currentLevel.ReplaceEmptyIds(LocalStorageManager.GetNextLocalId);
            CopyFiles(currentEvent, LocalStorageManager.GetEventPath(currentLevel.Id, currentEvent.Id));
        }
        catch
        {
            currentLevel.Event.Remove(currentEvent);
            currentEvent.Id = 0;
            throw;
        }

        amplitudeManager.LogEventWithEventProperties("create_event", new Dictionary<string, object> { ["Level ID"] = currentLevel.Id });
    }

    private void CopyFiles(Event take, string folder)
    {
        Directory.CreateDirectory(folder);
        CopyMainFile(take.CameraController.Select(camera => camera.CameraAnimation), folder);
        CopyMainFile(take.GetFaceAnimations(), folder);
        CopyMainFile(take.GetVoiceTracks(), folder);

        defaultThumbnailService.FillMissedEventThumbnailsByDefault([take]);
        take.Files = [.. take.Files.Select(file => file.FileType == FileType.Thumbnail ? CopyThumbnail(file, folder) : file)];
    }

    /// <summary>All records of one kind in a take stand for the same recording, whose working file the next take overwrites.</summary>
    private static void CopyMainFile(IEnumerable<IFilesAttachedEntity> records, string folder)
    {
        List<FileInfo>? copied = null;
        foreach (var record in records)
        {
            var source = record.Files[0].FilePath;
            record.Files = copied ??= [new(Copy(source, $"{folder}/{Path.GetFileName(source)}"), FileType.MainFile, FileExtension.Null)];
        }
    }

    private static FileInfo CopyThumbnail(FileInfo file, string folder)
    {
        var path = Copy(file.FilePath, $"{folder}/thumbnail{file.Resolution}.png");
        return new FileInfo(path, FileType.Thumbnail, FileExtension.Png) { Resolution = file.Resolution };
    }

    private static string Copy(string source, string target)
    {
        File.Copy(source, target, overwrite: true);
        return target;
    }
}
