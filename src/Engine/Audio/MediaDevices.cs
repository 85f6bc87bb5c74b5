namespace Engine;

/// <summary>The microphones and cameras that can be used. A test sets a list of its own.</summary>
public sealed class MediaDevices(IReadOnlyList<MediaDevice>? fixedList)
{
    public MediaDevices() : this(null) { }

    public static MediaDevices Current => World.Current.Get<MediaDevices>();

    /// <summary>Looks anew at every call, since devices come and go.</summary>
    public IEnumerable<MediaDevice> Query(Func<MediaDevice, bool> filter) => (fixedList ?? SystemMicrophone.FindAll()).Where(filter);
}
