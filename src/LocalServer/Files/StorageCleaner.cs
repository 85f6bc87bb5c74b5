using LocalServer.Storage;
using LocalServer.Work;

namespace LocalServer.Files;

public record StorageToClean;

public record SparedFiles(List<string> Versions);

/// <summary>Whoever has taken something out of a video, or deleted it, may put it back for a while. It lasts as long as the task.</summary>
public class FileSparing : IWork<SparedFiles>
{
    public void Finish(SparedFiles task)
    {
    }
}

/// <summary>Gives back the disk space of files that no record names any more: soon after each start, and then daily.</summary>
public class StorageCleaner(Uploads uploads, WorkQueue work, Session session) : IWork<StorageToClean>
{
    public void Finish(StorageToClean task)
    {
        // A deleted outfit still clothes those who wear it in a video, and a deleted character acts on there.
        session.Run(
            $"""
            with records (data) as (
                select data from characters where not is_deleted
                    or id in (select character from level_cast join levels l on l.id = level where not l.is_deleted)
                union all select data from levels where not is_deleted
                union all select data from outfits union all select data from user_sounds union all select data from crews
                union all select data from entities union all select data from baked_views
                union all select files from messages where files is not null and not is_deleted
                union all select data from videos where not is_deleted union all select data from tasks_to_do)
            delete from files where version not in (select j.value from records, json_tree(records.data) j where j.type = 'text')
            """);
        uploads.Tidy();
        work.Add(task, TimeSpan.FromDays(1));
    }
}
