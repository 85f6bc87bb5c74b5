namespace Modules.TempSaves.Manager;

/// <summary>What one user of this device has begun.</summary>
public abstract class UserRecord
{
    public long User { get; init; }
}

/// <summary>
/// What the users of this device have begun and not ended yet, such as a message. It waits for its owner beyond the program's end and his
/// logout: on a shared computer it is somebody else who logs him out.
/// </summary>
public sealed class UserFile<T>(TempFileManager files, IAuthRavura ravura, string path) where T : UserRecord, new()
{
    private T? _own;
    private List<T> _others = [];

    /// <summary>Of the signed-in user.</summary>
    public T Own
    {
        get
        {
            var user = ravura.Profile?.GroupId ?? 0;
            if (_own?.User == user) return _own;

            _others = Read();
            _own = _others.Find(record => record.User == user) ?? new T { User = user };
            _others.Remove(_own);
            return _own;
        }
    }

    /// <param name="own">As the next start shall find it.</param>
    public void Save(T own) => Guarded.Run(() => files.SaveDataLocally(_others.Append(own), path));

    /// <summary>With the account of the signed-in user.</summary>
    public void DeleteOwn()
    {
        _own = new T { User = Own.User };
        if (_others.Count > 0) Guarded.Run(() => files.SaveDataLocally(_others, path));
        else files.RemoveTempFile(path);
    }

    /// <summary>At the logout: from then on only what was saved is known.</summary>
    public void Close() => _own = null;

    /// <summary>Earlier versions kept what one user had begun, without a list.</summary>
    private List<T> Read() => files.GetData<List<T>>(path) ?? (files.GetData<T>(path) is { } only ? [only] : []);
}
