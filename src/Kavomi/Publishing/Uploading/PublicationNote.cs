using Common;
using Modules.TempSaves.Manager;
using Navigation.Args;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// Remembers beyond the program's end and a logout which videos their maker believes to be on their way to the others. Each is forgotten
/// once it has arrived, or he has heard that it hasn't.
/// </summary>
public sealed class PublicationNote(TempFileManager files, IAuthRavura ravura) : IUserDataOwner, IUserDataKeeper
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/Publications.txt";

    private readonly UserFile<Publications> _kept = new(files, ravura, PATH);

    /// <summary>Since the login.</summary>
    private readonly HashSet<VideoOnItsWay> _current = [];

    /// <summary>Also while their maker is being logged out.</summary>
    private Publications? _own;

    /// <summary>On their way when the program ended, or their maker was logged out.</summary>
    public VideoOnItsWay[] Interrupted => [.. _kept.Own.Videos.Except(_current)];

    public void Add(VideoOnItsWay video)
    {
        _current.Add(video);
        _own = _kept.Own;
        if (_own.Videos.Contains(video)) return;

        _own.Videos.Add(video);
        _kept.Save(_own);
    }

    public void Remove(VideoOnItsWay video)
    {
        _current.Remove(video);
        if (_kept.Own.Videos.Remove(video)) _kept.Save(_kept.Own);
    }

    /// <summary>A film for all goes on without its maker, and he would publish it twice. A message is not sent without him.</summary>
    public void ClearUserData()
    {
        if (_own?.Videos.RemoveAll(video => _current.Contains(video) && video.IsPostedFilm) > 0) _kept.Save(_own);
        _own = null;
        _current.Clear();
        _kept.Close();
    }

    public void DeleteUserData() => _kept.DeleteOwn();

    private sealed class Publications : UserRecord
    {
        public List<VideoOnItsWay> Videos { get; init; } = [];
    }
}

/// <param name="LevelId">None for a film from the gallery. That comes with all that was chosen for it.</param>
public sealed record VideoOnItsWay(long? LevelId, NonLeveVideoData Film = default, VideoUploadingSettings Choices = default)
{
    internal bool IsPostedFilm => LevelId is null && Choices.PublishingType == PublishingType.Post;
}
